#include "kit/characters/abilities/Fall.h"

#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"

#include <utility>

namespace {

constexpr float kHop = 0.2f;       // a step down a stair is no fall
constexpr float kSoft = 0.3f;      // metres: nobody's knees notice less
constexpr float kSoftly = 1.5f;    // metres, as which a softened fall counts
constexpr float kLanding = 0.22f;  // before somebody who stands still is upright again
constexpr float kGiantsPull = 300; // metres a second squared, for one step

} // namespace

Fall::Fall() {
    m_StartType = AbilityStartType::Automatic;
    m_StopType = AbilityStopType::Automatic;
}

void Fall::Forget() {
    airTime_ = 0;
    landedFor_ = 1;
}

void Fall::AbilityStarted() {
    Ability::AbilityStarted();
    const Vec3 pull{0, kGiantsPull * Game::Instance().time.StepSeconds, 0};
    if (BigFlag && landedFor_ < 0) m_Controller->SetVelocity(m_Controller->Velocity() - pull);
}

void Fall::AbilityWillStart(Ability&) {
    if (landedFor_ >= 0) StopAbility(true);
}

void Fall::UpdateAbility() {
    Ability::UpdateAbility();
    if (!m_Controller) return;
    const float seconds = Game::Instance().time.StepSeconds;
    const float height = object->Position().y;
    if (!m_Controller->m_Grounded) {
        highest_ = airTime_ > 0 ? std::max(highest_, height) : height;
        airTime_ += seconds;
        landedFor_ = -1;
    } else if (airTime_ > 0) {
        Land();
    } else {
        landedFor_ += seconds;
        isSoft_ = false;
    }
}

void Fall::Land() {
    fallen_ = highest_ - object->Position().y;
    if (std::exchange(isSoft_, false)) fallen_ = std::min(fallen_, kSoftly);
    EventHub::Execute(*object, events::OnControllerLand, fallen_);
    airTime_ = landedFor_ = 0;
    if (m_Active) Ability::AbilityStarted(); // the landing's state
}

// Whoever lands on the spot after a jump is upright again a moment later.
bool Fall::CanStartAbility() {
    const bool lands = landedFor_ == 0 && fallen_ > kSoft && !m_Controller->m_Moving;
    return lands || (airTime_ > kHop && m_Controller->Velocity().y < 0.5f);
}

std::string_view Fall::GetDestinationState(AnimationLayer layer) {
    if (layer != AnimationLayer::Base) return {};
    return landedFor_ < 0 ? "fall" : "land";
}

float Fall::GetTransitionDuration() { return landedFor_ < 0 ? 0.3f : 0.1f; }

bool Fall::CanStopAbility() {
    return landedFor_ >= 0 && (landedFor_ > kLanding || m_Controller->m_Moving);
}
