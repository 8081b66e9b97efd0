/*
 * Harms whoever has a CharacterHealth above zero, whether a particle hits them or they enter the
 * trigger, since both ways end in OnParticleCollision().
 */
#include "actions/combat/ParticleDamage.h"

#include "actions/CharacterHealth.h"
#include "engine/physics/Collider.h"

void ParticleDamage::OnParticleCollision(Object& other) {
    auto* health = other.Get<CharacterHealth>();
    if (health && health->m_CurrentHealth > 0)
        health->Damage(
            {.amount = DamageNum, .position = object->Position(), .force = Vec3{1} / Hit::kPerson});
}

void ParticleDamage::TriggerEnter(Collider& other) { OnParticleCollision(*other.object); }
