// Bowls over whoever it bumps into, without doing harm.
#pragma once

#include "engine/objects/Object.h"

class ImpulseCollider : public ComponentOf<ImpulseCollider> {
public:
    float RagdollTime = 5; // seconds
    std::string SoundName = "hit1";

    void CollisionEnter(const Collision& collision) override;
};
