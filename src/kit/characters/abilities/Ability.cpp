/*
 * Takes an ability from start to stop and keeps its prompt up to date. StartAbility and
 * StopAbility decide, AbilityStarted and AbilityStopped carry it out and let the animator monitor
 * choose its states anew. UpdateAbility deals with the prompt alone, and only for a player's
 * ability that starts by a button.
 */
#include "kit/characters/abilities/Ability.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"

void Ability::Created() {
    m_Active = m_ShowIndicator = false; // a copy of somebody busy is free
    IndicatorON |= bool(m_TextIndicator);
    FindBody();
    if (m_Controller) m_Controller->List(*this);
}

void Ability::FindBody() {
    m_Animator = object->GetBelow<Animator>(Among::All);
    m_Controller = object->Get<CharacterController>();
    m_AnimatorMonitor = object->Get<AnimatorMonitor>();
}

void Ability::Destroyed() {
    // Forced, since an ability that refuses to stop would otherwise leave the controller and the
    // listeners believing that it goes on.
    if (m_Active) StopAbility(true);
}

void Ability::SetIndicator(std::string indicator) {
    m_Indicator = std::move(indicator);
    IndicatorON = true;
}

// Somebody without Health counts as alive. A hold on the animator forbids acting, as no clip could
// show it.
bool Ability::CanAct(const Object& character) {
    const auto* health = character.Get<Health>();
    return (!health || health->IsAlive()) && !HeldBody::IsHeld(character, Hold::Clips);
}

void Ability::StartAbility(bool force) {
    // CanStartAbility is not asked here; that is up to the caller.
    if (!force && !CanAct(*object)) return;
    m_Active = true;
    EventHub::Execute(*object, events::OnAbilityStart);
    if (!CanHaveItemEquipped()) EventHub::Execute(*object, events::OnAbilityToggleEquippedItem);
    AbilityStarted();
}

void Ability::StopAbility(bool force) {
    if (!m_Active) return;
    if (force || (CanStopAbility() && ShouldProceedWithStop())) AbilityStopped();
}

void Ability::AbilityStarted() { ShowState(); }

void Ability::AbilityStopped() {
    // Cleared before anybody is told, so that the controller, the listeners and the monitor find
    // the ability over.
    m_Active = false;
    if (m_Controller) m_Controller->AbilityHasStopped(*this);
    if (!CanHaveItemEquipped()) EventHub::Execute(*object, events::OnAbilityToggleEquippedItem);
    ShowState();
}

void Ability::ShowState() {
    if (m_AnimatorMonitor) m_AnimatorMonitor->DetermineStates();
}

// Whether there is something to sit on, to pick up or to ride takes long to find out. They take
// turns, but what is offered already can be done for as long as the prompt says so.
bool Ability::IsPromptDue() {
    constexpr double kSeconds = 0.2, kApart = 0.3; // the latter as a share
    // The index shifts the beats: at second 10 both 0 and 1 are in beat 50, but 1 reaches beat 51
    // at 10.14 and 0 only at 10.2.
    const double beat = std::floor(Game::Instance().time.Now / kSeconds + m_Index * kApart);
    return std::exchange(promptBeat_, beat) != beat;
}

void Ability::UpdateAbility() {
    const bool hasButton =
        m_StartType == AbilityStartType::ButtonDown || m_StartType == AbilityStartType::DoublePress;
    if (!IndicatorON || !hasButton || !IsPlayer()) return;
    if (m_Active) return ShowIndicator(false);
    // A prompt that is shown is checked at each call and so vanishes at once; a hidden one waits
    // for its beat.
    if (!m_ShowIndicator && !IsPromptDue()) return;
    ShowIndicator(m_Controller
                      ? m_Controller->CanStart(*this) && !m_Controller->HasPromptBefore(*this)
                      : CanStartAbility());
}

void Ability::ChangeIndicator(bool isShown) {
    if (m_TextIndicator) m_TextIndicator->SetActive(isShown);
}

void Ability::ShowIndicator(bool isShown) {
    // Listeners hear only of changes; an empty text tells them that the prompt is gone.
    if (isShown == m_ShowIndicator) return;
    m_ShowIndicator = isShown;
    ChangeIndicator(isShown);
    EventHub::Execute(*object, events::OnControllerAbilityChange,
                      isShown ? m_Indicator : std::string());
}
