// Armour that lies about: the player puts it on by walking into it.
#pragma once

#include "engine/objects/Object.h"

class ShieldUpTrigger : public ComponentOf<ShieldUpTrigger> {
public:
    int amount = 100; // of shield
    int SetMax = 101; // the most from now on, unless it is more already

    void TriggerEnter(Collider& other) override;
};
