/*
 * Holds a named state until an ability stop, a matching name or one of the two stop events ends
 * it. It listens on its own object only while active: AbilityStopped takes back just what
 * AbilityStarted registered, so an event added to one must be added to the other.
 */
#include "actions/Generic.h"

#include "kit/characters/Events.h"

const std::vector<NamedCall> Generic::kCalls = {
    {"StopGenericAbilityName", &Generic::StopGenericAbilityName}};

void Generic::StopGenericAbility(int id) {
    // With m_ID left at its default of -1, an id of 3 does not stop it.
    if (id == -1 || id == m_ID) StopAbility();
}

void Generic::StopGenericAbilityName(const std::string& gname) {
    if (GenericName == gname) StopAbility();
}

void Generic::AbilityStarted() {
    NamedStates::AbilityStarted();
    m_WaitForTransition = true;
    EventHub::Register<Generic>(*object, events::OnGenericAbilityStop, *this,
                                &Generic::StopGenericAbility);
    EventHub::Register<Generic>(*object, events::OnGenericAbilityStopID, *this,
                                &Generic::StopGenericAbility);
}

void Generic::AbilityStopped() {
    Ability::AbilityStopped();
    EventHub::Unregister<Generic>(*object, events::OnGenericAbilityStop, *this,
                                  &Generic::StopGenericAbility);
    EventHub::Unregister<Generic>(*object, events::OnGenericAbilityStopID, *this,
                                  &Generic::StopGenericAbility);
}

bool Generic::Move() {
    m_WaitForTransition = false;
    return false;
}
