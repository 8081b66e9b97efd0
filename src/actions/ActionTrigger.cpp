#include "actions/ActionTrigger.h"

#include "actions/GenericAction.h"
#include "actions/PlayersAbility.h"

void ActionTrigger::TriggerEnter(Collider& other) {
    if (auto* action = PlayersAbility<GenericAction>(other)) action->ofZone = atype;
}

void ActionTrigger::TriggerExit(Collider& other) {
    auto* action = PlayersAbility<GenericAction>(other);
    if (action && action->ofZone == atype) action->ofZone = ActionType::None;
}
