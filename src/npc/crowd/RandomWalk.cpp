#include "npc/crowd/RandomWalk.h"

#include "actions/GenericAnime.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr int kRange = 5; // metres from home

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
    if (GoalTrm) GoalTrm->Destroy();
}

void RandomWalk::RandomCheckInvoke() {
    if (!IsEnabled()) return;
    if (!IsLed(*object->Get<CharacterAI>())) DoSomething();
    After(Game::Instance().random.Range(minCnt + 2, minCnt + 9), &RandomWalk::RandomCheckInvoke);
}

void RandomWalk::DoSomething() {
    if (!HasFreeHands(*object)) return; // sits where the player has left it
    GenericAnime& anime = *object->Get<GenericAnime>();
    const int choice = Game::Instance().random.Range(0, int(RandomAnimeBase.size()) + 1);
    if (choice > 0)
        anime.SetAnimeStart(RandomAnimeBase[size_t(choice) - 1], "", "", false, false, true, false);
    else if (WalkF)
        Stroll();
    else
        anime.StartAbility();
}

void RandomWalk::HoursPass() {
    constexpr float kAway = 3 * kRange;
    CharacterAI& ai = *object->Get<CharacterAI>();
    const Object* home = object->Get<CharacterStatus>()->DefaultPoint.Get();
    const bool isAway = home && Distance(home->Position(), object->Position()) > kAway;
    if (!WalkF || !isAway || IsLedElsewhere(ai)) return;
    LeaveWork(ai);
    ai.MoveWithNavMesh(home->Position());
}

void RandomWalk::Stroll() {
    Game& game = Game::Instance();
    CharacterAI& ai = *object->Get<CharacterAI>();
    LeaveWork(ai);
    Ref<Object>& home = object->Get<CharacterStatus>()->DefaultPoint;
    if (!GoalTrm) GoalTrm = game.world.Add("Goal of " + object->name);
    const Vec3 middle = home ? home->Position() : object->Position();
    const auto offset = [&] { return float(game.random.Range(-kRange, kRange)); };
    GoalTrm->SetPosition(middle + Vec3{offset(), 0, offset()});
    ai.SetSpeed(game.random.Range(MinWalkSpd, MinWalkSpd + 0.5f));
    ai.NavMeshStart(GoalTrm.Get());
}
