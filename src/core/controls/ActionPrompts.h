// What the action button does at the spot where the player stands.
#pragma once

#include "engine/objects/Object.h"

class ActionPrompts : public ComponentOf<ActionPrompts> {
public:
    void Advance() {}
};
