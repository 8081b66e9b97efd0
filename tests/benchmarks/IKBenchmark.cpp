/*
 * Measures frames of 30 figures on a flight of stairs, with their foot and gaze components
 * switched on by degrees. Stairs builds the scene and keeps pointers to these components, so that
 * the benchmark can switch them after building. The differences between the three results are the
 * cost of each part.
 */
#include "art/people/Somebody.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/ik/Gaze.h"
#include "kit/figures/Figures.h"

#include <benchmark/benchmark.h>

namespace {

// 30 figures on stairs before the camera; each looks at somebody.
struct Stairs {
    Game game;
    Figures figures;
    std::vector<Component*> feet, gazes;

    Stairs() {
        figures.Register(game.resources, "girl",
                         art::Somebody(figures.wardrobe, 7, true, 16, "blazer girl"));
        game.world.Add("Camera", {0, 2, -9}).Add<Camera>();
        // Each box is 2 high and centred at 0.17 * step - 2, so its top lies at 0.17 * step - 1,
        // the height at which AddGirl puts the figures.
        for (int step = 0; step < 10; ++step)
            game.world.Add("Step", {float(step) * 0.3f - 1.5f, float(step) * 0.17f - 2, 0})
                .Add<BoxCollider>()
                .Size = {0.3f, 2, 9};
        // Three rows of ten: number 23 stands on step 3 in row 2.
        for (int i = 0; i < 30; ++i) AddGirl(i % 10, float(i / 10));
        game.Advance(1 / 60.f);
    }
    void AddGirl(int step, float row) {
        // This x is the edge between two steps: box 0 reaches from -1.65 to -1.35, where box 1
        // begins. The ground therefore differs in height to either side of the figure.
        const Vec3 at{float(step) * 0.3f - 1.35f, float(step) * 0.17f - 1, row};
        Object& girl = game.world.Copy(*game.resources.Find("girl"), {.position = at});
        feet.push_back(&girl.Add<CharacterIK>());
        girl.Add<LookAtIK>([&](LookAtIK& look) {
            look.Chain = LookChain::Of(girl);
            look.Point = Vec3{0, 1, 9};
        });
        // The figure must have a Gaze by now, since the pointer is used later without a check.
        gazes.push_back(girl.Get<Gaze>());
    }
};

// A frame without any of it, with feet on the ground, and with eyes and heads turned as well.
void ThirtyOnStairs(benchmark::State& state) {
    Stairs stairs;
    // 0 switches both off, 1 leaves the feet on, and 2 the gazes as well.
    for (Component* one : stairs.feet) one->SetEnabled(state.range(0) > 0);
    for (Component* one : stairs.gazes) one->SetEnabled(state.range(0) > 1);
    for (auto _ : state) {
        stairs.game.Advance(1 / 60.f);
        for (Component* one : stairs.feet) // as the picture does
            for (const auto& bones : one->object->GetAllBelow<SkinnedMeshRenderer>())
                benchmark::DoNotOptimize(bones->Skinning());
    }
}
BENCHMARK(ThirtyOnStairs)->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);

} // namespace
