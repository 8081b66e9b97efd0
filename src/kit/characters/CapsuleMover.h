// Carries a figure over the ground. Its capsule begins above the knee, and a ray holds it over the
// ground, so that stairs and slopes never touch it.
#pragma once

#include "engine/objects/Object.h"

class RigidBody;

class CapsuleMover : public ComponentOf<CapsuleMover> {
public:
    float Height = 1.7f, Radius = 0.25f;
    float StepHeight = 0.35f; // the highest one it climbs
    float SteepestSlope = 50; // degrees
    float JumpSpeed = 4.2f;

    Vec3 Want; // the velocity over the ground that is asked for
    void Jump() { wantsJump_ = true; }
    bool IsGrounded() const { return isGrounded_; }
    const Object* Ground() const { return ground_.Get(); } // what it stands on
    Vec3 Velocity() const;

    void Created() override; // adds the body and its capsule
    void Step() override;

private:
    void FindGround();
    Vec3 NextVelocity() const;

    Ref<RigidBody> body_;
    Ref<Object> ground_;
    bool isGrounded_ = false, wantsJump_ = false, isRising_ = false;
    float groundHeight_ = 0;
};
