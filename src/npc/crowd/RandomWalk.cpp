/*
 * Keeps a character busy with a check that sets its own next timer. Each round either leaves it
 * alone, lets it play a state or stroll, or sends it home if it has been away too long. The time
 * in left_ decides that: it is renewed while all is well and set back for whoever sleeps.
 * HoursPass does the same job when time is skipped.
 */
#include "npc/crowd/RandomWalk.h"

#include "actions/GenericAnime.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/places/OutOfSight.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/homes/Bedrooms.h"

namespace {

constexpr int kRange = 5;           // metres from home
// A stroll goes at most 5 metres along each axis, about 7.1 in all, so it stays well within these
// 15.
constexpr float kAway = 3 * kRange; // the same: further than it strolls
constexpr float kStorey = 2;        // metres above or below it
constexpr double kStays = 240;      // seconds, an hour of the town's: where the player has left it

// Whoever has a timetable is where that leads.
bool IsLedElsewhere(const CharacterAI& ai) {
    return ai.IsPlayed() || IsInterrupted(ai) || ai.DefendHuman || WaitsForPlayer(ai) ||
           ai.m_CharacterAI_Time;
}

} // namespace

const std::vector<NamedCall> RandomWalk::kCalls = {{"HoursPass", &RandomWalk::HoursPass}};

void RandomWalk::Created() {
    Random& random = Game::Instance().random;
    After(ImmediatelyStart ? random.Range(0.1f, 0.2f) : random.Range(minCnt, minCnt + 4),
          &RandomWalk::RandomCheckInvoke);
}

void RandomWalk::Destroyed() {
    // The goal is an object of its own in the world, and there is none before the first stroll.
    if (GoalTrm) GoalTrm->Destroy();
}

void RandomWalk::RandomCheckInvoke() {
    // No new timer is set here, so the rounds end.
    if (!IsEnabled()) return;
    const double now = Game::Instance().time.Now;
    const bool isLed = IsLed(*object->Get<CharacterAI>()), sleeps = SleepsTonight(*object);
    if (sleeps) GetUpInTheMorning();
    // Has to come after the line above: whoever sleeps at home, or is led, gets the present time
    // back and is not sent home in the morning.
    if (isLed || !WalkF || IsHome()) left_ = now;
    if (!isLed && !sleeps) now - left_ > kStays ? ReturnHome() : DoSomething();
    After(Game::Instance().random.Range(minCnt + 2, minCnt + 9), &RandomWalk::RandomCheckInvoke);
}

void RandomWalk::DoSomething() {
    if (!HasFreeHands(*object)) return; // sits where the player has left it
    GenericAnime& anime = *object->Get<GenericAnime>();
    // With two states the choice is 0, 1 or 2: 0 is the stroll or the ability, the others are the
    // states at index 0 and 1.
    const int choice = Game::Instance().random.Range(0, int(RandomAnimeBase.size()) + 1);
    if (choice > 0)
        anime.SetAnimeStart(RandomAnimeBase[size_t(choice) - 1], "", "", false, false, true, false);
    else if (WalkF)
        Stroll();
    else
        anime.StartAbility();
}

bool RandomWalk::IsHome() const {
    const Object* home = object->Get<CharacterStatus>()->DefaultPoint.Get();
    // Without a home nobody is ever away. ReturnHome and BeHome rely on this, as they use
    // DefaultPoint unchecked.
    if (!home) return true;
    const Vec3 way = home->Position() - object->Position();
    // Three metres above home is away, though well within 15, and so is whoever sits beside it.
    return Length(way) < kAway && std::abs(way.y) < kStorey && HasFreeHands(*object);
}

void RandomWalk::BeHome() {
    CharacterAI& ai = *object->Get<CharacterAI>();
    LeaveWork(ai);
    ai.MoveWithNavMesh(object->Get<CharacterStatus>()->DefaultPoint->Position());
}

// On foot, unless nobody sees it: from a roof no way leads down.
void RandomWalk::ReturnHome() {
    const Vec3 home = object->Get<CharacterStatus>()->DefaultPoint->Position();
    // Both ends must be out of sight. Otherwise it strolls to a goal around home, and as left_
    // stays old, the next rounds try again until it is there.
    IsOutOfSight(object->Position()) && IsOutOfSight(home) ? BeHome() : Stroll();
}

// Asleep at 1000, left_ becomes 760. The first round awake, say at 1005, finds 245 seconds, more
// than kStays, and sends it home.
void RandomWalk::GetUpInTheMorning() { left_ = Game::Instance().time.Now - kStays; }

void RandomWalk::HoursPass() {
    if (SleepsTonight(*object)) return GetUpInTheMorning();
    if (WalkF && !IsHome() && !IsLedElsewhere(*object->Get<CharacterAI>())) BeHome();
}

void RandomWalk::Stroll() {
    Game& game = Game::Instance();
    CharacterAI& ai = *object->Get<CharacterAI>();
    LeaveWork(ai);
    Ref<Object>& home = object->Get<CharacterStatus>()->DefaultPoint;
    // Made once, then only moved for later strolls.
    if (!GoalTrm) GoalTrm = game.world.Add("Goal of " + object->name);
    // Without a home it strolls around wherever it stands now.
    const Vec3 middle = home ? home->Position() : object->Position();
    const auto offset = [&] { return float(game.random.Range(-kRange, kRange)); };
    GoalTrm->SetPosition(middle + Vec3{offset(), 0, offset()});
    ai.SetSpeed(game.random.Range(MinWalkSpd, MinWalkSpd + 0.5f));
    ai.NavMeshStart(GoalTrm.Get());
}
