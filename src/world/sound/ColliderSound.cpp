/*
 * Plays a sound for a hard knock near the player. The first such knock also starts the wait after
 * which the object is switched off; skipped hours end that wait at once.
 */
#include "world/sound/ColliderSound.h"

#include "core/SystemManager.h"
#include "engine/physics/Collision.h"
#include "world/sound/SoundManager.h"

namespace {

// Both are squares: a knock counts above about 4.5 m/s and within about 22 m.
constexpr float kHardSquared = 20, kNearSquared = 500; // speed, and distance from the player
constexpr float kLiesAbout = 180;                      // seconds

} // namespace

const std::vector<NamedCall> ColliderSound::kCalls = {{"HoursPass", &ColliderSound::HoursPass}};

void ColliderSound::HoursPass() {
    if (IsWaiting(&ColliderSound::DestroyObj)) DestroyObj();
}

void ColliderSound::CollisionEnter(const Collision& collision) {
    if (Dot(collision.relativeVelocity, collision.relativeVelocity) <= kHardSquared) return;
    if (System().GetDistancePlayer(object->Position()) >= kNearSquared) return;
    SoundManager::PlaySe(soundfile);
    // Further knocks do not put the clearing off.
    if (!IsWaiting(&ColliderSound::DestroyObj)) After(kLiesAbout, &ColliderSound::DestroyObj);
}
