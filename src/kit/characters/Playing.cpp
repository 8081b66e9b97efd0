#include "kit/characters/Playing.h"

#include "engine/navigation/NavAgent.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Events.h"
#include "kit/characters/Footsteps.h"
#include "kit/characters/NavMeshAgentBridge.h"

namespace {

template <class T> void Switch(Object& character, bool on) {
    if (auto* part = character.Get<T>()) part->SetEnabled(on);
}

void LeadByItself(Object& character, bool on) {
    Switch<NavMeshAgentBridge>(character, on);
    if (auto* agent = character.Get<NavAgent>()) agent->ForgetPath();
}

} // namespace

void TakeOver(Object& character) {
    LeadByItself(character, false);
    Switch<CharacterController>(character, true);
    Switch<AnimatorMonitor>(character, true);
    Switch<Footsteps>(character, true);
    if (!character.Get<ControllerHandler>()) character.Add<ControllerHandler>();
    Switch<ControllerHandler>(character, true);
    EventHub::Execute(character, events::OnAllowGameplayInput, true);
    character.tag = "Player";
}

void HandBack(Object& character) {
    EventHub::Execute(character, events::OnAllowGameplayInput, false);
    Switch<ControllerHandler>(character, false);
    Switch<Footsteps>(character, false);
    LeadByItself(character, true);
    character.tag = "Character 1";
}
