/*
 * Tells the player's GenericAction which action the ground offers, and takes that back when they
 * leave.
 */
#include "actions/ActionTrigger.h"

#include "actions/GenericAction.h"
#include "vehicles/flight/Fly.h"

void ActionTrigger::Entered(Object& player) {
    if (auto* fly = player.Get<Fly>(); fly && fly->m_Active) fly->StopAbility();
    if (auto* action = player.Get<GenericAction>()) action->ofZone = atype;
}

void ActionTrigger::Left(Object& player) {
    auto* action = player.Get<GenericAction>();
    // Another type set by a zone entered meanwhile stays.
    if (action && action->ofZone == atype) action->ofZone = ActionType::None;
}
