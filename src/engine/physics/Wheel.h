// A wheel below a body: a ray finds the ground, a spring holds the body above it, and the tyre
// grips. Whoever drives sets motor, brake and steer; the rest is read by sounds, marks and looks.
//   Wheel& front = car.Below("WheelFL")->Add<Wheel>([](Wheel& w) { w.radius = 0.3f; });
//   front.motor = 300, front.steer = 20;
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class Collider;
class RigidBody;
struct RayHit;

// Tyre force for each newton of load, against slip: up to a peak, then down to a tail.
struct GripCurve {
    float extremumSlip = 0.2f, extremumValue = 1, asymptoteSlip = 0.5f, asymptoteValue = 0.75f,
          stiffness = 1;
    float At(float slip) const;
};

// Its object is made where the wheel's centre is while the vehicle stands on level ground.
class Wheel : public ComponentOf<Wheel> {
public:
    static constexpr int kOrder = 50; // after those who drive

    float radius = 0.32f, mass = 20;                    // metres, kilograms
    float travel = 0.2f, spring = 35000, damper = 3500; // of the suspension
    GripCurve forward, sideways{0.15f, 1, 0.5f, 0.8f, 1};
    float balance = 0.7f;  // 0 grips at the ground, 1 level with the body's middle: it never rolls
    uint32_t ground = ~0u; // the layers it rolls on
    bool IsUnseen = false; // it need not feel each stone

    float motor = 0, brake = 0; // newton metres
    float steer = 0;            // degrees, positive to the right

    struct Ground {
        Collider* collider = nullptr; // none: the wheel is in the air
        Vec3 point, normal{0, 1, 0};
        float forwardSlip = 0, sidewaysSlip = 0;
    };
    const Ground& Hit() const { return hit_; } // of the last step
    float Rpm() const;
    Vec3 Place() const { return place_; } // of its centre in the body's object, on level ground
    Vec3 CenterNow() const;               // in the world, where the spring has it
    Quat TurnNow() const;
    void Show(); // puts its object there, with all below it
    void Rest(); // it does not turn any more
    RigidBody* Body() const;

    void Created() override;
    void Enabled() override;
    void Step() override;

private:
    struct Stance;
    void FindGround(const Stance& stance, float seconds);
    std::optional<RayHit> Feel(Vec3 from, Vec3 down, float length);
    void Grip(const Stance& stance, float seconds);
    void Brake(float seconds);

    Ref<RigidBody> body_;
    Vec3 place_; // in the body's object
    Quat turn_;  // there, too
    bool isPlaced_ = false;
    int fellows_ = 1; // wheels of the body, itself among them
    Ground hit_;
    Ref<Collider> felt_;         // where the last ray has ended
    int since_ = 0;              // steps
    float spin_ = 0, angle_ = 0; // radians a second, radians
    float lift_ = 0;             // of its centre above its place
};
