// The repair shop: what drives in damaged drives out as new, for its price.
#pragma once

#include "engine/objects/Object.h"

class CarRepairTrigger : public ComponentOf<CarRepairTrigger> {
public:
    int Price_CarRepair = 3000; // yen
    double LastTime = -1e9;     // of the last vehicle

    void TriggerEnter(Collider& other) override;
};
