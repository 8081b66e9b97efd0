/*
 * Measures what figures cost at each stage: building one, copying it, animating a crowd, a whole
 * frame, and the skinning and face shaping that a picture needs. Crowd supplies the game and one
 * registered girl, of whom Add makes walking copies. The benchmarks build their crowd before the
 * timed loop, so that only the stage in question is counted.
 */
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
            // The starting points are spread evenly, from 0 to 0.995 for 200 figures, so that they
            // do not all walk in step.
            animator.Play("walk", float(i) / float(count));
        }
    }
};

void BuildingAFigure(benchmark::State& state) {
    Crowd crowd;
    // The person is made up once, outside the loop, so the time is that of Build and of adding the
    // object it fills.
    const art::Person person = art::Somebody(crowd.figures.wardrobe, 8, true, 16, "blazer girl");
    for (auto _ : state) crowd.figures.Build(crowd.game.world.Templates().Add("one"), person);
}
BENCHMARK(BuildingAFigure)->Unit(benchmark::kMicrosecond);

void CopyingARealFigure(benchmark::State& state) {
    Crowd crowd;
    for (auto _ : state) {
        Object& copy = crowd.game.world.Copy(*crowd.girl);
        // Clearing away is left out of the time, but has to happen in each round, or the copies
        // would pile up in the world.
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
    // Only the animation advances here, not the game, so rendering, physics and other components
    // stay out of the result.
    for (auto _ : state) crowd.game.animation.Advance(1 / 60.f);
}
BENCHMARK(AnimatingACrowd)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

struct Stroll : ComponentOf<Stroll> {
    void Frame() override { object->SetPosition(object->Position() + Vec3{0, 0, 0.02f}); }
};

// The whole frame of 200 figures that walk about, out of sight or before the camera.
void FrameWithACrowd(benchmark::State& state) {
    Crowd crowd;
    // The camera is not turned. From z = -20 it has the figures near the origin before it; from
    // 9000 they are behind it.
    crowd.game.world.Add("camera", {0, 2, state.range(0) ? -20.f : 9e3f}).Add<Camera>().Far = 1e4f;
    crowd.Add(200, false);
    for (Animator* animator : crowd.game.world.FindAll<Animator>()) {
        animator->object->Add<Stroll>();
        animator->object->Add<Gait>();
    }
    for (auto _ : state) crowd.game.Advance(1 / 60.f);
}
BENCHMARK(FrameWithACrowd)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// What a picture asks of the figures in view, up to where the graphics driver takes over.
void TakeIn(const std::vector<MeshRenderer*>& renderers, std::vector<std::vector<float>>& drawn) {
    // One buffer serves all the faces, so its memory can be used again from one to the next.
    MeshData bent;
    for (size_t i = 0; i < renderers.size(); ++i) {
        const MeshRenderer& renderer = *renderers[i];
        // The result is not used, so DoNotOptimize keeps the compiler from dropping the work.
        if (auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer))
            benchmark::DoNotOptimize(skinned->Skinning());
        // drawn holds, at the same index as the renderer, the shapes it was last bent to. A face
        // is bent again only when they differ, so drawn must be as long as renderers and keep its
        // order.
        if (!renderer.GetShaper() || std::ranges::equal(drawn[i], renderer.Shapes())) continue;
        drawn[i].assign(renderer.Shapes().begin(), renderer.Shapes().end());
        renderer.GetShaper()->Shape(drawn[i], bent);
    }
}

// 150 people before the camera walk, wave and breathe, and 15 faces change in every frame.
void CrowdOnScreen(benchmark::State& state) {
    Crowd crowd;
    crowd.game.world.Add("camera", {0, 2, -20}).Add<Camera>();
    crowd.Add(150, false);
    const auto animators = crowd.game.world.FindAll<Animator>();
    for (Animator* animator : animators) {
        animator->object->Add<Stroll>();
        animator->object->Add<Gait>();
        animator->Play("banzai");
    }
    // The list is taken once, after everybody has been added, because drawn is matched to it by
    // index.
    const auto renderers = crowd.game.world.FindAll<MeshRenderer>();
    std::vector<std::vector<float>> drawn(renderers.size());
    for (size_t frame = 0; auto _ : state) {
        for (size_t i = 0; i < 15; ++i) {
            // The faces take turns: frame 0 changes 0 to 14, frame 1 changes 15 to 29, and frame
            // 10 begins again at 0.
            Object& face = *animators[(frame * 15 + i) % 150]->object->Below("face");
            // A face comes round every 10 frames and its value has then moved on by 10 of 50, so
            // it always differs from the last one and must be bent anew.
            face.Get<MeshRenderer>()->SetShape("MouthOpen", float(frame % 50));
        }
        crowd.game.Advance(1 / 60.f);
        TakeIn(renderers, drawn);
        ++frame;
    }
}
BENCHMARK(CrowdOnScreen)->Unit(benchmark::kMicrosecond);

void DrawingAFace(benchmark::State& state) {
    Crowd crowd;
    const MeshRenderer& face = *crowd.girl->Below("face")->Get<MeshRenderer>();
    MeshData mesh;
    // The shapes stay the same, but Shape is called directly, without the comparison in TakeIn, so
    // each round does the full work.
    for (auto _ : state) face.GetShaper()->Shape(face.Shapes(), mesh);
}
BENCHMARK(DrawingAFace)->Unit(benchmark::kMicrosecond);

} // namespace
