// Ground from which the player can go to bed.
#pragma once

#include "engine/objects/Object.h"

class SleepObject;

class SleepTrigger : public ComponentOf<SleepTrigger> {
public:
    Ref<SleepObject> m_SleepObject; // none: on the same object

    void Created() override;
    void TriggerEnter(Collider& other) override { TriggerStay(other); }
    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
