// What rockets, grenades and bombs end in. Whoever sets one off feels it least, and giants feel it
// more than others; houses fall apart.
#pragma once

#include "kit/characters/Events.h"
#include "kit/characters/items/Explosion.h"

// Everything that a blast reaches is told.
inline constexpr events::DamageEvent kOnBlast{"OnBlast"};

class ToyBlast : public ComponentOf<ToyBlast, Explosion> {
public:
    ToyBlast() { m_DamageEvent = kOnBlast.name; }

protected:
    float ShareOf(const Object* originator, const Health& hit, float share) const override;
};
