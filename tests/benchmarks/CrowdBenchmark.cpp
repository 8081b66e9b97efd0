#include "characters/People.h"
#include "engine/Game.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"
#include "scenes/Content.h"
#include "scenes/Wanderer.h"

#include <benchmark/benchmark.h>

namespace {

void AddBox(Object& to, Vec3 at, Vec3 size) {
    to.AddChild("Box", at).Add<BoxCollider>().Size = size;
}

// A floor with a labyrinth of walls, and the rest of a town around it.
void AddHouses(Game& game, int count) {
    Object& town = game.world.Add("Town");
    AddBox(town, {0, -0.5f, 0}, {2000, 1, 2000});
    for (int i = 0; i < count; ++i) {
        const float x = float(i % 126 - 63) * 8, z = float(i / 126 - 63) * 8;
        AddBox(town, {x + 4, 1.5f, z + 4}, {3, 3, 3});
    }
}

void AddCrowd(Game& game, Content& content, int count) {
    Object& people = game.world.Add("People");
    for (int i = 0; i < count; ++i) {
        const Vec3 at{float(i % 20) * 8 - 80, 0, float(i / 20) * 8 - 40};
        AddCharacter(people, content.cast.At(1 + i % 96).objectName, at).Add<Wanderer>().Range = 60;
    }
}

// Bodies that roll about.
void AddCars(Game& game, int count) {
    for (int i = 0; i < count; ++i) {
        Object& car = game.world.Add("Car", {float(i) * 8 - 80, 0.8f, 48});
        car.SetLayer(Layer::Vehicle);
        car.Add<BoxCollider>([](BoxCollider& box) {
            box.Size = {1.8f, 1.2f, 4};
            box.SetFriction(0.01f);
        });
        RigidBody& body = car.Add<RigidBody>();
        body.SetMass(900);
        body.SetVelocity({0, 0, float(i % 5) - 2});
    }
}

// A frame without a picture: 200 walking figures, 20 cars and 16,000 things to bump into. The
// camera sees none of the figures, or all of them.
void FrameOfATown(benchmark::State& state) {
    Game game;
    Content content(game);
    AddHouses(game, 16000);
    game.world.Add("Ground").Add<NavigationBuilder>([](NavigationBuilder& ground) {
        ground.Layers = Layer::kGround;
        ground.Settings.cell = 0.4f; // enough here, and sooner built
        ground.Settings.cellHeight = 0.2f;
    });
    AddCrowd(game, content, 200);
    AddCars(game, 20);
    const bool isWatched = state.range(0);
    game.world.Add("Camera", {0, 60, -160}, {isWatched ? 25.f : -80.f, 0, 0}).Add<Camera>();
    for (int i = 0; i < 300; ++i) game.Advance(1 / 30.f);
    for (auto _ : state) game.Advance(1 / 30.f);
}
BENCHMARK(FrameOfATown)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->MinTime(5);

} // namespace
