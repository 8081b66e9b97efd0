// Food or drink on the table of a seat: whoever sits there can have it.
//   dish.Add<EatTrigger>().type = ActionType::EatSpoon;
#pragma once

#include "actions/ActionType.h"
#include "engine/objects/Object.h"
#include "props/PropType.h"

class EatTrigger : public ComponentOf<EatTrigger> {
public:
    ActionType type = ActionType::Eat;
    PropType food = PropType::None; // what one takes in hand of it
    bool Ate = false;               // or is being eaten
    bool IsPaid = false;

    int Recovery() const; // of health
    void TakeUp();        // its cutlery, or the cup without its saucer, is in hand from now on
};
