// What thinking costs. An ordinary day has 150 people, a crowded one 250.
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "scenes/Content.h"
#include "scenes/People.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace {

constexpr int kPeople = 250;
constexpr Vec3 kElsewhere[] = {{300, 0, 100}, {100, 0, -100}, {-170, 8, -120}, {180, 0, 260}};

struct Crowd {
    explicit Crowd(int near) {
        game.scenes.Load("velmaren");
        game.Advance(0.02f);
        const Vec3 middle = System().m_Character->Position();
        Object& people = game.world.Add("Crowd");
        Object& first = AddCharacter(people, content, content.cast.At(1), middle);
        for (int i = 0; i < kPeople; ++i) {
            Object& one = i ? game.world.Copy(first, {.parent = &people}) : first;
            Send(one, i < near ? middle : kElsewhere[i % 4], i < near ? 35 : 60);
        }
    }
    void Send(Object& who, Vec3 middle, float range) {
        auto& mind = *who.Get<CharacterAI>();
        minds.push_back(&mind);
        mind.PatrolPoint.clear();
        for (int i = 0; i < 3; ++i)
            mind.PatrolPoint.emplace_back(game.world.Add("Point", Place(middle, range)));
        mind.MoveWithNavMesh(Place(middle, range));
        mind.Patrol = true;
    }
    Vec3 Place(Vec3 middle, float range) {
        return game.navigation.RandomAround(middle, range, game.random).value_or(middle);
    }

    Game game;
    Content content{game};
    std::vector<CharacterAI*> minds;
};

// A step, of which each second has fifty.
void ThinkingOfACrowd(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    Crowd crowd(60);
    for (int i = 0; i < 200; ++i) crowd.game.Advance(0.02f);
    for (CharacterAI* mind : crowd.minds) mind->SetEnabled(false);
    for (auto _ : state) {
        const auto begin = Clock::now();
        for (CharacterAI* mind : crowd.minds) mind->Step();
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - begin).count());
        crowd.game.Advance(0.02f);
    }
}
BENCHMARK(ThinkingOfACrowd)->UseManualTime()->Iterations(3000)->Unit(benchmark::kMicrosecond);

// The whole frame, with so many of them near the player.
void FrameOfACrowd(benchmark::State& state) {
    Crowd crowd(int(state.range(0)));
    for (int i = 0; i < 200; ++i) crowd.game.Advance(0.02f);
    for (auto _ : state) crowd.game.Advance(1 / 60.f);
}
BENCHMARK(FrameOfACrowd)->Arg(0)->Arg(60)->Iterations(1500)->Unit(benchmark::kMicrosecond);

} // namespace
