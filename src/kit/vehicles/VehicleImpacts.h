// What crashes do to a car that somebody sees: it loses health, gets a dent, and stars fly. A bump
// also wakes a parked one.
#pragma once

#include "engine/objects/Object.h"

class VehicleController;

class VehicleImpacts : public ComponentOf<VehicleImpacts> {
public:
    float LeastChange = 2; // of its speed, in metres a second
    float Interval = 0.3f; // seconds between two that count

    void CollisionEnter(const Collision& collision) override;

private:
    void Wake(VehicleController& car) const;
    void Suffer();

    int impacts_ = 0; // since the last time
    double last_ = -1;
    float hardest_ = 0;
    Vec3 point_, way_; // of the hardest
};
