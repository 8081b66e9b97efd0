// Ground from which the player can go to bed.
#pragma once

#include "core/places/PlayerTrigger.h"

class SleepObject;

class SleepTrigger : public ComponentOf<SleepTrigger, PlayerTrigger> {
public:
    Ref<SleepObject> m_SleepObject; // none: on the same object

    void Created() override;
    void Stays(Object& player) override;
    void Left(Object& player) override;
};
