/*
 * Lets a bell ring when pulled or struck, and drop once its health is used up. Blows and
 * collisions both lead to FallTest, which lets go of the hook and starts the regular look whether
 * HangAgain may put the bell back.
 */
#include "events/wedding/ChapelBellFallTriger.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/OutOfSight.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"

namespace {

constexpr float kPull = 1.6f;     // metres a second
constexpr float kLooksAgain = 20; // seconds

} // namespace

const std::vector<NamedCall> ChapelBellFallTriger::kCalls = {
    {"ClockJumped", &ChapelBellFallTriger::HangAgain}};

void ChapelBellFallTriger::Created() {
    CharacterHealth::Created();
    // Kept from the start, as the bell has to return to this very pose.
    place_ = object->Position();
    turn_ = object->Rotation();
}

void ChapelBellFallTriger::Ring() {
    if (Fall) return;
    object->Get<RigidBody>()->AddForce(object->Forward() * kPull, Push::VelocityChange);
    SoundPlay();
}

void ChapelBellFallTriger::Damage(const Hit& hit) {
    CharacterHealth::Damage(hit);
    FallTest();
}

void ChapelBellFallTriger::CollisionEnter(const Collision&) {
    SoundPlay();
    FallTest();
}

void ChapelBellFallTriger::FallTest() {
    if (Fall || IsAlive()) return;
    Fall = true;
    fellOn_ = System().clock->day();
    Hook->SetEnabled(false);
    Every(kLooksAgain, kLooksAgain, &ChapelBellFallTriger::LookAgain);
}

// Nobody sees who puts it up.
void ChapelBellFallTriger::LookAgain() {
    // Both the empty place and the fallen bell must be out of sight, or the player would see it
    // vanish or appear.
    if (IsOutOfSight(place_) && IsOutOfSight(object->Position())) HangAgain();
}

void ChapelBellFallTriger::HangAgain() {
    // A jump of the clock within the same day leaves it lying.
    if (!Fall || System().clock->day() == fellOn_) return;
    Cancel(&ChapelBellFallTriger::LookAgain);
    Fall = false;
    // Without new health the next touch would bring it down again.
    SetHealthAmount(m_MaxHealth);
    object->SetPose(place_, turn_);
    auto& body = *object->Get<RigidBody>();
    // Speed left from the fall would set it swinging on the hook.
    body.SetVelocity({});
    body.SetAngularVelocity({});
    Hook->SetEnabled(true);
}
