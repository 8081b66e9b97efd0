// What thinking costs, in a town of 250 people with 60 of them in view.
#include "characters/People.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "scenes/Content.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace {

constexpr int kStepsAnHour = 200;        // of them all, for each hour of the day
constexpr float kAhead = 25, kRange = 9; // metres: the camera sees whoever stays there

// Those who live in the town go through their day. Others walk to and fro before the camera.
struct Crowd {
    explicit Crowd(int inView) {
        game.scenes.Load("velmaren");
        for (int i = 0; i < 10; ++i) game.Advance(0.02f);
        const Object& eye = *game.visibility.Main()->object;
        const Vec3 middle = eye.Position() + Normalize(Level(eye.Forward())) * kAhead;
        Object& people = game.world.Add("Crowd");
        Object& first = AddCharacter(people, content.cast.At(1).objectName, middle);
        for (int i = 0; i < inView; ++i)
            SendRound(i ? game.world.Copy(first, {.parent = &people}) : first, middle);
        minds = game.world.FindAll<CharacterAI>(Among::All);
    }
    void SendRound(Object& who, Vec3 middle) {
        const auto place = [&] {
            return game.navigation.RandomAround(middle, kRange, game.random).value_or(middle);
        };
        auto& mind = *who.Get<CharacterAI>();
        mind.PatrolPoint.clear();
        for (int i = 0; i < 3; ++i) mind.PatrolPoint.emplace_back(game.world.Add("Point", place()));
        mind.MoveWithNavMesh(place());
        mind.Patrol = mind.PatrolLoop = true;
        mind.isPatrolMode = PatrolMode::NavMesh;
    }
    int CountInView() const {
        return int(std::ranges::count_if(minds, [](const CharacterAI* mind) {
            return mind->object->IsActive() && mind->m_IsRendered &&
                   mind->m_IsRendered->_isRendered;
        }));
    }

    Game game;
    Content content{game};
    std::vector<CharacterAI*> minds;
};

// A step, of which each second has fifty.
void ThinkingThroughADay(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    Crowd crowd(60);
    for (CharacterAI* mind : crowd.minds) mind->SetEnabled(false);
    double inView = 0, steps = 0;
    for (auto _ : state) {
        if (int(steps) % kStepsAnHour == 0) System().clock->JumpBy(3600);
        const auto begin = Clock::now();
        for (CharacterAI* mind : crowd.minds)
            if (mind->object->IsActive()) mind->Step();
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - begin).count());
        crowd.game.Advance(0.02f);
        inView += crowd.CountInView();
        ++steps;
    }
    state.counters["people"] = double(crowd.minds.size());
    state.counters["in view"] = inView / steps;
}
BENCHMARK(ThinkingThroughADay)
    ->UseManualTime()
    ->Iterations(24 * kStepsAnHour)
    ->Unit(benchmark::kMicrosecond);

// The whole frame, with so many of them in view.
void FrameOfACrowd(benchmark::State& state) {
    Crowd crowd(int(state.range(0)));
    for (int i = 0; i < 200; ++i) crowd.game.Advance(0.02f);
    for (auto _ : state) crowd.game.Advance(1 / 60.f);
    state.counters["in view"] = crowd.CountInView();
}
BENCHMARK(FrameOfACrowd)->Arg(0)->Arg(60)->Iterations(1500)->Unit(benchmark::kMicrosecond);

} // namespace
