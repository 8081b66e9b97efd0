// A wheel below a body: a ray finds the ground, a spring holds the body above it, and the tyre
// grips. Whoever drives sets motor, brake and steer; the rest is read by sounds, marks and looks.
//   Wheel& front = car.Below("WheelFL")->Add<Wheel>([](Wheel& w) { w.radius = 0.3f; });
//   front.motor = 300, front.steer = 20;
#pragma once

#include "engine/objects/Object.h"

class Collider;

// Tyre force for each newton of load, against slip: up to a peak, then down to a tail.
struct GripCurve {
    float extremumSlip = 0.2f, extremumValue = 1, asymptoteSlip = 0.5f, asymptoteValue = 0.75f,
          stiffness = 1;
    float At(float slip) const;
};

class Wheel : public ComponentOf<Wheel> {
public:
    float radius = 0.32f, mass = 20;                    // metres, kilograms
    float travel = 0.2f, spring = 35000, damper = 3500; // of the suspension
    GripCurve forward, sideways{0.15f, 1, 0.5f, 0.8f, 1};

    float motor = 0, brake = 0; // newton metres
    float steer = 0;            // degrees, positive to the right

    struct Ground {
        Collider* collider = nullptr; // none: the wheel is in the air
        Vec3 point, normal{0, 1, 0};
        float forwardSlip = 0, sidewaysSlip = 0;
    };
    const Ground& Hit() const { return hit_; }
    float Rpm() const;
    Vec3 CenterNow() const; // in the world, where the spring has it
    Quat TurnNow() const;

private:
    Ground hit_;
    float spin_ = 0, angle_ = 0, drop_ = 0;
};
