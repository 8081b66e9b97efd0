// The player's hands and feet in a car. Its enabled flag means that the player drives this car.
#pragma once

#include "engine/objects/Object.h"

class VehicleInput : public ComponentOf<VehicleInput> {
public:
    static constexpr int kOrder = -10; // before the car moves

    void Frame() override;
    void Disabled() override; // lets go of everything
};
