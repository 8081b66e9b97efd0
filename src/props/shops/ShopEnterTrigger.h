// The customers' side of a shop. Whoever serves there welcomes the player once a visit.
#pragma once

#include "core/places/PlayerTrigger.h"

class ShopEnterTrigger : public ComponentOf<ShopEnterTrigger, PlayerTrigger> {
public:
    static constexpr float kEarshot = 18; // metres: across the largest restaurant

    bool Enter = false; // the player is there

    void Entered(Object&) override { Enter = true; }
    void Left(Object&) override { Enter = false; }
};
