// What the graphics card is asked to draw, 1920 x 1080 in the finest quality, where most is to be
// seen: calls and millions of triangles, and how many of them are for shadows.
#include "HiddenDisplay.h"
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

#include <cstdlib>
#include <dlfcn.h>

namespace {

// What Count has added up since it was last set to zero; the triangles are in millions.
struct Drawn {
    double calls = 0, triangles = 0;
} drawn;

// Filament calls OpenGL by the pointers of libepoxy. Takes the place of one of them.
using DrawElements = void (*)(unsigned mode, unsigned start, unsigned end, int count, unsigned type,
                              const void* indices);
// The name is that of a variable which holds a function pointer, so dlsym gives the address of the
// variable. Returned as a reference, it can be read and also replaced.
DrawElements& DrawElementsOfFilament() {
    return *static_cast<DrawElements*>(dlsym(RTLD_DEFAULT, "epoxy_glDrawRangeElements"));
}
// The function that Count passes each call on to. It has to be set before Count is put in place.
DrawElements real;

void Count(unsigned mode, unsigned start, unsigned end, int count, unsigned type,
           const void* indices) {
    ++drawn.calls;
    // Three indices make a triangle, so 3,000 indices add 0.001 million.
    drawn.triangles += count / 3e6;
    // The first call finds the driver's function, and leaves it there.
    DrawElements& now = DrawElementsOfFilament();
    // The real function has to be in its place during the call, because libepoxy's first one
    // writes the driver's function there. With Count still in it, that would drop Count and end
    // the counting.
    now = real;
    now(mode, start, end, count, type, indices);
    // Keeps whatever the call has left there, which from then on is the driver's function, and
    // puts Count back for the next call.
    real = std::exchange(now, Count);
}

struct View {
    const char *name, *when;
    Vec3 player;
    float yaw, pitch = 10;
    int foes = 0;
};

void Seeing(benchmark::State& state, const View& view) {
    // Made before the picture and the game, and so destroyed after them.
    const HiddenDisplay display;
    // Count stays in place from one view to the next. Without this question the second view would
    // take Count for the real function, and Count would call itself without end.
    if (DrawElementsOfFilament() != Count) real = std::exchange(DrawElementsOfFilament(), Count);
    Picture picture({.width = 1920, .height = 1080});
    Game game;
    Content content(game);
    game.scenes.Load("velmaren");
    game.Advance(0.02f);
    game.JumpTo(view.when);
    Object& player = *System().m_Character;
    player.Get<CharacterController>()->SetPosition(view.player);
    player.Get<CharacterController>()->SetRotation(Turned({0, view.yaw, 0}));
    System().cameras->m_CameraController->ImmediatePosition();
    if (view.foes) UFOMissionManager::Instance()->EventStart(view.foes);
    // 20 seconds at 30 frames a second, so that people and foes have come to their places. The
    // player is healed all the while to live through it.
    for (int frame = 0; frame < 20 * 30; ++frame) {
        player.Get<Health>()->Heal(1000);
        game.Advance(1 / 30.f);
    }
    // The first picture after a change of quality is thrown away, with whatever has to be set up
    // only once, and the second is counted. The game does not advance in between, so two results
    // differ by the shadows alone.
    const auto draw = [&](bool hasShadows) {
        picture.SetQuality({.hasShadows = hasShadows});
        picture.Pixels(game);
        drawn = {};
        picture.Pixels(game);
        return drawn;
    };
    for (auto _ : state) {
        const Drawn all = draw(true), plain = draw(false);
        state.counters["calls"] = all.calls;
        state.counters["callsForShadows"] = all.calls - plain.calls;
        state.counters["triangles"] = all.triangles;
        state.counters["trianglesForShadows"] = all.triangles - plain.triangles;
    }
    // Pictures are saved only if the environment names a folder for them.
    if (const char* folder = std::getenv("PICTURES"))
        picture.SavePng(game, std::string(folder) + "/" + view.name + ".png");
}

// The benchmarks below pick their rows by number, so a new row belongs at the end.
constexpr View kViews[] = {
    {"SchoolGate", "Mon 08:15", {82, 0, 4}, 0},
    {"ShoppingStreet", "Mon 17:40", {62, 0, -92}, 0},
    {"InClass", "Mon 09:00", {96.3f, 0.8f, 96}, 90},
    {"Invaders", "Mon 17:00", {62, 0, -92}, 0, 10, 2},
};
BENCHMARK_CAPTURE(Seeing, SchoolGate, kViews[0])->Iterations(1);
BENCHMARK_CAPTURE(Seeing, ShoppingStreet, kViews[1])->Iterations(1);
BENCHMARK_CAPTURE(Seeing, InClass, kViews[2])->Iterations(1);
BENCHMARK_CAPTURE(Seeing, Invaders, kViews[3])->Iterations(1);

} // namespace
