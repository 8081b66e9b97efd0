/*
 * Plays the game in a window, one turn of the loop for each frame, until the game has quit. A turn
 * takes in window events and Ctrl+C, advances the game by the real time since the last turn,
 * draws, and sleeps until the next is due. Settings are read anew in each turn, so changes apply
 * while the game runs. The window is made before the picture, which draws into its handle, and is
 * destroyed after it.
 */
#include "app/Options.h"
#include "app/Runs.h"
#include "app/Start.h"
#include "core/choices/SentakuManager.h"
#include "core/menus/Menus.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"
#include "engine/render/Picture.h"
#include "engine/store/UserFolder.h"
#include "engine/time/FrameLimit.h"
#include "engine/window/Interrupts.h"
#include "engine/window/Window.h"
#include "persistence/settings/ResolutionManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/UniFPSCounter.h"
#include "persistence/texts/Localize.h"
#include "scenes/Content.h"

#include <random>
#include <thread>
#include <unistd.h>

namespace {

// Takes the longer side, so an upright screen counts like a wide one. Memory is pages times page
// size, shifted to megabytes: 4194304 pages of 4096 bytes give 16384.
ResolutionManager::Computer ComputerOf(const Window& window) {
    const Vec2 screen = window.ScreenPixels();
    return {.screenPixels = int(std::max(screen.x, screen.y)),
            .megabytes = int(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20)};
}

// A scene that has just begun finds its light and its view in its first moment, which nobody sees.
// True: one has.
bool Advance(Game& game, float seconds) {
    // Kept only to compare addresses: the scene behind it may be gone after the step.
    const Scene* before = &game.world.ActiveScene();
    game.Advance(seconds);
    const bool hasBegun = &game.world.ActiveScene() != before;
    if (hasBegun) game.Advance(1 / 60.f);
    return hasBegun;
}

// Size and quality are set before each drawing, so a resized window is right in its next frame.
bool Draw(Game& game, Picture& picture, Vec2 pixels, const ResolutionManager& resolution) {
    picture.Resize(int(pixels.x), int(pixels.y));
    picture.SetQuality(resolution.Quality(pixels.x));
    return picture.Draw(game);
}

// The player's terminal closes the program as its window does.
void Heed(Interrupts& interrupts, const Game& game) {
    // Closing may only open a question, and then hasQuit is still false. The log tells whoever
    // sits at the terminal where to answer.
    if (interrupts.Take()) {
        Menus::CloseProgram();
        if (!game.hasQuit) LogInfo("The game asks in its window. Ctrl+C again ends it at once.");
    }
    // While a question is open the interrupt is remembered; without one, the next Ctrl+C counts as
    // a first again.
    if (!SentakuManager::IsAsking()) interrupts.Forget();
}

} // namespace

void PlayInWindow(const Options& options) {
    Interrupts interrupts;
    Window window({.title = "Tsubame Town"});
    const auto folder = options.saves.empty() ? UserFolder("tsubame-town") : options.saves;
    // Otherwise everybody would say the same each time that the game is started.
    const uint64_t seed = options.seed.value_or(std::random_device{}());
    Game game({.seed = seed, .hasSound = true, .saves = folder});
    const Vec2 size = window.Pixels();
    Picture picture({.width = int(size.x),
                     .height = int(size.y),
                     .window = window.NativeHandle(),
                     .letters = LettersOfTexts()});
    Content content(game, folder);
    SettingManager& settings = *SettingManager::Instance();
    ResolutionManager resolution(settings, ComputerOf(window));
    Start(game, options);

    FrameLimit limit;
    bool isFullScreen = false;
    using Clock = FrameLimit::Clock;
    // hasQuit is looked at only here, so the turn in which the game quits still runs to its end.
    for (Clock::time_point last = Clock::now(); !game.hasQuit;) {
        if (!window.Pump(game)) Menus::CloseProgram();
        Heed(interrupts, game);
        const Clock::time_point now = Clock::now();
        // Measured from turn to turn, so it includes the sleep at the end of the last one.
        const float seconds = std::chrono::duration<float>(now - last).count();
        last = now;
        const bool hasBegun = Advance(game, seconds);
        window.SetTitle(Localize::FindKey("title.name"));
        // isFullScreen holds what the window was last told, so the window is called only when the
        // setting differs.
        if (isFullScreen != settings.FullScreen) window.SetFullScreen(isFullScreen = !isFullScreen);
        const bool isDrawn = !window.IsHidden() && Draw(game, picture, window.Pixels(), resolution);
        if (hasBegun) window.ForgetInput(game); // it was meant for what one saw before
        // A hidden window draws nothing, and a cost without a drawing must not sway the
        // resolution.
        if (const auto cost = picture.Cost(); cost && isDrawn) resolution.Note(*cost);
        UniFPSCounter::Instance()->Note(seconds, isDrawn);
        const float wanted = settings.Fps30limit ? 30 : 60;
        const float rate = FrameLimit::ShareOf(window.ScreenRate(), wanted);
        std::this_thread::sleep_until(limit.NextTurn(Clock::now(), rate));
    }
}
