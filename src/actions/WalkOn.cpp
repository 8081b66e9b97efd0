/*
 * Ends what keeps the player in place so that walking can begin, unless input is blocked or an
 * encounter is on.
 */
#include "actions/WalkOn.h"

#include "actions/GenericAction.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "conversation/contact/Encounter.h"
#include "kit/characters/ControllerHandler.h"

namespace {

bool MayLeave(const Object& player) {
    const auto* hands = player.Get<ControllerHandler>();
    const auto* encounter = player.Get<Encounter>();
    return hands && hands->AllowsInput() && !(encounter && encounter->IsOn());
}

void EndPose(GenericAnime& anime) {
    // An anime without a base state goes on and merely gets CanMove; one with a base state is
    // stopped altogether. Where CanMove or Suberi is already set, nothing changes.
    if (!anime.m_Active || anime.CanMove || anime.Suberi) return;
    anime.CanMove = anime.GetBaseState().empty();
    if (!anime.CanMove) anime.StopGenericAnime();
}

} // namespace

void WalkOn(Object& player) {
    if (!MayLeave(player)) return;
    if (auto* anime = player.Get<GenericAnime>()) EndPose(*anime);
    if (auto* body = player.Get<RigidbodyCharacterController>()) body->TryStopAllGeneric();
    auto* action = player.Get<GenericAction>();
    if (action && !IsAtRest(player)) action->StopAbility();
}
