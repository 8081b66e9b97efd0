// A sensor in the shaft: it tells a passing car at which floor it is.
#pragma once

#include "engine/physics/Collider.h"
#include "world/lift/EV.h"

class EVfloorUpdateTrigger : public ComponentOf<EVfloorUpdateTrigger> {
public:
    int floor = 1;

    void TriggerEnter(Collider& other) override {
        if (auto* car = other.object->Get<EV>(); car && other.IsTrigger())
            car->RefreshFloorLight(floor);
    }
};
