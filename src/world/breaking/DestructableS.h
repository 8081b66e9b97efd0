// The same for what is not a shot: a bomb that lies about, a car that rams.
#pragma once

#include "kit/characters/items/Destructable.h"

class DestructableS : public ComponentOf<DestructableS, Destructable> {
public:
    using Destructable::AddCollisionEffects;
};
