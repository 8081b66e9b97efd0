/*
 * Measures time and height in the air and plays a fall, then a landing. UpdateAbility counts even
 * while the ability is inactive, since CanStartAbility depends on airTime_. A negative landedFor_
 * means still falling; from zero on it times the landing.
 */
#include "kit/characters/Fall.h"

#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"

namespace {

constexpr float kHop = 0.2f;      // a step down a stair is no fall
constexpr float kLanding = 0.22f; // before somebody who stands still is upright again

} // namespace

Fall::Fall() {
    m_StartType = AbilityStartType::Automatic;
    m_StopType = AbilityStopType::Automatic;
}

void Fall::UpdateAbility() {
    Ability::UpdateAbility();
    if (!m_Controller) return;
    const float seconds = Game::Instance().time.StepSeconds;
    const float height = object->Position().y;
    if (!m_Controller->m_Grounded) {
        // The first step in the air replaces the peak of the last fall.
        highest_ = airTime_ > 0 ? std::max(highest_, height) : height;
        airTime_ += seconds;
        return;
    }
    if (airTime_ > 0) Land();
    if (landedFor_ >= 0) landedFor_ += seconds;
}

void Fall::Land() {
    // Listeners hear of small hops too, as this comes before the check of m_Active. From a peak of
    // 3 to a ground at 1 they get 2.
    EventHub::Execute(*object, events::OnControllerLand, highest_ - object->Position().y);
    airTime_ = 0;
    if (!m_Active) return;
    landedFor_ = 0;
    // Fall's own AbilityStarted would set landedFor_ back to -1 and show the fall again.
    Ability::AbilityStarted(); // the landing's state
}

// The limit on upward speed holds the fall back until a jump has nearly reached its peak.
bool Fall::CanStartAbility() { return airTime_ > kHop && m_Controller->Velocity().y < 0.5f; }

void Fall::AbilityStarted() {
    landedFor_ = -1;
    Ability::AbilityStarted();
}

void Fall::AbilityStopped() {
    landedFor_ = -1;
    Ability::AbilityStopped();
}

std::string_view Fall::GetDestinationState(AnimationLayer layer) {
    if (layer != AnimationLayer::Base) return {};
    return landedFor_ < 0 ? "fall" : "land";
}

float Fall::GetTransitionDuration() { return landedFor_ < 0 ? 0.3f : 0.1f; }

bool Fall::CanStopAbility() {
    return landedFor_ >= 0 && (landedFor_ > kLanding || m_Controller->m_Moving);
}
