/*
 * Measures two costs of navigation: moving 200 agents through a suburb, and updating a mesh after
 * one box has changed. The first sends agents on with the clock stopped, so that just the advance
 * is timed.
 */
#include "../engine/navigation/Ground.h"

#include <benchmark/benchmark.h>

namespace {

// 300 by 300 m with a house every 20 m.
NavGeometry Suburb() {
    NavGeometry ground = Field(150);
    // Both loops run from -140 to 140, which makes 15 by 15 houses of 10 by 8 metres.
    for (float x = -140; x < 150; x += 20)
        for (float z = -140; z < 150; z += 20)
            ground.boxes.push_back(BoxBetween({x - 5, 0, z - 4}, {x + 5, 6, z + 4}));
    return ground;
}

void Walking200(benchmark::State& state) {
    Game game;
    game.navigation.SetMesh(std::make_shared<NavMesh>(Suburb()));
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 200; ++i) {
        // The strip from z = 43 to 57 touches the houses that end at 44 and begin at 56, so
        // Nearest moves a start onto walkable ground.
        const Vec3 at{game.random.Range(-120.f, 120.f), 0, game.random.Range(-7.f, 7.f) + 50};
        agents.push_back(&Walker(game, game.navigation.Nearest(at, 8).value_or(Vec3{})));
    }
    const auto sendOn = [&] {
        for (NavAgent* agent : agents)
            if (!agent->HasPath() && !agent->IsPending())
                agent->SetDestination(
                    game.navigation.RandomAround(agent->object->Position(), 60, game.random)
                        .value_or(Vec3{}));
    };
    for (auto _ : state) {
        state.PauseTiming();
        sendOn();
        state.ResumeTiming();
        game.navigation.Advance(1 / 60.f);
    }
}
BENCHMARK(Walking200)->Unit(benchmark::kMicrosecond);

void RebuildingATileWithASchool(benchmark::State& state) {
    NavMesh mesh(School());
    NavGeometry prop{.boxes = {BoxBetween({5, 0, 5}, {6, 1, 6})}};
    for (auto _ : state) {
        // Flipping the lowest bit makes the box differ from the one of the round before, so no
        // update repeats the last.
        prop.boxes.back().area ^= 1;
        mesh.Update(prop);
    }
}
BENCHMARK(RebuildingATileWithASchool)->Unit(benchmark::kMillisecond);

} // namespace
