// What a frame of the real town costs the main thread, without the graphics driver.
#include "CpuTime.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Speakers.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Picture.h"
#include "events/invaders/UFOMissionManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>

namespace {

// The camera's way is given as its place in each frame.
void LookingAround(benchmark::State& state, Vec3 (*way)(int frame)) {
    Game game;
    Content content(game);
    Picture picture({.isBlind = true});
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    CameraController& camera = *System().cameras->m_CameraController;
    // Otherwise it could move the camera away from the pose that each frame sets by hand.
    camera.SetEnabled(false);
    int frame = 0;
    // One whole frame. Draw is called again until it returns true, so each round ends with a
    // picture, and the time of the tries before it counts as well.
    const auto live = [&] {
        // Looks to and fro between 179 and 181 degrees, so that the view is never quite the same
        // as in the frame before.
        camera.object->SetPose(way(frame), Turned({0, 180 + std::sin(float(frame) / 60), 0}));
        ++frame;
        game.Advance(1 / 60.f);
        while (!picture.Draw(game)) {
        }
    };
    while (frame < 120) live();
    // The 120 frames before this are not measured. The count goes on from there, so the first
    // measured frame is number 120.
    for (auto _ : state) live();
}

Vec3 Standing(int) { return {82, 2, 18}; }
// Goes 0.3 further in each frame and would start again after 800. With 120 frames before and 600
// measured, the last is number 719, at z = -197.7, so no measured frame jumps back.
Vec3 Driving(int frame) { return {82, 2, 18 - 0.3f * float(frame % 800)}; }
// Changes place every 30 frames: 0 to 29 are at the second place, 30 to 59 at the first, and so
// on.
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
        // Healed before every frame, so that the blows of the foes do not add up over the long
        // run.
        player.Get<Health>()->Heal(1000);
        game.Advance(1 / 60.f);
    };
    // A minute of 60 frames a second goes by first, so that the invasion is under way when
    // measuring begins.
    for (int frame = 0; frame < 60 * 60; ++frame) live();
    for (auto _ : state) live();
    state.counters["foes"] = double(UFOMissionManager::Instance()->cast.members.size());
}
BENCHMARK(InvadedStreet)->Iterations(600)->Unit(benchmark::kMillisecond);

// Every hour of a Monday, where most people are on their way: 99 of 100 frames take less than
// "most", and none more than "longest".
void FramesOfTheDay(benchmark::State& state) {
    Game game;
    game.audio.SetSpeakers(Speakers::Open(Speakers::Into::Memory)); // who hears waits for no sound
    Content content(game);
    Picture picture({.isBlind = true});
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    System().m_Character->Get<CharacterController>()->SetPosition(Standing(0));
    double most = 0, longest = 0;
    for (auto _ : state)
        for (int hour = 7; hour < 22; ++hour) {
            // Has no leading zero, for the printed line; JumpTo gets one added. Hour 9 gives
            // "9:25" and "Mon 09:25", hour 10 gives "10:35" and "Mon 10:35".
            const std::string when = std::to_string(hour) + (hour < 10 ? ":25" : ":35");
            game.JumpTo("Mon " + std::string(hour < 10 ? "0" : "") + when);
            std::vector<double> frames;
            // The 120 frames below zero let the town settle after the jump; the 1200 from zero on,
            // 20 seconds, are counted.
            for (int frame = -120; frame < 60 * 20; ++frame) {
                const double start = CpuMilliseconds();
                game.Advance(1 / 60.f);
                const bool isDrawn = picture.Draw(game);
                // A frame without a picture is left out altogether, and its time is not added to
                // the next one.
                if (isDrawn && frame >= 0) frames.push_back(CpuMilliseconds() - start);
            }
            std::ranges::sort(frames);
            // Of 1200 sorted times this is number 1188 counted from 0, so 11 are at least as long.
            const double nearly = frames[frames.size() * 99 / 100];
            std::printf("%s  %.1f ms, longest %.1f\n", when.c_str(), nearly, frames.back());
            // The worst hour decides: this is the highest of the hourly values, not one taken over
            // all frames of the day.
            most = std::max(most, nearly);
            longest = std::max(longest, frames.back());
        }
    state.counters["most"] = most;
    state.counters["longest"] = longest;
}
BENCHMARK(FramesOfTheDay)->Iterations(1)->Unit(benchmark::kSecond);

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
