// A place that only daring drivers reach. Money appears there, once.
#pragma once

#include "engine/objects/Object.h"

class MoneyActiveTrigger : public ComponentOf<MoneyActiveTrigger> {
public:
    Ref<Object> MoneyObj, MoneyObjAfter; // the first time ever, and in later games
    bool GotFlag = false;

    void TriggerEnter(Collider& other) override;
};
