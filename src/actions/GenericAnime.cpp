#include "actions/GenericAnime.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Fall.h"

namespace {

constexpr int kTransitionSteps = 30; // the cross-fade begins before the end is looked for

} // namespace

// The clips of gestures say when they are over.
const std::vector<NamedCall> GenericAnime::kCalls = {{"OnGenericAnimeEnd", &GenericAnime::GoBack}};

void GenericAnime::SetAnimeStart(std::string Base, std::string Upper, std::string RightArm,
                                 bool CanHaveItem, bool canMove, bool AutoStop,
                                 bool rigidbodyRecoverly) {
    StopAbility();
    m_BaseStateName = std::move(Base);
    m_UpperBodyStateName = std::move(Upper);
    m_RightArmStateName = std::move(RightArm);
    CanMove = canMove;
    m_CanHaveItemEquipped = CanHaveItem;
    m_StopOnStateComplete = AutoStop;
    RigidbodyRecoverly |= rigidbodyRecoverly;
    StartAbility();
}

void GenericAnime::PlayFor(float seconds, const std::string& Base, const std::string& Upper,
                           bool CanHaveItem, bool canMove) {
    std::optional<Work> before = before_;
    if (m_Active && !IsWaiting(&GenericAnime::GoBack))
        before = {m_BaseStateName, m_UpperBodyStateName, m_RightArmStateName, m_CanHaveItemEquipped,
                  CanMove,         m_StopOnStateComplete};
    SetAnimeStart(Base, Upper, "", CanHaveItem, canMove, false, false);
    before_ = std::move(before);
    After(seconds, &GenericAnime::GoBack);
}

void GenericAnime::GoBack() {
    const std::optional<Work> work = before_;
    StopAbility();
    if (work)
        SetAnimeStart(work->base, work->upper, work->rightArm, work->canHaveItem, work->canMove,
                      work->endsItself, false);
}

void GenericAnime::AbilityStarted() {
    if (m_Controller && m_Controller->m_Fall) m_Controller->m_Fall->StopAbility(true);
    NamedStates::AbilityStarted();
    m_WaitForTransition = 0;
}

void GenericAnime::AbilityStopped() {
    Ability::AbilityStopped();
    Cancel(&GenericAnime::GoBack);
    before_.reset();
    m_SpeedMultiplier = 1;
    auto* body = object->Get<RigidBody>();
    const bool recovers = std::exchange(RigidbodyRecoverly, false);
    if (!recovers || !body || !body->IsKinematic() || HeldBody::IsHeld(*object, Hold::Physics))
        return;
    body->SetKinematic(false);
    body->SetConstraints(Freeze::Rotation);
}

void GenericAnime::FreeLegs() {
    if (!m_BaseStateName.empty()) StopAbility();
}

bool GenericAnime::HasPlayedOnce() const {
    return m_Animator && !m_Animator->IsInTransition() &&
           m_Animator->NormalizedTime(AnimationLayer(m_StopOnStateCompleteLayer)) > 1;
}

bool GenericAnime::Move() {
    if (m_WaitForTransition < kTransitionSteps)
        ++m_WaitForTransition;
    else if (m_StopOnStateComplete && HasPlayedOnce())
        StopAbility();
    return CanMove;
}

void GenericAnime::Disabled() {
    ReplayOnActive = m_Active && !IsWaiting(&GenericAnime::GoBack);
    StopAbility();
}

void GenericAnime::Enabled() {
    if (std::exchange(ReplayOnActive, false)) StartAbility();
}
