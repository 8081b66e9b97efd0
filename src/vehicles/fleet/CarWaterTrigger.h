// Deep water drowns the engine of whatever drives into it. Wheels may get wet.
#pragma once

#include "engine/objects/Object.h"

class CarWaterTrigger : public ComponentOf<CarWaterTrigger> {
public:
    void TriggerStay(Collider& other) override;
};
