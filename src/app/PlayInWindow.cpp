#include "app/Options.h"
#include "app/Runs.h"
#include "app/Start.h"
#include "engine/Game.h"
#include "engine/render/Picture.h"
#include "engine/window/Window.h"
#include "scenes/Content.h"

#include <chrono>

int PlayInWindow(const Options& options) {
    Window window({.title = "Tsubame Town"});
    Game game({.seed = options.seed, .hasSound = true});
    Vec2 size = window.Pixels();
    Picture picture({.width = int(size.x), .height = int(size.y), .window = window.NativeHandle()});
    Content content(game);
    Start(game, options);

    using Clock = std::chrono::steady_clock;
    for (Clock::time_point last = Clock::now(); window.Pump(game);) {
        const Clock::time_point now = Clock::now();
        game.Advance(std::chrono::duration<float>(now - last).count());
        last = now;
        if (const Vec2 pixels = window.Pixels(); pixels.x != size.x || pixels.y != size.y) {
            size = pixels;
            picture.Resize(int(size.x), int(size.y));
        }
        picture.Draw(game);
    }
    return 0;
}
