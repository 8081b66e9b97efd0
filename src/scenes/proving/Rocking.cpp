/*
 * A damped spring in two angles: a blow adds to speed_, and each frame pulls lean_ back towards
 * zero and turns Body by it.
 */
#include "scenes/proving/Rocking.h"

#include "engine/Game.h"
#include "kit/characters/Events.h"

namespace {

constexpr float kStiffness = 130, kBrake = 3.5f; // a second squared, a second
constexpr float kGives = 150;                    // degrees a second for each metre a second
constexpr float kMost = 35;                      // degrees

} // namespace

void Rocking::Created() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Rocking::Feel);
}

void Rocking::Feel(float, Vec3, Vec3 force, Object*) {
    // Taken into the object's own axes, so that it bends the right way however it is turned.
    const Vec3 push = Inverse(object->Rotation()) * force * kGives;
    speed_ = speed_ + Vec2{push.z, -push.x};
}

void Rocking::Frame() {
    // A long frame counts as 0.05 seconds, because big steps would make so stiff a spring swing up
    // instead of settling.
    const float seconds = std::min(Game::Instance().time.Delta, 0.05f);
    speed_ = speed_ - (lean_ * kStiffness + speed_ * kBrake) * seconds;
    lean_ = lean_ + speed_ * seconds;
    lean_ = {std::clamp(lean_.x, -kMost, kMost), std::clamp(lean_.y, -kMost, kMost)};
    if (Body) Body->SetLocalAngles({lean_.x, 0, lean_.y});
}
