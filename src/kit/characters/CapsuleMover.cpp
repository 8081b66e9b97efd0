/*
 * Drives a rigid body by giving it a new velocity each step, unless the body is kinematic. A ray
 * finds the ground first, then the wanted level velocity is joined with a correction in height,
 * and a jump replaces the upward part last. Gravity is on just while there is no ground, since
 * otherwise it would pull against the correction.
 */
#include "kit/characters/CapsuleMover.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

constexpr float kAirControl = 4;     // metres a second squared; more would climb leaning walls
constexpr float kCorrection = 0.25f; // share of an error in height that one step mends
constexpr float kFastestLift = 4;
constexpr float kHold = 0.25f; // how far the ground may fall away under somebody who walks

} // namespace

void CapsuleMover::Created() {
    RigidBody& body = object->Add<RigidBody>([](RigidBody& b) {
        b.SetMass(50);
        b.SetConstraints(Freeze::Rotation);
    });
    body_ = body;
    object->Add<CapsuleCollider>([this](CapsuleCollider& c) {
        c.Radius = Radius;
        // With the defaults it is 1.35 high around 1.025, so it spans 0.35 to 1.7 above the feet.
        c.Height = Height - StepHeight;
        c.Center = {0, StepHeight + c.Height / 2, 0};
        c.SetFriction(0);
    });
}

Vec3 CapsuleMover::Velocity() const { return body_ ? body_->Velocity() : Vec3{}; }

void CapsuleMover::FindGround() {
    ground_ = nullptr;
    const Vec3 feet = body_->Position();
    const float above = StepHeight + Radius, below = isGrounded_ ? kHold : 0.02f;
    const auto hit =
        Game::Instance().physics.Raycast(feet + Vec3{0, above, 0}, {0, -1, 0}, above + below,
                                         {.mask = Layer::kGround, .ignore = object.Get()});
    isGrounded_ = hit && !isRising_ && hit->normal.y > std::cos(Rad(SteepestSlope));
    if (!isGrounded_) return;
    ground_ = hit->collider->object;
    groundHeight_ = hit->point.y;
}

Vec3 CapsuleMover::NextVelocity() const {
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 now = body_->Velocity();
    Vec3 change{Want.x - now.x, 0, Want.z - now.z};
    if (!isGrounded_) {
        // Gains at most 4 * seconds: if 2 m/s are lacking and a step takes 0.02 s, 0.08 / 2 = 4%
        // of them. The floor avoids dividing by zero.
        change *= std::min(1.f, kAirControl * seconds / std::max(Length(change), 1e-4f));
        return now + change;
    }
    // The speed that would mend it all in one step; a quarter of it is used, within the limits.
    const float error = (groundHeight_ - body_->Position().y) / seconds;
    const float up = std::clamp(error * kCorrection, -kFastestLift, kFastestLift);
    return {now.x + change.x, up, now.z + change.z};
}

void CapsuleMover::Step() {
    if (!body_ || body_->IsKinematic()) return;
    // Just after a jump the ray still reaches the ground, which would hold the figure back without
    // this flag.
    isRising_ = isRising_ && body_->Velocity().y > 0.5f;
    FindGround();
    Vec3 velocity = NextVelocity();
    if (wantsJump_ && isGrounded_) {
        velocity.y = JumpSpeed;
        isRising_ = true;
        isGrounded_ = false;
    }
    // Dropped even if refused, so a jump asked for in the air does not happen on landing.
    wantsJump_ = false;
    if (body_->HasGravity() == isGrounded_) body_->SetGravity(!isGrounded_);
    body_->SetVelocity(velocity);
}
