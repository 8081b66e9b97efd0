// What rockets, grenades and bombs end in. Whoever sets one off feels it least, and giants feel it
// more than others; houses fall apart.
#pragma once

#include "kit/characters/items/Explosion.h"

class ToyBlast : public ComponentOf<ToyBlast, Explosion> {
public:
    bool EnemyDamage2bai = false;

protected:
    float ShareOf(const Object* originator, const Health& hit, float share) const override;
};
