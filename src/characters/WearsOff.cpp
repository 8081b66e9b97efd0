/*
 * Gives people their usual size back once a change has run its course. Begin attaches the
 * component or, if there is one, moves its end to the next dawn. EndIfOver is reached by regular
 * looks and by jumps of the clock, and removes the component when its work is done.
 */
#include "characters/WearsOff.h"

#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "npc/CharacterAI.h"
#include "npc/following/Duties.h"
#include "npc/following/Following.h"
#include "npc/homes/Bedrooms.h"

namespace {

// Whoever goes along with somebody is once that one is in bed.
bool IsWantedAsGiant(const CharacterStatus& who) {
    const auto* mind = who.object->Get<CharacterAI>();
    if (!who.isBig || !mind || mind->IsPlayed()) return false;
    return IsFollowing(*mind) ? LeaderSleepsTonight(*who.object) : HasToBeElsewhere(*mind);
}

bool HasUsualBody(const CharacterStatus& who) {
    return !who.beChild && !who.isSmall && !who.isBig && !who.SmallFlag && !who.BigFlag;
}

} // namespace

const std::vector<NamedCall> WearsOff::kCalls = {{"ClockJumped", &WearsOff::ClockJumped}};

void WearsOff::Begin(Object& who) {
    auto* wearsOff = who.Get<WearsOff>();
    if (!wearsOff) wearsOff = &who.Add<WearsOff>();
    wearsOff->until_ = System().clock->NextDawn();
}

void WearsOff::EndIfOver(bool isJump) {
    auto& who = *object->Get<CharacterStatus>();
    // Nothing is lost by waiting: the component stays, and the next look tries again.
    if (IsOnSomebody(*object)) return;
    if (HasUsualBody(who)) return Destroy(); // what the player chooses next is no part of it
    // Before dawn only a giant who is wanted elsewhere is changed back.
    if (System().clock->Now() < until_ && !IsWantedAsGiant(who)) return;
    who.ChangeBodySize(false);
    who.RegainSize(isJump);
    Destroy();
}
