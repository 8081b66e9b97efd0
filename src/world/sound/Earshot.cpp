/*
 * Plays the effect if the player is near enough; GetDistancePlayer gives a square, so it is
 * compared with one.
 */
#include "world/sound/Earshot.h"

#include "core/SystemManager.h"
#include "world/sound/SoundManager.h"

void PlayWithinEarshot(std::string_view effect, const Object& cause) {
    constexpr float earshot = 10;
    if (!effect.empty() && System().GetDistancePlayer(cause.Position()) < earshot * earshot)
        SoundManager::PlaySe(effect);
}
