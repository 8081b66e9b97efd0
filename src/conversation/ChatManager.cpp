#include "conversation/ChatManager.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr const char* kPraise[] = {"うん、おいしい！", "おいしゅうございます", "あー、幸せ！",
                                   "生きててよかった！"};
constexpr float kNeutral = 1 / 3.f; // of what is said to a strange visitor

Random& Chance() { return Game::Instance().random; }

std::string Praise(const char* munching) {
    const size_t drawn = size_t(Chance().Range(0, int(std::size(kPraise)) + 1));
    return Localize::FindChat(drawn < std::size(kPraise) ? kPraise[drawn] : munching);
}

} // namespace

std::string ChatManager::GetAisatuCat(int Sex) {
    if (Chance().Chance(kNeutral)) return "何この猫？";
    if (Sex == 0) return "エサはやらんぞ。俺は犬派だ。";
    return System().clock->GameTime() > At(12) ? "猫ちゃん、元気？" : "猫ちゃん、おはよう。";
}

std::string ChatManager::GetAisatuChild(int Sex) {
    if (Chance().Chance(kNeutral)) return "君、迷子かな？";
    return Sex == 0 ? "ここは子供が来るところじゃねえぞ。" : "何で子供が学校にいるの？";
}

std::string ChatManager::GetEatGood() { return Praise("吧唧吧唧... 美味!"); }
std::string ChatManager::GetDrinkGood() { return Praise("唔嘛唔嘛...美味!"); }
