#include "actions/ActionTrigger.h"

#include "actions/GenericAction.h"

void ActionTrigger::Entered(Object& player) {
    if (auto* action = player.Get<GenericAction>()) action->ofZone = atype;
}

void ActionTrigger::Left(Object& player) {
    auto* action = player.Get<GenericAction>();
    if (action && action->ofZone == atype) action->ofZone = ActionType::None;
}
