// Ground on which the player can do something, such as lift dumbbells. Who flies in lands.
#pragma once

#include "actions/ActionType.h"
#include "core/places/PlayerTrigger.h"

class ActionTrigger : public ComponentOf<ActionTrigger, PlayerTrigger> {
public:
    ActionType atype = ActionType::None;

    void Entered(Object& player) override;
    void Left(Object& player) override;
};
