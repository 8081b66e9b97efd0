#include "kit/characters/Lean.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/ik/Nearness.h"
#include "kit/figures/Gait.h"

namespace {

constexpr float kNear = 18, kFar = 22;           // metres from the camera
constexpr float kSide = 1.5f, kAhead = 1.1f;     // degrees for each metre a second squared
constexpr float kMostSide = 11, kMostAhead = 12; // degrees
constexpr float kSeconds = 0.22f;
constexpr float kLevel = 0.6f; // how much of it the head makes up for

} // namespace

void Lean::Created() {
    gait_ = object->Get<Gait>();
    animator_ = object->GetBelow<Animator>(Among::All);
}

void Lean::LateFrame() {
    // Bones that no clip moves would lean farther with each frame.
    if (!gait_ || !animator_ || !animator_->IsRunning()) return;
    const Vec3 thrust = gait_->IsStepping() ? gait_->Thrust() : Vec3{};
    const float seconds = Game::Instance().time.Delta;
    side_.Follow(std::clamp(thrust.x * kSide, -kMostSide, kMostSide), kSeconds, seconds);
    ahead_.Follow(std::clamp(thrust.z * kAhead, -kMostAhead, kMostAhead), kSeconds, seconds);
    const bool shows = std::abs(side_.now) + std::abs(ahead_.now) > 0.1f;
    if (shows && NearnessOf(*animator_, kNear, kFar) > 0) Bend();
}

// To the side as a whole, from the feet up; forwards only the back, since feet keep to the ground.
void Lean::Bend() const {
    Object* hips = animator_->Bone(HumanBone::Hips);
    Object* spine = animator_->Bone(HumanBone::Spine);
    Object* neck = animator_->Bone(HumanBone::Neck);
    if (!hips || !spine || !neck) return;
    const Quat side = About({0, 0, 1}, -side_.now), ahead = About({1, 0, 0}, ahead_.now);
    hips->SetLocalPose(side * hips->LocalPosition(), side * hips->LocalRotation());
    spine->SetLocalRotation(ahead * spine->LocalRotation());
    neck->SetLocalRotation(Between({}, Inverse(side * ahead), kLevel) * neck->LocalRotation());
}
