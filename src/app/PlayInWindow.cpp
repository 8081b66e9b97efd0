#include "app/Options.h"
#include "app/Runs.h"
#include "app/Start.h"
#include "core/title/TitleManager.h"
#include "engine/Game.h"
#include "engine/render/Picture.h"
#include "engine/render/QualityFinder.h"
#include "engine/store/UserFolder.h"
#include "engine/window/Window.h"
#include "scenes/Content.h"

#include <chrono>

void PlayInWindow(const Options& options) {
    Window window({.title = "Tsubame Town"});
    Game game({.seed = options.seed,
               .hasSound = true,
               .saves = options.saves.empty() ? UserFolder("tsubame-town") : options.saves});
    const Vec2 size = window.Pixels();
    Picture picture({.width = int(size.x),
                     .height = int(size.y),
                     .window = window.NativeHandle(),
                     .letters = LettersOfTexts()});
    Content content(game);
    Start(game, options);

    QualityFinder quality;
    using Clock = std::chrono::steady_clock;
    for (Clock::time_point last = Clock::now(); window.Pump(game) && !TitleManager::HasQuit();) {
        const Clock::time_point now = Clock::now();
        const float seconds = std::chrono::duration<float>(now - last).count();
        last = now;
        game.Advance(seconds);
        const Vec2 pixels = window.Pixels();
        picture.Resize(int(pixels.x), int(pixels.y));
        if (quality.Note(seconds, picture.Draw(game))) picture.SetQuality(quality.Quality());
    }
}
