/*
 * Runs the game in fixed steps as fast as the computer can, then prints how long that took and
 * what was counted. LiveWithoutWindow builds the game, starts the scene and hands the time to
 * Live, which lets the fights and roll calls follow each step. A picture, if wanted, is taken
 * after that time is over. The totals come last, so they include what happens while the picture is
 * taken.
 */
#include "app/HourlyFights.h"
#include "app/Options.h"
#include "app/RollCalls.h"
#include "app/Runs.h"
#include "app/Start.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/characters/camera/Noticed.h"
#include "scenes/Content.h"
#include "world/areas/EnterTriggerResources.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <optional>

namespace {

constexpr float kFrame = 1 / 30.f;

// Turns clock time into steps: at a Speed of 60 a step is 2 clock seconds, so 5400 s take 2700
// steps. The 1e-6 keeps a rounding error in the division from adding one more. Returns the real
// seconds spent.
double Live(Game& game, double clockSeconds, HourlyFights* fights, RollCalls* calls) {
    const auto start = std::chrono::steady_clock::now();
    const double frames = clockSeconds / (double(kFrame) * game.clock.Speed);
    for (double i = 0; i < frames - 1e-6; ++i) {
        game.Advance(kFrame);
        if (fights) fights->Follow();
        if (calls) calls->Follow();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Needs the scene already loaded, since it switches off the cameras it finds there. Those with a
// Target stay on.
void LookFrom(Game& game, const Options::View& view) {
    for (Camera* camera : game.world.FindAll<Camera>())
        if (!camera->Target) camera->SetEnabled(false);
    Object& looker = game.world.Add("Looker", view.eye, {view.pitch, view.yaw, 0});
    looker.Add<Camera>();
    looker.tag = "MainCamera";
    LetAreasNotice(looker);
    game.layers.isForPhoto = true; // the player's windows belong to the player's eyes
}

bool IsStreaming(const Game& game) {
    return std::ranges::any_of(game.world.FindAll<EnterTriggerResources>(),
                               &EnterTriggerResources::isLoading);
}

// Waits for five steps in a row without loading; a single area still loading sets the count back
// to 0.
void Take(Picture& picture, Game& game, const std::string& file) {
    // What belongs here comes, everybody in view takes up a pose, and the light fits the place.
    for (int calm = 0; calm < 5; calm = IsStreaming(game) ? 0 : calm + 1) game.Advance(kFrame);
    if (picture.SavePng(game, file)) LogInfo("saved " + file);
}

} // namespace

void LiveWithoutWindow(const Options& options) {
    // Opened first: who has no display learns of it at once.
    std::optional<Picture> picture;
    if (!options.picture.empty())
        picture.emplace(
            Picture::Options{.width = 1280, .height = 720, .letters = LettersOfTexts()});
    // The seed is 1 unless given, so runs with the same options draw the same chances.
    Game game({.seed = options.seed.value_or(1), .saves = options.saves});
    game.visibility.isLookedAt = bool(picture);
    Content content(game, options.saves);
    Start(game, options);
    if (options.look) LookFrom(game, *options.look);
    std::optional<RollCalls> calls;
    if (!options.report.empty()) calls.emplace();
    HourlyFights fights;
    const double seconds =
        Live(game, options.run, options.fights ? &fights : nullptr, calls ? &*calls : nullptr);
    if (calls) calls->Sum();
    if (picture) Take(*picture, game, options.picture);
    const World::Count count = game.world.CountAll();
    const LogCounts log = LogTotal();
    std::printf("lived %.0f s in %.1f s, %zu objects, %zu components, %d errors, %d warnings\n",
                options.run, seconds, count.objects, count.components, log.errors, log.warnings);
}
