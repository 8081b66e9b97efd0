#include "art/people/Somebody.h"
#include "engine/Game.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/figures/Figures.h"
#include "kit/figures/Gait.h"

#include <benchmark/benchmark.h>

namespace {

struct Crowd {
    Game game;
    Figures figures;
    Object* girl;
    Crowd() {
        figures.Register(game.resources, "girl",
                         art::Somebody(figures.wardrobe, 7, true, 16, "blazer girl"));
        girl = game.resources.Find("girl");
    }
    void Add(int count, bool posesUnseen) {
        for (int i = 0; i < count; ++i) {
            Animator& animator = *game.world.Copy(*girl).Get<Animator>();
            animator.PosesUnseen = posesUnseen;
            animator.Play("walk", float(i) / float(count));
        }
    }
};

void BuildingAFigure(benchmark::State& state) {
    Crowd crowd;
    const art::Person person = art::Somebody(crowd.figures.wardrobe, 8, true, 16, "blazer girl");
    for (auto _ : state) crowd.figures.Build(crowd.game.world.Templates().Add("one"), person);
}
BENCHMARK(BuildingAFigure)->Unit(benchmark::kMicrosecond);

void CopyingARealFigure(benchmark::State& state) {
    Crowd crowd;
    for (auto _ : state) {
        Object& copy = crowd.game.world.Copy(*crowd.girl);
        state.PauseTiming();
        copy.DestroyNow();
        crowd.game.world.EndFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(CopyingARealFigure)->Unit(benchmark::kMicrosecond);

// 200 figures: walking unseen, and posed all the same.
void AnimatingACrowd(benchmark::State& state) {
    Crowd crowd;
    crowd.Add(200, state.range(0));
    crowd.game.Advance(0.02f);
    for (auto _ : state) crowd.game.animation.Advance(1 / 60.f);
}
BENCHMARK(AnimatingACrowd)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

struct Stroll : ComponentOf<Stroll> {
    void Frame() override { object->SetPosition(object->Position() + Vec3{0, 0, 0.02f}); }
};

// The whole frame of 200 figures that walk about, out of sight or before the camera.
void FrameWithACrowd(benchmark::State& state) {
    Crowd crowd;
    crowd.game.world.Add("camera", {0, 2, state.range(0) ? -20.f : 9e3f}).Add<Camera>().Far = 1e4f;
    crowd.Add(200, false);
    for (Animator* animator : crowd.game.world.FindAll<Animator>()) {
        animator->object->Add<Stroll>();
        animator->object->Add<Gait>();
    }
    for (auto _ : state) crowd.game.Advance(1 / 60.f);
}
BENCHMARK(FrameWithACrowd)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void DrawingAFace(benchmark::State& state) {
    Crowd crowd;
    const MeshRenderer& face = *crowd.girl->Below("face")->Get<MeshRenderer>();
    MeshData mesh;
    for (auto _ : state) face.GetShaper()->Shape(face.Shapes(), mesh);
}
BENCHMARK(DrawingAFace)->Unit(benchmark::kMicrosecond);

} // namespace
