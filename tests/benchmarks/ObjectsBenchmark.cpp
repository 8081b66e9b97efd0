/*
 * Measures basic costs of the object world: copying a figure, reading through a checked reference,
 * and running frames while calls are waiting.
 */
#include "engine/Game.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

// The reference to the figure's root gives a copy links within the figure to deal with, not just
// plain values.
struct Part : ComponentOf<Part> {
    Ref<Object> root;
    int calls = 0;
    void Call() { ++calls; }
};

// 40 objects with 30 components that point to one another.
Object& AddFigure(Game& game) {
    Object& figure = game.world.Templates().Add("figure");
    Object* above = &figure;
    for (int i = 1; i < 40; ++i) {
        // Bones hang in chains, and every eighth starts a new one at the figure: 1 to 7, 8 to 15,
        // and so on to 39. With the figure itself that makes 40 objects.
        above = i % 8 ? &above->AddChild("bone") : &figure.AddChild("bone");
        if (i < 31) above->Add<Part>().root = figure;
    }
    return figure;
}

void CopyingAFigure(benchmark::State& state) {
    Game game;
    const Object& figure = AddFigure(game);
    for (auto _ : state) {
        Object& copy = game.world.Copy(figure);
        // The copy is removed with the clock stopped, so the world is equally full in each round.
        state.PauseTiming();
        copy.DestroyNow();
        game.world.EndFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(CopyingAFigure)->Unit(benchmark::kMicrosecond);

void CheckedReference(benchmark::State& state) {
    Game game;
    const Ref<Part> part = game.world.Add("one").Add<Part>();
    for (auto _ : state) benchmark::DoNotOptimize(part->calls);
}
BENCHMARK(CheckedReference);

void FrameWithPendingCalls(benchmark::State& state) {
    Game game;
    Part& part = game.world.Add("one").Add<Part>();
    // The first call is due after a million seconds, some 30 million frames away, so none comes
    // due and only the waiting is measured.
    for (int64_t i = 0; i < state.range(0); ++i) part.After(1e6f + float(i), &Part::Call);
    for (auto _ : state) game.Advance(1 / 30.f);
}
BENCHMARK(FrameWithPendingCalls)->Arg(0)->Arg(10000)->Unit(benchmark::kMicrosecond);

} // namespace
