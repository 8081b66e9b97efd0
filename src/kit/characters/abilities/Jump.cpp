/*
 * Throws the character upwards and holds back Fall while the jump lasts. UpdateAbility counts the
 * time off the ground even while inactive, and CanStartAbility goes by it, so a jump still works
 * just after an edge.
 */
#include "kit/characters/abilities/Jump.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Fall.h"

namespace {

constexpr float kFlight = 0.75f;     // a figure's jump takes longer than the clip's
constexpr float kStillOnEdge = 0.1f; // seconds: one step beyond it is soon enough
constexpr float kRuns = 2;           // metres a second
constexpr float kGiantsTop = 0.1f;   // metres a second

} // namespace

Jump::Jump() {
    m_InputName = "Jump";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::Automatic;
}

void Jump::UpdateAbility() {
    Ability::UpdateAbility();
    const bool isGrounded = m_Controller && m_Controller->m_Grounded;
    airTime_ = isGrounded ? 0 : airTime_ + Game::Instance().time.StepSeconds;
}

// airTime_ begins at 1, so nothing can jump before a step on the ground has set it to 0.
bool Jump::CanStartAbility() { return m_Controller && airTime_ < kStillOnEdge; }

// As long as it lasts, it is no fall.
bool Jump::CanStartAbility(Ability& other) {
    // A free flight comes back to its starting height at about Speed. With 4.9, Fall may take over
    // beyond 5.39 downwards, when the drop goes deeper than that.
    return !As<Fall>(other) || m_Controller->m_Grounded ||
           m_Controller->Velocity().y < -Speed * 1.1f;
}

void Jump::AbilityStarted() {
    const Vec3 velocity = m_Controller->Velocity();
    // Measured before Leap changes the velocity. The limit grows with the body: at half size, 1
    // metre a second is enough.
    const bool runs = Length(Level(velocity)) > kRuns * object->WorldScale().y;
    state_ = runs ? "leap" : "jump";
    Ability::AbilityStarted();
    if (m_Animator) m_Animator->SetSpeed(AnimationLayer::Base, kFlight);
    m_Controller->Leap(Speed);
}

std::string_view Jump::GetDestinationState(AnimationLayer layer) {
    return layer == AnimationLayer::Base ? state_ : std::string_view();
}

bool Jump::CanStopAbility() {
    if (BigFlag && m_Controller->Velocity().y <= kGiantsTop) return true;
    // Without an animator, or once another state has replaced this one, there is no clip to wait
    // for.
    return m_Controller->m_Grounded || !m_Animator || !m_Animator->IsIn(state_) ||
           m_Animator->NormalizedTime() > 0.9f;
}
