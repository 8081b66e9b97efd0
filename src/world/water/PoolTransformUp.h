// Lifts the townspeople out of the pool that its trigger fills.
#pragma once

#include "engine/objects/Object.h"

class PoolTransformUp : public ComponentOf<PoolTransformUp> {
public:
    float py = 1.919f; // the height of the deck

    void TriggerEnter(Collider& other) override;
};
