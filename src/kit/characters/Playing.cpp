/*
 * Switches a character between two leaders, the player and its navigation agent, by turning
 * components on and off. Both ways leave the character controller on, since the bridge walks
 * through it as well. The tag changes last, so until then the character still counts as what it
 * was.
 */
#include "kit/characters/Playing.h"

#include "engine/navigation/NavAgent.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/ElbowRoom.h"
#include "kit/characters/Events.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

template <class T> void Switch(Object& character, bool on) {
    if (auto* part = character.Get<T>()) part->SetEnabled(on);
}

// Enabling comes after adding, since a part that is already there may have been switched off by
// HandBack.
template <class T> void SwitchOn(Object& character) {
    if (!character.Get<T>()) character.Add<T>();
    Switch<T>(character, true);
}

void LetGo(Object& character) {
    if (auto* items = character.Get<ItemHandler>()) {
        items->SetAiming(false);
        items->StopUse();
    }
    if (auto* inventory = character.Get<Inventory>()) inventory->UnequipCurrentItem();
    if (auto* controller = character.Get<CharacterController>()) controller->HidePrompts();
}

void Lead(Object& character, const char* tag) {
    character.tag = tag;
    for (Item* item : character.GetAllBelow<Item>(Among::All)) item->SetFistZoomONOFF();
}

void LeadByItself(Object& character, bool on) {
    Switch<NavMeshAgentBridge>(character, on);
    // Forgotten in both directions, so that no way from before the change is walked on.
    if (auto* agent = character.Get<NavAgent>()) agent->ForgetPath();
}

} // namespace

void TakeOver(Object& character) {
    // Has to come first: when the bridge is disabled, it may switch ElbowRoom off and orders the
    // controller to stand, which would undo the steps below.
    LeadByItself(character, false);
    Switch<CharacterController>(character, true);
    Switch<AnimatorMonitor>(character, true);
    Switch<CharacterFootsteps>(character, true);
    SwitchOn<ControllerHandler>(character);
    SwitchOn<ElbowRoom>(character);
    EventHub::Execute(character, events::OnAllowGameplayInput, true);
    Lead(character, "Player");
}

void HandBack(Object& character) {
    // Sent while the ControllerHandler is still on, just as TakeOver sends it after switching it
    // on.
    EventHub::Execute(character, events::OnAllowGameplayInput, false);
    Switch<ControllerHandler>(character, false);
    Switch<ElbowRoom>(character, false);
    Switch<CharacterFootsteps>(character, false);
    LeadByItself(character, true);
    LetGo(character);
    Lead(character, "Character 1");
}
