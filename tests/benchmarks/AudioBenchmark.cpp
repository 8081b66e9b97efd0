/*
 * Times how long the audio takes to advance while 40 or 200 looping sources swing to and fro.
 */
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Speakers.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>

namespace {

void HearingMovingSources(benchmark::State& state) {
    Game game;
    game.audio.SetSpeakers(Speakers::Open(Speakers::Into::Memory));
    // Every name is known and gives the same 32000 samples of one constant level, so no recipe or
    // sound file plays a part in the result.
    game.audio.SetClips(
        {.knows = [](std::string_view) { return true; },
         .make = [](auto) { return AudioClip{.samples = std::vector<int16_t>(32000, 1000)}; }});
    game.audio.PlayAt("hum", {});
    std::vector<Object*> cars;
    for (int i = 0; i < state.range(0); ++i) {
        cars.push_back(&game.world.Add("car"));
        AudioSource& engine = cars.back()->Add<AudioSource>();
        engine.Clip = "hum";
        engine.Loop = true;
        engine.Play();
    }
    float seconds = 0;
    for (auto _ : state) {
        seconds += 0.016f;
        // Each car keeps its own x and swings between -20 and 20 in z, out of phase with its
        // neighbours. Setting the positions is part of the measured time.
        for (size_t i = 0; i < cars.size(); ++i)
            cars[i]->SetPosition({float(i), 0, std::sin(seconds + float(i)) * 20});
        game.audio.Advance(game.time);
    }
}
BENCHMARK(HearingMovingSources)->Arg(40)->Arg(200)->Unit(benchmark::kMicrosecond);

} // namespace
