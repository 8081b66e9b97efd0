/*
 * Returns the effect to ObjectPool when its particles have died, or when it is still inactive
 * shortly after being disabled.
 */
#include "world/effects/ParticleKiller.h"

#include "engine/render/ParticleSystem.h"
#include "kit/services/ObjectPool.h"

void ParticleKiller::Started() {
    if (auto* own = object->Get<ParticleSystem>()) ps = own;
}

void ParticleKiller::End() {
    if (!object->IsActive()) ObjectPool::Return(*object);
}

void ParticleKiller::Frame() {
    if (ps && !ps->IsAlive()) ObjectPool::Return(*object);
}
