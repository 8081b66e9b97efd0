/*
 * Lets the player ride a segway as an ability. CanStartAbility picks the segway and stores it,
 * AbilityStarted makes the player its rider and puts their hands on the bar, and AbilityStopped
 * undoes this. The other methods tell the base class where to stand, what to switch off and which
 * animation to play.
 */
#include "vehicles/segway/SegwayRide.h"

#include "characters/OwnSize.h"
#include "engine/Game.h"
#include "engine/physics/RigidBody.h"
#include "events/field/SyogaibutuManager.h"
#include "kit/characters/CharacterController.h"
#include "vehicles/Grips.h"
#include "vehicles/InReach.h"
#include "vehicles/segway/SegwayController.h"

namespace {

constexpr float kGlide = 0.35f; // seconds
constexpr double kPause = 0.1;  // seconds between two rides

// Places to step off to, in metres from the segway: behind it, or to its right and left.
constexpr Vec3 kBehind[] = {{0, 0, -0.75f}}, kSides[] = {{0.8f, 0, 0}, {-0.8f, 0, 0}};

} // namespace

SegwayRide::SegwayRide() { SetIndicator("prompt.Segway"); }

bool SegwayRide::CanStartAbility() {
    if (!IsPlayer() || !m_Controller->m_Grounded || !IsOfOwnSize(*object) ||
        Game::Instance().time.Now - steppedOff_ < kPause)
        return false;
    // Stored even if the answer is no, so m_SegwayController may be one that somebody else rides.
    m_SegwayController = NearestInReach<SegwayController>(*object);
    return m_SegwayController && !m_SegwayController->RidingCharacter;
}

void SegwayRide::AbilityStarted() {
    // Relies on the segway that CanStartAbility has found; there is no further check for null.
    SetOut(*m_SegwayController->object);
    Aboard::AbilityStarted();
    m_SegwayController->SetRider(object.Get());
    GetOn(kGlide);
    HoldBar(true);
    if (auto* course = SyogaibutuManager::Instance()) course->SegwayRide(true);
}

void SegwayRide::AbilityStopped() {
    steppedOff_ = Game::Instance().time.Now;
    // Letting go doesn't touch m_SegwayController, so it works even if the segway is gone.
    HoldBar(false);
    if (auto* course = SyogaibutuManager::Instance()) course->SegwayRide(false);
    if (m_SegwayController) m_SegwayController->SetRider(nullptr);
    Aboard::AbilityStopped();
}

void SegwayRide::HoldBar(bool on) {
    Object* segway = on ? m_SegwayController->object.Get() : nullptr;
    TakeHold(*object, Limb::LeftHand, segway ? segway->Below("leftHand") : nullptr);
    TakeHold(*object, Limb::RightHand, segway ? segway->Below("rightHand") : nullptr);
}

const Object* SegwayRide::Point() const {
    return m_SegwayController ? m_SegwayController->RidePoint.Get() : nullptr;
}

std::vector<StandingRoom::Places> SegwayRide::Beside() const { return {kBehind, kSides}; }

// One body with the segway: it bumps into things, opens doors and is hit as on foot.
Hold SegwayRide::HoldOn() const {
    // The rider hangs on RidePoint, and their own weight and physics are off, so that the segway's
    // body alone moves both.
    return {.off = Hold::Weight | Hold::Physics | Hold::Falling | Hold::Navigation,
            .parent = m_SegwayController->RidePoint.Get(),
            .through = m_SegwayController->object.Get(),
            .also = {object->Get<RigidBody>()}};
}

std::string_view SegwayRide::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    // An empty name leaves the other layers without a state from this ability, as it does for all
    // layers until SatOnFlag is set.
    return isOfBody && SatOnFlag ? "Segway" : "";
}
