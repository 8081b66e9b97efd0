/*
 * Tells a slip of the player's fists from a real fight. CountBlow keeps the tally on the player,
 * while StrikeBack and RunFromBlow mark whoever reacts with IsOverBlow. The blow has to be counted
 * first, since with a tally of zero no reaction passes for one over a slip. PayBack and Settle
 * note on the player that it is paid, so that one payment holds for everybody with the mark.
 */
#include "npc/fights/Slips.h"

#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Flight.h"
#include "persistence/texts/Localize.h"

#include <utility>

namespace {

constexpr int kSlips = 2;          // blows
constexpr float kRemembered = 200; // seconds, after the last one: as long as people run
constexpr float kMeant = 30;       // seconds: the next one is meant, too
constexpr float kOneBlow = 0.3f;   // seconds, in which it may hit several people

double SinceLastBlow(const CharacterAI& player) {
    return Game::Instance().time.Now - player.LastBlow;
}

bool HasSlipped(const Object& attacker) {
    const auto* player = attacker.Get<CharacterAI>();
    return player && player->IsPlayed() && player->Blows > 0 && player->Blows <= kSlips;
}

// A quarrel that began for another reason stays one, and so does one about what came afterwards.
bool MindsSlip(const CharacterAI& ai, const Object& attacker) {
    if (!IsPeaceful(*ai.object) || !HasSlipped(attacker)) return false;
    // In a fight or flight it keeps the mark it has, so that a fresh slip can't excuse an older
    // quarrel.
    if (ai.isAttacker() || ai.isMoveMode == MoveMode::Runaway) return ai.IsOverBlow;
    const auto& player = *attacker.Get<CharacterAI>();
    return !player.IsPaidBack && SinceLastBlow(player) < kRemembered;
}

} // namespace

bool IsPeaceful(const Object& who) { return who.tag != "Enemy" && !who.Get<Comrades>(); }
bool MeansBlows(const CharacterAI& player) { return SinceLastBlow(player) < kMeant; }

void StrikeBack(CharacterAI& ai, Object& attacker) {
    // Asked before AttackStart, because MindsSlip goes by whether a fight is on already.
    const bool isOverBlow = MindsSlip(ai, attacker);
    AttackStart(ai, attacker);
    ai.IsOverBlow = isOverBlow;
}

// Whoever is on the run already blames nobody else for what happens behind them.
void RunFromBlow(CharacterAI& ai, Object& attacker, bool hasOnlySeenIt) {
    const bool isOverBlow = MindsSlip(ai, attacker);
    const bool runsAlready = ai.isMoveMode == MoveMode::Runaway && ai.GetAttacker();
    if (!hasOnlySeenIt || !runsAlready) ai.AttackerAdd(&attacker);
    hasOnlySeenIt ? TakeFright(ai) : RunawayStart(ai);
    ai.IsOverBlow = isOverBlow;
}

void CountBlow(const CharacterAI& struck, const Object& attacker) {
    auto* player = attacker.Get<CharacterAI>();
    const bool isGrave = IsOfficer(*struck.object) || !struck.IsAlive();
    if (!player || !player->IsPlayed() || !IsPeaceful(*struck.object)) return;
    const double since = SinceLastBlow(*player);
    // A swing that hits three people at once counts once, unless one of them makes it grave.
    if (since < kOneBlow && !isGrave) return;
    // Blows at 0, 100 and 250 seconds make 1, 2 and 3, and the third is no slip; 200 seconds after
    // the last one it begins at 1 again. A grave one makes it 3 at once.
    player->Blows = isGrave ? kSlips + 1 : since < kRemembered ? player->Blows + 1 : 1;
    player->LastBlow = Game::Instance().time.Now;
    player->IsPaidBack = false;
}

bool PayBack(CharacterAI& player, const Object& striker) {
    const auto* mind = striker.Get<CharacterAI>();
    if (!mind || !IsOverSlip(*mind, *player.object)) return false;
    // Words come with the first payment only; a later blow in the same quarrel still returns true.
    if (!std::exchange(player.IsPaidBack, true) && mind->m_chatEvent && !IsOfficer(striker))
        mind->m_chatEvent->Chat(Localize::FindChat("これでおあいこ！"));
    return true;
}

void Settle(const CharacterAI& ai, Object& foe) {
    if (IsOverSlip(ai, foe)) foe.Get<CharacterAI>()->IsPaidBack = true;
}

bool IsOverSlip(const CharacterAI& ai, const Object& foe) {
    // The mark alone won't do: a third blow makes HasSlipped false, and the fight turns serious
    // while it runs.
    return ai.IsOverBlow && HasSlipped(foe);
}

bool IsEven(const CharacterAI& ai, const Object& foe) {
    return IsOverSlip(ai, foe) && foe.Get<CharacterAI>()->IsPaidBack;
}
