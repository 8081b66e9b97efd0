/*
 * Plays one rocket from the given place: sparks and whistle at once, then after 1.3 seconds the
 * bang and a light that Frame dims. The same object can be launched again.
 */
#include "world/effects/Firework.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"

namespace {

// kFlash is a light strength; only kFading is a time.
constexpr float kFlash = 260, kFading = 0.5f; // seconds

} // namespace

void Firework::Launch(Vec3 from) {
    object->SetPosition(from);
    object->Get<ParticleSystem>()->Play();
    object->Get<AudioSource>()->PlayOnce("FireworkUp", 0.6f);
    After(kClimb, &Firework::Burst);
}

bool Firework::IsBurntOut() const { return !object->Get<ParticleSystem>()->IsAlive(); }

void Firework::Burst() {
    object->Get<AudioSource>()->PlayOnce("FireworkBurst");
    object->GetBelow<Light>()->Strength = kFlash;
}

void Firework::Frame() {
    object->GetBelow<Light>()->Strength *= 1 - Covered(Game::Instance().time.Delta, kFading);
}
