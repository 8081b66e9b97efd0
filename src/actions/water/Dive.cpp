/*
 * Lets a swimmer go under. A dive begins with a short plunge, then follows the stick and the pitch
 * of the view, and ends by itself at the surface. WantedVelocity() works out the course, and
 * Swim::Drift() makes the body follow it, so Swim has to stay active all along.
 */
#include "actions/water/Dive.h"

#include "actions/Carry.h"
#include "actions/water/Swim.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/render/ParticleSystem.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "world/water/Wake.h"

namespace {

constexpr float kSpeed = 2.2f, kPlunge = 1.7f, kDriftUp = 0.7f; // metres a second
constexpr float kPlungeSeconds = 1.1f;
// The view never gets below a diver, so each degree of it counts for several.
constexpr float kLevelPitch = 15, kSteering = 3.8f, kSteepest = 55; // degrees
constexpr float kBreathClears = 1.2f; // of the draught: from there bubbles burst before the surface

} // namespace

Dive::Dive() {
    m_InputName = "Dive";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::Automatic;
}

void Dive::Created() {
    Ability::Created();
    swim_ = object->Get<Swim>();
    if (!bubbles_) bubbles_ = AddBubbles(*object);
}

bool Dive::IsPlunging() const { return Game::Instance().time.Now - startedAt_ < kPlungeSeconds; }

// This also ensures that swim_ exists, which the other methods rely on while the dive lasts.
bool Dive::CanStartAbility() { return swim_ && swim_->IsSwimming() && !CarriedBy(*object); }

bool Dive::CanStopAbility() {
    const bool isUp = object->Position().y >= swim_->Surface() - swim_->Draught();
    // A swimmer already floats at this height when the dive begins. If the plunge did not count,
    // the dive would be over at once.
    return !swim_->IsSwimming() || (isUp && !IsPlunging());
}

void Dive::AbilityStarted() {
    startedAt_ = Game::Instance().time.Now;
    Game::Instance().audio.PlayAt("Plunge", object->Position());
    bubbles_->Play();
    Ability::AbilityStarted();
    ViewChanges(*object);
}

void Dive::AbilityStopped() {
    if (bubbles_) StopWake(*bubbles_);
    Ability::AbilityStopped();
    ViewChanges(*object);
}

void Dive::ShowView(Cameras& cameras) { cameras.m_CameraController->ChangeState("Dive", true); }

Vec3 Dive::WantedVelocity() const {
    const Vec3 stick = object->Rotation() * m_Controller->m_RelativeInput;
    if (IsPlunging()) return stick * kSpeed - Vec3{0, kPlunge, 0};
    const float pitch = WrappedAngle(AnglesOf(m_Controller->m_LookRotation).x);
    // The pitch is level at 15 degrees. At 25 it gives (25 - 15) * 3.8, so 38 degrees down, and
    // the limit of 55 is reached about 14.5 degrees to either side of level.
    const float down = Rad(std::clamp((pitch - kLevelPitch) * kSteering, -kSteepest, kSteepest));
    // With the stick full ahead at 38 degrees this is about -1.35 metres a second. Pulling back
    // turns the sign, so a diver who looks down backs upwards.
    const float rise = -std::sin(down) * m_Controller->m_InputVector.z * kSpeed;
    // The drift upwards fades as the stick is pushed, from 0.7 metres a second at rest to nothing
    // at full tilt.
    return stick * (kSpeed * std::cos(down)) + Vec3{0, rise + kDriftUp * (1 - Length(stick)), 0};
}

bool Dive::UpdateMovement() {
    swim_->Drift(WantedVelocity());
    // For an adult with a draught of 1.45 metres, bubbles come from about 1.74 metres down.
    bubbles_->Emits = swim_->Surface() - object->Position().y > kBreathClears * swim_->Draught();
    return false;
}

std::string_view Dive::GetDestinationState(AnimationLayer layer) {
    return layer == AnimationLayer::Base ? "dive" : "";
}
