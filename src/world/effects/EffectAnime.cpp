/*
 * Hangs itself on an object, one unit below its origin, and climbs by spd until it passes MaxY,
 * where it destroys itself.
 */
#include "world/effects/EffectAnime.h"

#include "engine/Game.h"
#include "world/sound/SoundManager.h"

void EffectAnime::StartAnime(Object& trm) {
    object->SetParent(&trm, Keep::Local);
    object->SetLocalPosition({0, -1, 0});
    SoundManager::PlaySe("Holy (2)");
}

void EffectAnime::Step() {
    const Vec3 at = object->LocalPosition() + Vec3{0, spd * Game::Instance().time.StepSeconds, 0};
    object->SetLocalPosition(at);
    if (at.y <= float(MaxY)) return;
    SetEnabled(false);
    object->Destroy();
}
