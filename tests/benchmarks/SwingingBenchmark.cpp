/*
 * Times whole frames of sixty walking people, with everything that swings turned off for argument
 * 0 and left on for 1. The crowd is the same both times, so the difference between the two results
 * is the cost of the swinging.
 */
#include "../Girl.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/figures/Gait.h"
#include "motion/Swinging.h"
#include "motion/sway/Swaying.h"

#include <benchmark/benchmark.h>

namespace {

struct Stroll : ComponentOf<Stroll> {
    void Frame() override { object->SetPosition(object->Position() + Vec3{0, 0, 0.001f}); }
};

// 60 people before the camera: with all hair and hems at rest, and swinging.
void FrameOfACrowdInTheWind(benchmark::State& state) {
    Game game;
    game.world.Add("camera", {0, 2, -7}).Add<Camera>();
    for (int i = 0; i < 60; ++i) {
        Object& girl = game.world.Copy(Girl(i % 2 ? "blazer girl" : "summer girl"));
        LetFigureSway(girl);
        // Rows of ten: person 27 stands at x = 2.5, z = 2.
        girl.SetPosition({float(i % 10) - 4.5f, 0, float(i / 10)});
        girl.Add<Stroll>();
        girl.Add<Gait>();
        girl.Get<Animator>()->Play("walk", float(i) / 60);
    }
    // Comes after the whole crowd is there, as it reaches only what exists by now.
    if (!state.range(0))
        for (Swinging* each : game.world.FindAll<Swinging>()) each->SetEnabled(false);
    for (auto _ : state) game.Advance(1 / 60.f);
}
BENCHMARK(FrameOfACrowdInTheWind)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace
