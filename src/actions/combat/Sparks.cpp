/*
 * Plays the sound before it asks for the effects, so a blow is heard even where there is no
 * ParticleManager.
 */
#include "actions/combat/Sparks.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "world/effects/ParticleManager.h"

void ShowBlow(Vec3 at, std::string_view sound) {
    Game::Instance().audio.PlayAt(sound, at);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(at, {}, ParticleManager::Ptype::AttackSpark);
}
