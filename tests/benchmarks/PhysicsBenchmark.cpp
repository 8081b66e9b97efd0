/*
 * Measures physics steps, blending between steps, rays and loading in a town of box houses. Town
 * builds it from three counts and runs 100 steps, so that bodies have settled before a benchmark
 * takes over. In each step the cars get their speed, then the components run, where each Stroller
 * sets its own velocity, and only then does physics move the bodies.
 */
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <benchmark/benchmark.h>

namespace {

// Walks in circles, upright, and looks for the ground below it.
struct Stroller : ComponentOf<Stroller> {
    // The direction in radians. It grows by 0.02 in a step of 0.02 s, so at 1.4 m/s the circle has
    // a radius of 1.4 metres.
    float way = 0;
    void Created() override {
        CapsuleCollider& capsule = object->Add<CapsuleCollider>();
        capsule.Center = {0, 1, 0};
        capsule.Radius = 0.25f;
        capsule.Height = 1.4f;
        capsule.Refresh();
        RigidBody& body = object->Add<RigidBody>();
        body.SetConstraints(Freeze::Rotation);
        // Step sets the vertical speed itself, so gravity would only pull against it.
        body.SetGravity(false);
    }
    void Step() override {
        way += 0.02f;
        // The ray starts 0.6 above the feet and is 0.9 long, so it finds ground up to 0.3 below
        // them. It ignores the walker's own capsule.
        const auto ground = Game::Instance().physics.Raycast(
            object->Position() + Vec3{0, 0.6f, 0}, {0, -1, 0}, 0.9f, {.ignore = object.Get()});
        // Without ground in reach the walker sinks at 0.1 * 12 = 1.2 m/s. Otherwise a gap of 0.05
        // gives 0.6 m/s, which closes about a quarter of it in one step.
        const float rise = ground ? ground->point.y - object->Position().y : -0.1f;
        object->Get<RigidBody>()->SetVelocity(
            {1.4f * std::cos(way), rise * 12, 1.4f * std::sin(way)});
        // 57 turns radians into degrees, nearly enough.
        object->SetRotation(Turned({0, way * 57, 0}));
    }
    void TriggerEnter(Collider&) override {}
};

struct Town {
    Town(int statics, int walkers, int cars) {
        AddBox("ground", {0, -0.5f, 0}, {1000, 1, 1000});
        // Streets of 4 metres between houses of 3.
        for (int i = 0; i < statics; ++i)
            AddBox("house", {float(i % 127) * 7 - 440, 1, float(i / 127) * 7 - 440}, {3, 2, 3})
                .Get<Collider>()
                ->SetTrigger(i % 50 == 0);
        // 56 is eight times the houses' spacing of 7, so every walker starts at the same spot
        // between houses: -436.5 is the middle of the street from -438.5 to -434.5.
        for (int i = 0; i < walkers; ++i) {
            Object& figure = game.world.Add(
                "figure", {float(i % 15) * 56 - 436.5f, 0, float(i / 15) * 56 - 436.5f});
            figure.Add<Stroller>().way = float(i);
            for (int bone = 0; bone < 40; ++bone) figure.AddChild("bone");
        }
        // The cars, too, start in the middle of streets, as 42 is six times 7, and drive along
        // them in z.
        for (int i = 0; i < cars; ++i) {
            Object& car = AddBox("car", {float(i) * 42 - 429.5f, 0.6f, -400}, {1.6f, 0.8f, 4});
            car.AddChild("cabin", {0, 0.7f, 0}).Add<BoxCollider>();
            car.Add<RigidBody>().SetMass(1200);
            car.Get<Collider>()->SetFriction(0);
            cars_.push_back(car.Get<RigidBody>());
        }
        for (int i = 0; i < 100; ++i) Step();
    }
    Object& AddBox(const char* name, Vec3 at, Vec3 size) {
        Object& box = game.world.Add(name, at);
        box.Add<BoxCollider>().Size = size;
        return box;
    }
    void Step() {
        // The speed is set anew in each step, so nothing slows the cars for long. The vertical
        // part is kept, to leave falling to physics.
        for (RigidBody* car : cars_) car->SetVelocity({0, car->Velocity().y, 2});
        game.world.RunSteps();
        game.physics.Step(0.02f);
    }
    Game game;
    std::vector<RigidBody*> cars_;
};

void PhysicsStep(benchmark::State& state) {
    Town town(int(state.range(0)), int(state.range(1)), int(state.range(2)));
    for (auto _ : state) town.Step();
}
BENCHMARK(PhysicsStep)
    ->ArgNames({"statics", "walkers", "cars"})
    ->Args({16000, 0, 0})
    ->Args({16000, 200, 20})
    ->Args({500, 200, 20})
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(1000);

void PhysicsFrame(benchmark::State& state) { // what smooth display adds to a frame
    Town town(16000, 200, 20);
    float share = 0;
    // The share goes 0.9, 0, 0.9 and so on, so that each call has to move the bodies to a new
    // place.
    for (auto _ : state) town.game.physics.Blend(share = 0.9f - share);
}
BENCHMARK(PhysicsFrame)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void Rays(benchmark::State& state) {
    Town town(16000, 0, 0);
    float turn = 0;
    for (auto _ : state) {
        turn += 0.1f;
        // The ray starts in a street at half the houses' height and turns by 0.1 radians a round,
        // so some 63 rounds cover all directions.
        benchmark::DoNotOptimize(
            town.game.physics.Raycast({0, 1, 3.5f}, {std::cos(turn), 0, std::sin(turn)}, 50));
    }
}
BENCHMARK(Rays);

void TownLoads(benchmark::State& state) {
    // The time covers the 100 steps in the constructor and the taking down of the town as well.
    for (auto _ : state) Town town(16000, 0, 0);
}
BENCHMARK(TownLoads)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
