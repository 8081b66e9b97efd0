/*
 * Turns whoever it touches into a ragdoll for RagdollTime seconds, with a sound and stars at the
 * point of contact. Whoever is limp already is left alone. The ragdoll is switched on before its
 * bodies are pushed.
 */
#include "actions/ImpulseCollider.h"

#include "characters/RagdollGenerater.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "kit/characters/items/Impact.h"
#include "world/sound/SoundManager.h"

void ImpulseCollider::CollisionEnter(const Collision& collision) {
    auto* ragdoll = collision.other.object->Get<RagdollGenerater>();
    if (!ragdoll || ragdoll->isRagDoll || ragdoll->object->IsBelow(*object)) return; // or rides it
    SoundManager::PlaySe(SoundName);
    ShowEffect("Effect/Stars", collision.point, collision.normal);
    ragdoll->RagdollON(RagdollTime);
    ragdoll->AddExplosionForceRigidbodies(500, object->Position(), 100, 100);
}
