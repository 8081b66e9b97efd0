// Ground on which the player can do something, such as lift dumbbells.
#pragma once

#include "actions/ActionType.h"
#include "engine/objects/Object.h"

class ActionTrigger : public ComponentOf<ActionTrigger> {
public:
    ActionType atype = ActionType::None;

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
