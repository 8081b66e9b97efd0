#include "actions/combat/Sparks.h"

#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

void ShowBlow(Vec3 at, std::string_view sound) {
    SoundManager::PlaySe(sound);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(at, {}, ParticleManager::Ptype::AttackSpark);
}
