/*
 * Shows a thing in the right hand instead of the tools there, and brings them back when it is
 * gone. Hold adds the component if needed and runs Frame at once. Frame lets go of what has left
 * the hand, gives way to newer tools, and switches the component off until the next Hold.
 */
#include "props/items/FullHand.h"

#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/items/Inventory.h"
#include "npc/actions/HandWork.h"

#include <algorithm>
#include <ranges>

namespace {

std::vector<Object*> ToolsOf(const Object& who) {
    return ToolsIn(who.Get<CharacterStatus>()->HandRtrm.Get(), who);
}

bool AreHandsBusy(const Object& who) {
    const auto* body = who.Get<CharacterController>();
    return body && !body->AllLet(&Ability::CanHaveItemEquipped);
}

} // namespace

void FullHand::Hold(Object& who, Object& thing) {
    auto* hand = who.Get<FullHand>();
    if (!hand) hand = &who.Add<FullHand>();
    // Holding the same thing again must not destroy it.
    if (hand->thing_ != &thing) hand->PutAway();
    hand->thing_ = thing;
    hand->isTaken_ = false;
    hand->Frame();
}

bool FullHand::HasTools(const Object& who) { return !ToolsOf(who).empty(); }

bool FullHand::IsFull(const Object& who) {
    const auto* hand = who.Get<FullHand>();
    return hand && hand->thing_ && hand->thing_->IsOwnActive();
}

bool FullHand::IsHeld() const {
    return thing_ && thing_->Parent() == object->Get<CharacterStatus>()->HandRtrm.Get();
}

void FullHand::PutAway() {
    // What has moved to another parent is forgotten but not destroyed.
    if (IsHeld()) thing_->Destroy();
    thing_ = nullptr;
}

bool FullHand::HasNewTool() const {
    const std::vector<Object*> tools = ToolsOf(*object);
    // Whatever comes before the held thing in this order was added after it. The thing must be in
    // the hand, which Frame checks first.
    for (const auto& each : std::views::reverse(thing_->Parent()->Children())) { // newest first
        if (thing_ == each.get()) break;
        if (std::ranges::find(tools, each.get()) != tools.end()) return true;
    }
    return false;
}

void FullHand::Frame() {
    if (!IsHeld()) thing_ = nullptr;
    if (thing_ && HasNewTool()) PutAway();
    const bool isFull = bool(thing_), isBusy = AreHandsBusy(*object);
    // Until the hands have once been free the thing stays visible, even though they are busy.
    // After that it hides whenever they are busy, at rest or armed.
    isTaken_ |= !isBusy;
    if (isFull) thing_->SetActive(!isTaken_ || !(isBusy || IsAtRest(*object) || IsArmed(*object)));
    for (Object* tool : ToolsOf(*object)) tool->SetActive(!isFull);
    SetEnabled(isFull);
}
