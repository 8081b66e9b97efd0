// What a frame of the real town costs the main thread, without the graphics driver.
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Picture.h"
#include "events/invaders/UFOMissionManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

#include <benchmark/benchmark.h>

namespace {

// The camera's way is given as its place in each frame.
void LookingAround(benchmark::State& state, Vec3 (*way)(int frame)) {
    Game game;
    Content content(game);
    Picture picture({.isBlind = true});
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    CameraController& camera = *System().cameras->m_CameraController;
    camera.SetEnabled(false);
    int frame = 0;
    const auto live = [&] {
        camera.object->SetPose(way(frame), Turned({0, 180 + std::sin(float(frame) / 60), 0}));
        ++frame;
        game.Advance(1 / 60.f);
        while (!picture.Draw(game)) {
        }
    };
    while (frame < 120) live();
    for (auto _ : state) live();
}

Vec3 Standing(int) { return {82, 2, 18}; }
Vec3 Driving(int frame) { return {82, 2, 18 - 0.3f * float(frame % 800)}; }
Vec3 Warping(int frame) { return frame / 30 % 2 ? Vec3{-370, 30, 530} : Vec3{100, 2, 95}; }

// The most foes at once, where most people are.
void InvadedStreet(benchmark::State& state) {
    Game game;
    Content content(game);
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    game.JumpTo("Mon 17:00");
    Object& player = *System().m_Character;
    player.Get<CharacterController>()->SetPosition({62, 0, -92});
    UFOMissionManager::Instance()->EventStart(2);
    const auto live = [&] {
        player.Get<Health>()->Heal(1000);
        game.Advance(1 / 60.f);
    };
    for (int frame = 0; frame < 60 * 60; ++frame) live();
    for (auto _ : state) live();
    state.counters["foes"] = double(UFOMissionManager::Instance()->cast.members.size());
}
BENCHMARK(InvadedStreet)->Iterations(600)->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(LookingAround, AtTheSchoolGate, Standing)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LookingAround, DownToTheSea, Driving)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LookingAround, BetweenCastleAndSchool, Warping)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

} // namespace
