// The customers' side of a shop. Whoever serves there welcomes the player once a visit.
#pragma once

#include "engine/objects/Object.h"

class ShopEnterTrigger : public ComponentOf<ShopEnterTrigger> {
public:
    static constexpr float kEarshot = 18; // metres: across the largest restaurant

    bool Enter = false; // the player is there

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
