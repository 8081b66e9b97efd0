// The way into a shop. Whoever serves there welcomes each customer once, until they come again.
#pragma once

#include "engine/objects/Object.h"

class ShopEnterTrigger : public ComponentOf<ShopEnterTrigger> {
public:
    bool Enter = false; // the player has come in, and nobody has noticed yet

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
