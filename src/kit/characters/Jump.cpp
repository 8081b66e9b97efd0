/*
 * Throws the character upwards as the ability starts, slows the clip to match, and ends by itself.
 */
#include "kit/characters/Jump.h"

#include "engine/animation/Animator.h"
#include "kit/characters/CharacterController.h"

namespace {

// As a playing speed: 0.6 seconds of clip take 0.8.
constexpr float kFlight = 0.75f; // a figure's jump takes longer than the clip's

} // namespace

Jump::Jump() {
    m_InputName = "Jump";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::Automatic;
}

bool Jump::CanStartAbility() { return m_Controller && m_Controller->m_Grounded; }

void Jump::AbilityStarted() {
    Ability::AbilityStarted();
    if (m_Animator) m_Animator->SetSpeed(AnimationLayer::Base, kFlight);
    m_Controller->Leap(Speed);
}

std::string_view Jump::GetDestinationState(AnimationLayer layer) {
    return layer == AnimationLayer::Base ? "jump" : "";
}

// Also ends in the air, once another state has taken over or nine tenths of the clip are past, so
// a long fall does not keep it active.
bool Jump::CanStopAbility() {
    return m_Controller->m_Grounded || !m_Animator || !m_Animator->IsIn("jump") ||
           m_Animator->NormalizedTime() > 0.9f;
}
