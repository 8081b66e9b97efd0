/*
 * Times two parts of a frame in one crowded scene: finding out what the camera sees, and drawing
 * it into a blind picture. Both benchmarks build the same town, and before each round they move
 * the camera and the people with the clock stopped. The one for drawing also brings the visibility
 * up to date in that pause, so that its time holds the drawing alone.
 */
#include "art/people/Somebody.h"
#include "art/shapes/Mesh.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "kit/figures/Figures.h"

#include <benchmark/benchmark.h>

namespace {

// 10,000 things that stay, and 200 people who walk.
struct Town {
    Game game;
    Figures figures;
    Object& head = game.world.Add("camera", {0, 1.6f, 0});
    std::vector<Object*> people;

    Town() {
        head.Add<Camera>();
        art::Mesh box;
        box.Ink(0xe5702f).RoundBox({-0.5f, 0, -0.5f}, {0.5f, 1, 0.5f}, 0.06f);
        // One mesh, shared by all boxes; the local one has been moved from and is not to be used
        // again.
        const auto mesh = std::make_shared<const MeshData>(std::move(box));
        // Rows of a hundred, 10 apart: box 1234 is in column 34 of row 12, at x = -160, z = -380.
        for (int i = 0; i < 10000; ++i)
            game.world.Add("box", {float(i % 100) * 10 - 500, 0, float(i / 100) * 10 - 500})
                .Add<MeshRenderer>([&](MeshRenderer& r) {
                    r.IsStatic = true;
                    r.SetMesh(mesh);
                });
        figures.Register(game.resources, "girl",
                         art::Somebody(figures.wardrobe, 7, true, 16, "blazer girl"));
        // Ten rows of twenty, x from -250 to 225 and z from -250 to 200, so they stand among the
        // boxes.
        for (int i = 0; i < 200; ++i)
            people.push_back(&game.world.Copy(
                *game.resources.Find("girl"),
                {.position = Vec3{float(i % 20) * 25 - 250, 0, float(i / 20) * 50 - 250}}));
        game.Advance(0.02f);
    }
    void Go() { // everybody a step, and the camera looks around
        head.SetAngles({0, head.Angles().y + 1, 0});
        for (Object* one : people) one->SetPosition(one->Position() + Vec3{0, 0, 0.02f});
    }
};

void SeeingATown(benchmark::State& state) {
    Town town;
    for (auto _ : state) {
        state.PauseTiming();
        town.Go();
        state.ResumeTiming();
        town.game.visibility.Advance();
    }
}
BENCHMARK(SeeingATown)->Unit(benchmark::kMicrosecond);

// What a picture costs the main thread, without the graphics card.
void DrawingATown(benchmark::State& state) {
    Town town;
    Picture picture({.isBlind = true});
    // What only a first picture costs is paid here, outside the measured rounds.
    picture.Draw(town.game);
    for (auto _ : state) {
        state.PauseTiming();
        town.Go();
        town.game.visibility.Advance();
        state.ResumeTiming();
        picture.Draw(town.game);
    }
}
BENCHMARK(DrawingATown)->Unit(benchmark::kMicrosecond);

} // namespace
