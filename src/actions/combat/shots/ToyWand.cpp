/*
 * Lets a stick heal those on its wielder's side and limits its sounds. Two characters are friends
 * if both are enemies or neither is; the dead are not healed.
 */
#include "actions/combat/shots/ToyWand.h"

#include "engine/audio/AudioSource.h"
#include "kit/characters/Health.h"

bool ToyWand::IsFriend(const Object& who) const {
    return (who.tag == "Enemy") == (Wielder()->tag == "Enemy");
}

void ToyWand::Affect(Health& health, Vec3 point) {
    if (!Heal || !IsFriend(*health.object)) return MagicItem::Affect(health, point);
    if (health.IsAlive()) health.Heal(m_DamageAmount);
}

void ToyWand::PlaySound() {
    // EndUse() sets CastCount back to 0, so a stick that sounds once does so again in its next
    // use.
    if (CastSoundOnce && CastCount >= 1) return;
    ++CastCount;
    auto* hum = object->Get<AudioSource>();
    if (!hum) return MagicItem::PlaySound();
    if (!hum->IsPlaying()) hum->Play();
}

void ToyWand::EndUse() {
    MagicItem::EndUse();
    CastCount = 0;
    if (auto* hum = object->Get<AudioSource>(); hum && !CastSoundDontStop) hum->Stop();
}
