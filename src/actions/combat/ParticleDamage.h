// Hot or prickly particles hurt whom they touch. They have no bodies: a trigger around their way
// stands for them.
#pragma once

#include "engine/objects/Object.h"

class ParticleDamage : public ComponentOf<ParticleDamage> {
public:
    float DamageNum = 10;

    void OnParticleCollision(Object& other);
    void TriggerEnter(Collider& other) override;
};
