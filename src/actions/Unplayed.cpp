#include "actions/Unplayed.h"

#include "actions/Carry.h"
#include "actions/EmptyHands.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "npc/CharacterAI.h"
#include "npc/SkippedWay.h"
#include "npc/following/Duties.h"
#include "npc/following/Following.h"
#include "npc/homes/Bedrooms.h"

#include <algorithm>

namespace {

constexpr double kInTime = 60; // seconds of the clock, before the bell

// Also those who wait for her somewhere.
std::vector<Ref<Object>> FollowersOf(const Object& leader) {
    std::vector<Ref<Object>> followers = *leader.Get<CharacterStatus>()->DefenderChara;
    std::erase(followers, nullptr);
    return followers;
}

// Whoever sits or lies is left there for a while.
double NextCall(const Object& who) {
    const TownClock& clock = *System().clock;
    const auto* mind = who.Get<CharacterAI>();
    const bool isCalled = mind && HasToBeElsewhere(*mind) && HasFreeHands(who);
    if (!mind) return clock.NextDawn();
    return clock.Now() + (isCalled ? 0 : NextDuty(*mind) - clock.GameTime() - kInTime);
}

// Two who follow each other would stand rooted. While one of them is played, the other comes along.
bool FollowsItsFollower(const CharacterAI& who) {
    const CharacterAI* leader = &who;
    for (size_t i = 0; i < System().ChangeCharacter.size(); ++i) {
        leader = IsFollowing(*leader) && leader->DefendCharacter
                     ? leader->DefendCharacter->Get<CharacterAI>()
                     : nullptr;
        if (!leader || leader->IsPlayed()) return false;
        if (leader == &who) return true;
    }
    return false;
}

} // namespace

void Unplayed::Begin(Object& left) {
    TellPlayerLeaves(left);
    LetGoOfHands(left);
    if (left.Get<CharacterStatus>() && left.Get<CharacterAI>()) left.Add<Unplayed>();
}

void Unplayed::End(Object& played) {
    if (auto* unplayed = played.Get<Unplayed>()) unplayed->Destroy();
}

void Unplayed::Started() {
    constexpr float kLooks = 1; // second
    auto& mind = *object->Get<CharacterAI>();
    if (FollowsItsFollower(mind)) DefendEnd(mind);
    until_ = NextCall(*object);
    // No classroom has room for a giant.
    sizeUntil_ = HasLessonLeft(mind) ? until_ : System().clock->NextDawn();
    for (const Ref<Object>& each : FollowersOf(*object)) until_ = std::min(until_, NextCall(*each));
    if (const Ref<Object> carried = CarriedBy(*object))
        until_ = std::min(until_, NextCall(*carried));
    Every(kLooks, kLooks, &Unplayed::LookAtClock);
}

bool Unplayed::IsOver() const { return System().clock->Now() >= until_; }

void Unplayed::LookAtClock() {
    if (IsOver()) EndDoings(false);
}

void Unplayed::ClockJumps() {
    for (const Ref<Object>& each : System().ChangeCharacter) {
        auto* unplayed = each ? each->Get<Unplayed>() : nullptr;
        if (!unplayed || !unplayed->IsOver()) continue;
        const Ref<Object> carried = CarriedBy(*each);
        // Whoever hangs on somebody out of sight is not there, and would miss the jump.
        const bool wasHidden = carried && !carried->IsActive();
        unplayed->EndDoings(true);
        if (wasHidden && !CarriedBy(*each)) carried->Call("ClockJumped");
    }
}

// Whoever poses for a picture does so until the night, and whoever sleeps until the morning.
void Unplayed::EndDoings(bool isJump) {
    if (object->Get<CharacterStatus>()->PoseMode) return;
    const Ref<Object> carried = CarriedBy(*object);
    PutDownFriend(*object);
    std::vector<Ref<Object>> company = FollowersOf(*object);
    std::erase_if(company, [](const Ref<Object>& each) {
        return each->Get<CharacterStatus>()->PoseMode || SleepsTonight(*each);
    });
    for (const Ref<Object>& each : company) DefendEnd(*each->Get<CharacterAI>());
    if (carried) company.push_back(carried);
    for (const Ref<Object>& each : company)
        if (auto* mind = each->Get<CharacterAI>(); mind && isJump) ArriveMeanwhile(*mind);
    const bool endsSize = System().clock->Now() >= sizeUntil_;
    if (endsSize) object->Get<CharacterStatus>()->RegainSize(isJump);
    if (!FollowersOf(*object).empty()) return;
    if (endsSize) return Destroy();
    until_ = sizeUntil_;
}
