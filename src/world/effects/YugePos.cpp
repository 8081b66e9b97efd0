/*
 * Asks for steam once, at the start and only with AutoMake; without a ParticleManager none is
 * made.
 */
#include "world/effects/YugePos.h"

#include "world/effects/ParticleManager.h"

void YugePos::Started() {
    using Ptype = ParticleManager::Ptype;
    if (auto* effects = ParticleManager::Instance(); effects && AutoMake)
        effects->MakeParticle(*object, YugeFuro ? Ptype::YugeFuro : Ptype::Yuge, false, true);
}
