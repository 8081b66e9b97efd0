/*
 * Runs one piece of work at a time, that is, its state names, its flags and the way it ends. Begin
 * stops what is active, takes over the new work and starts it. PlayFor puts a timed gesture in
 * place of lasting work and keeps that work in before_, from where GoBack fetches it when the
 * timer or the clip calls. Work that ends itself is watched by Move instead. Each stop clears
 * before_ and the timer, so whoever needs them afterwards copies or sets them around it.
 */
#include "actions/GenericAnime.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/AnimatorMonitor.h"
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
    Begin({std::move(Base), std::move(Upper), std::move(RightArm), CanHaveItem, canMove, AutoStop},
          0);
    // Set after Begin, because the stop in there would use the flag up for the work that is just
    // ending.
    RigidbodyRecoverly |= rigidbodyRecoverly;
}

void GenericAnime::Begin(const Work& work, float seconds) {
    StopAbility();
    m_BaseStateName = work.base;
    m_UpperBodyStateName = work.upper;
    m_RightArmStateName = work.rightArm;
    CanMove = work.canMove;
    m_CanHaveItemEquipped = work.canHaveItem;
    m_StopOnStateComplete = work.endsItself;
    // The timer is set after the stop above, which cancels any earlier one. With 0 seconds there
    // is no timer.
    if (seconds > 0) After(seconds, &GenericAnime::GoBack);
    StartAbility();
}

void GenericAnime::PlayFor(float seconds, const std::string& Base, const std::string& Upper,
                           bool CanHaveItem, bool canMove) {
    // Copied before Begin, whose stop clears before_. A gesture that replaces another keeps what
    // lay under the first: reading, then a wave, then a nod goes back to reading, not to the wave.
    std::optional<Work> before = before_;
    const bool isGesture = m_StopOnStateComplete || IsWaiting(&GenericAnime::GoBack);
    if (m_Active && !isGesture) before = Now();
    Begin({Base, Upper, "", CanHaveItem, canMove, false}, seconds);
    before_ = std::move(before);
}

GenericAnime::Work GenericAnime::Now() const {
    return {m_BaseStateName, m_UpperBodyStateName, m_RightArmStateName, m_CanHaveItemEquipped,
            CanMove,         m_StopOnStateComplete};
}

// Out of sight it rests, and plays again later.
bool GenericAnime::Keeps(std::string_view state) const {
    return (before_ && before_->Has(state)) || ((m_Active || ReplayOnActive) && Now().Has(state));
}

void GenericAnime::GoBack() {
    // A copy, since stopping empties before_.
    const std::optional<Work> work = before_;
    StopAbility();
    if (work) Begin(*work, 0);
}

// Whoever walks on in a pose does so on their own legs, unless the clip itself goes somewhere. A
// gesture moves the arms alone of whoever sits, lies or swims.
bool GenericAnime::HasLegs() const {
    if (CanMove && m_Controller && m_Controller->m_Moving && m_Animator) {
        const auto state = m_Animator->States->Find(m_BaseStateName);
        if (state && state->clip->pace == 0) return false;
    }
    const bool isGesture = m_StopOnStateComplete || IsWaiting(&GenericAnime::GoBack);
    return !isGesture || !m_Controller || m_Controller->AllLet([&](Ability& other) {
        // This ability is passed over before any state is asked for: its own GetDestinationState
        // calls HasLegs again, and the two would call each other without end.
        return &other == this || other.GetDestinationState(AnimationLayer::Base).empty();
    });
}

std::string_view GenericAnime::GetDestinationState(AnimationLayer layer) {
    if (layer == AnimationLayer::Base && !HasLegs()) return {};
    return NamedStates::GetDestinationState(layer);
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
    // Read and cleared before the early return, so that the request counts for this end alone and
    // never for a later one.
    const bool recovers = std::exchange(RigidbodyRecoverly, false);
    // A body that is still held for its physics stays kinematic.
    if (!recovers || !body || !body->IsKinematic() || HeldBody::IsHeld(*object, Hold::Physics))
        return;
    body->SetKinematic(false);
    body->SetConstraints(Freeze::Rotation);
}

void GenericAnime::FreeLegs() {
    if (!m_BaseStateName.empty()) StopAbility();
}

bool GenericAnime::HasPlayedOnce() const {
    // Without the legs the state plays on the upper body alone, so its time must be read there.
    const auto layer =
        HasLegs() ? AnimationLayer(m_StopOnStateCompleteLayer) : AnimationLayer::UpperBody;
    return m_Animator && !m_Animator->IsInTransition(layer) &&
           m_Animator->NormalizedTime(layer) > 1;
}

bool GenericAnime::Move() {
    if (m_WaitForTransition < kTransitionSteps)
        ++m_WaitForTransition;
    else if (m_StopOnStateComplete && HasPlayedOnce())
        StopAbility();
    // The legs set out and stand still again.
    auto* monitor = CanMove && !m_BaseStateName.empty() ? object->Get<AnimatorMonitor>() : nullptr;
    if (monitor) monitor->DetermineStates();
    return CanMove;
}

void GenericAnime::Disabled() {
    // A timed gesture is not played again: the stop cancels its timer, and nothing would end it
    // after that. This must be read before the stop, while both are still known.
    ReplayOnActive = m_Active && !IsWaiting(&GenericAnime::GoBack);
    StopAbility();
}

void GenericAnime::Enabled() {
    if (std::exchange(ReplayOnActive, false)) StartAbility();
}
