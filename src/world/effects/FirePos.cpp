/*
 * Starts its own fire only with AutoMake set, and leaves that to a DanroActionTrigger above it
 * where there is one.
 */
#include "world/effects/FirePos.h"

#include "engine/render/ParticleSystem.h"
#include "world/switches/DanroActionTrigger.h"

void FirePos::Started() {
    if (!AutoMake) return;
    if (auto* fireplace = object->GetAbove<DanroActionTrigger>()) return fireplace->Make();
    if (Smoke) ptype = ParticleManager::Ptype::YugeFuro;
    Make();
}

Object* FirePos::Make() {
    auto* effects = ParticleManager::Instance();
    Object* effect = effects ? effects->MakeParticle(*object, ptype, false, false) : nullptr;
    if (!effect) return nullptr;
    ParticleSystem& particles = *effect->Get<ParticleSystem>();
    if (ScaleHierarchy)
        particles.Scale = ParticleSystem::Scaling::Hierarchy;
    else
        particles.StartSize = object->LocalScale().y;
    particles.Play();
    return effect;
}
