/*
 * Picks a remark about an unusual visitor by chance, by the speaker's sex and, for the cat, by the
 * hour.
 */
#include "conversation/ChatManager.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"

namespace {

constexpr float kNeutral = 1 / 3.f; // of what is said to a strange visitor

Random& Chance() { return Game::Instance().random; }

} // namespace

std::string ChatManager::GetAisatuCat(int Sex) {
    if (Chance().Chance(kNeutral)) return "何この猫？";
    // Two times in three, sex 0 ends here, whatever the hour.
    if (Sex == 0) return "エサはやらんぞ。俺は犬派だ。";
    return System().clock->GameTime() > At(12) ? "猫ちゃん、元気？" : "猫ちゃん、おはよう。";
}

std::string ChatManager::GetAisatuChild(int Sex) {
    if (Chance().Chance(kNeutral)) return "君、迷子かな？";
    return Sex == 0 ? "ここは子供が来るところじゃねえぞ。" : "何で子供が学校にいるの？";
}
