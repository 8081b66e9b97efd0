// Dust, sparks, drops: they fly apart, fall, shrink and go back to their pool. Without parts the
// object itself comes and goes, such as a wet spot.
#pragma once

#include "engine/objects/Object.h"

class Burst : public ComponentOf<Burst> {
public:
    float Seconds = 0.6f;
    float Speed = 1;    // metres a second, away from the middle
    float Gravity = 0;  // metres a second squared
    float Growth = 1.5; // of each part, before it shrinks

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    std::vector<Vec3> places_; // of the children at first
    double begun_ = 0;
};
