// What the item in somebody's hands wants the body to do. The animator monitor asks it.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Object.h"

class ItemStates : public ComponentOf<ItemStates> {
public:
    virtual std::string_view StateFor(AnimationLayer) { return {}; } // empty: no wish
};
