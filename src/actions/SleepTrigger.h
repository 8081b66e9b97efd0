// Ground from which the player can go to bed, or lay somebody on a stretcher.
#pragma once

#include "core/places/PlayerTrigger.h"

class SleepObject;

class SleepTrigger : public ComponentOf<SleepTrigger, PlayerTrigger> {
public:
    Ref<SleepObject> m_SleepObject; // none: on the same object
    bool IsStretcher = false;       // only for whom the player brings

    void Created() override;
    void Stays(Object& player) override;
    void Left(Object& player) override;
};
