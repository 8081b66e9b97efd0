// What cars on the move add to a step of the town.
#include "../kit/vehicles/Motorist.h"
#include "art/town/Town.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/figures/Figures.h"
#include "kit/models/Models.h"
#include "kit/models/TownPieces.h"

#include <benchmark/benchmark.h>
#include <chrono>

namespace {

// The time is taken by hand around the simulation alone. With 0 cars it gives the cost of the bare
// town, to be subtracted from that with 30.
void CarsInTown(benchmark::State& state) {
    const std::string plan = ReadData("town/town.json"), days = ReadData("town/timetables.json");
    const RoadMap roads(art::town::Plan(plan, days));
    Game game;
    Figures figures;
    Models models(figures);
    models.Register(game.resources);
    AddTown(game.world.Add("Town"), art::town::Build({plan, days, ReadData("props.txt"), ""}));
    Object& model = *game.resources.Find("Car/SedanCar1(Patrol)");
    // The parts go onto the model before the copies are made from it, so this is done once and not
    // for each car.
    AddVehicleParts(model);
    std::vector<Motorist> all;
    for (int64_t i = 0; i < state.range(0); ++i) {
        auto& car = *game.world.Copy(model).Get<VehicleController>();
        car.SetEnabled(true);
        all.emplace_back(car, roads, size_t(i) % roads.Size(), game.random);
        // Cars are dealt out to the roads in turn. With 20 roads, cars 0 to 19 start at once,
        // while car 25 is the second on its road and first drives 250 steps, or 5 seconds, ahead.
        for (int64_t ahead = i / int64_t(roads.Size()) * 250; ahead > 0; --ahead)
            game.Advance(0.02f), all.back().Drive(0.02f); // they do not start on top of each other
    }
    for (int layer = 0; layer < Layer::Player; ++layer) // as in the game
        game.physics.IgnoreLayers(Layer::Doorway, layer);
    // Drive runs before the clock starts. What is timed is the step itself, in this order: exact
    // positions, the components' steps, then physics.
    const auto live = [&] { // the drivers' own thoughts do not count
        for (Motorist& one : all) one.Drive(game.time.StepSeconds);
        const auto start = std::chrono::steady_clock::now();
        game.physics.ShowExact();
        game.world.RunSteps();
        game.physics.Step(game.time.StepSeconds);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    // Four seconds go by unmeasured if a step is 0.02 s, so that the cars are under way.
    for (int i = 0; i < 200; ++i) live();
    for (auto _ : state) state.SetIterationTime(live());
}
BENCHMARK(CarsInTown)
    ->ArgName("cars")
    ->Arg(0)
    ->Arg(30)
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(3000)
    ->UseManualTime();

} // namespace
