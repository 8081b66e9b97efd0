/*
 * Owns SDL, the game's window and its Devices, and feeds events from the one to the other. Pump
 * sets the layers' pixel size first, because finger positions are scaled by it, then empties the
 * queue into Devices and ends the batch with EndEvents. A wish to close the window is its false
 * answer, while SDL_QUIT is noted in game.hasQuit.
 */
#include "engine/window/Window.h"

#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/window/Devices.h"
#include "engine/window/Native.h"

#include <SDL.h>

#include <stdexcept>

namespace {

constexpr int kLeastWidth = 960, kLeastHeight = 540; // in which texts can still be read

// SDL as long as somebody needs it.
struct Library {
    Library() {
        // Hints come before the initialisation, which chooses the video driver by them.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // fingers are not the mouse
        // Otherwise closing the only window would also raise SDL_QUIT, and Pump could not tell the
        // two apart.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1"); // Japanese is written in its window
        SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(std::string("There is no screen to play on: ") +
                                     SDL_GetError());
        SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); // without it, one plays by keys
    }
    ~Library() { SDL_Quit(); }
};

struct Closing {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};

// With its title bar, and beside the desktop's panels.
bool FitsOnScreen(const Window::Options& o) {
    constexpr int kFrame = 48; // at most; nobody knows it before the window is there
    SDL_Rect room;
    // If the bounds can't be found, the window counts as fitting. 1280 by 720 needs 768 in height,
    // so a room of 1366 by 728 is too small and Open maximizes.
    return SDL_GetDisplayUsableBounds(0, &room) != 0 ||
           (o.width <= room.w && o.height + kFrame <= room.h);
}

std::unique_ptr<SDL_Window, Closing> Open(const Window::Options& o) {
    uint32_t flags = SDL_WINDOW_RESIZABLE;
    if (o.isFullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    SDL_Window* const window = SDL_CreateWindow(o.title.c_str(), SDL_WINDOWPOS_CENTERED,
                                                SDL_WINDOWPOS_CENTERED, o.width, o.height, flags);
    if (!window) throw std::runtime_error(std::string("No window opens: ") + SDL_GetError());
    // The least size never exceeds the one asked for: with a width of 800 the limit is 800, not
    // 960.
    SDL_SetWindowMinimumSize(window, std::min(o.width, kLeastWidth),
                             std::min(o.height, kLeastHeight));
    if (!FitsOnScreen(o)) SDL_MaximizeWindow(window);
    return std::unique_ptr<SDL_Window, Closing>(window);
}

SDL_DisplayMode ScreenOf(SDL_Window* window) {
    SDL_DisplayMode mode{};
    SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &mode);
    return mode;
}

} // namespace

struct Window::Parts {
    explicit Parts(const Options& options) : window(Open(options)) {}
    // Members are built in this order, whatever the initialiser list names: SDL must run before
    // the window opens, and the window exist before Devices takes its pointer. They go in reverse,
    // so pads and window are closed before SDL_Quit.
    Library library;
    std::unique_ptr<SDL_Window, Closing> window;
    Devices devices{window.get()};
};

Window::Window(const Options& options) : parts_(std::make_unique<Parts>(options)) {}
// Defined here because unique_ptr needs the complete Parts to delete it.
Window::~Window() = default;

bool Window::Pump(Game& game) {
    game.layers.pixels = Pixels();
    bool isOpen = true;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        // Once false it stays false, and the remaining events are still taken.
        isOpen &= event.type != SDL_WINDOWEVENT || event.window.event != SDL_WINDOWEVENT_CLOSE;
        game.hasQuit |= event.type == SDL_QUIT;
        parts_->devices.Take(event, game);
    }
    parts_->devices.EndEvents(game);
    return isOpen;
}

void Window::ForgetInput(Game& game) { parts_->devices.Forget(game); }

// Not everybody who resizes windows minds the least size.
Vec2 Window::Pixels() const {
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(parts_->window.get(), &width, &height);
    // At least 1 each way, since sizes in pixels are divided by, as in TakeFinger.
    return {float(std::max(width, 1)), float(std::max(height, 1))};
}

Vec2 Window::ScreenPixels() const {
    const SDL_DisplayMode mode = ScreenOf(parts_->window.get());
    return {float(mode.w), float(mode.h)};
}

float Window::ScreenRate() const { return float(ScreenOf(parts_->window.get()).refresh_rate); }

bool Window::IsHidden() const {
    return SDL_GetWindowFlags(parts_->window.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

void Window::SetFullScreen(bool on) {
    SDL_SetWindowFullscreen(parts_->window.get(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::SetTitle(const std::string& title) {
    // The title is set only if it differs, so calling this often costs little.
    if (title != SDL_GetWindowTitle(parts_->window.get()))
        SDL_SetWindowTitle(parts_->window.get(), title.c_str());
}

void* Window::NativeHandle() const { return NativeWindow(parts_->window.get()); }
