#include "npc/fights/Slips.h"

#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"

#include <utility>

namespace {

constexpr int kSlips = 2;          // blows
constexpr float kRemembered = 120; // seconds, after the last one
constexpr float kOneBlow = 0.3f;   // seconds, in which it may hit several people

bool IsPeaceful(const Object& who) {
    return who.tag != "Enemy" && !IsOfficer(who) && !who.Get<Comrades>();
}

double SinceLastBlow(const CharacterAI& player) {
    return Game::Instance().time.Now - player.LastBlow;
}

bool HasSlipped(const CharacterAI& player) {
    return player.Blows > 0 && player.Blows <= kSlips && SinceLastBlow(player) < kRemembered;
}

} // namespace

// A fight that began for another reason stays one.
void StrikeBack(CharacterAI& ai, Object& attacker) {
    const bool isOverBlow = IsPeaceful(*ai.object) && (!ai.isAttacker() || ai.IsOverBlow);
    AttackStart(ai, attacker);
    ai.IsOverBlow = isOverBlow;
}

void CountBlow(const CharacterAI& struck, const Object& attacker) {
    auto* player = attacker.Get<CharacterAI>();
    const bool isOfficer = IsOfficer(*struck.object), isGrave = isOfficer || !struck.IsAlive();
    if (!player || !player->IsPlayed() || !(isOfficer || IsPeaceful(*struck.object))) return;
    const double since = SinceLastBlow(*player);
    if (since < kOneBlow && !isGrave) return;
    player->Blows = isGrave ? kSlips + 1 : since < kRemembered ? player->Blows + 1 : 1;
    player->LastBlow = Game::Instance().time.Now;
    player->IsPaidBack = player->IsReported = false;
}

bool PayBack(CharacterAI& player, const Object& striker) {
    const auto* mind = striker.Get<CharacterAI>();
    if (!player.IsPlayed() || !mind || !mind->IsOverBlow || !HasSlipped(player)) return false;
    if (!std::exchange(player.IsPaidBack, true) && mind->m_chatEvent && !IsOfficer(striker))
        mind->m_chatEvent->Chat(Localize::FindChat("これでおあいこ！"));
    return true;
}

void BeLenient(CharacterAI& officer, const Object& attacker) {
    auto* player = attacker.Get<CharacterAI>();
    if (!player || !player->IsPlayed() || !HasSlipped(*player)) return;
    officer.IsOverBlow = true;
    if (std::exchange(player->IsReported, true)) return; // the first of them pays it back for all
    player->LastBlow = Game::Instance().time.Now;        // it is a long way
    player->IsPaidBack = false;
}

bool IsEven(const CharacterAI& ai, const Object& foe) {
    const auto* player = foe.Get<CharacterAI>();
    return ai.IsOverBlow && player && player->IsPlayed() && player->IsPaidBack &&
           HasSlipped(*player);
}
