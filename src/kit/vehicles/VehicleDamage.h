// The dents in a car's body.
#pragma once

#include "engine/objects/Object.h"

class VehicleDamage : public ComponentOf<VehicleDamage> {
public:
    void Dent(Vec3 point, Vec3 impulse); // in the world
    void Repair();
};
