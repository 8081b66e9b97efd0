// The window on the player's screen, and the devices that play through it.
#pragma once

#include "math/Vec.h"

#include <memory>
#include <string>

class Game;

class Window {
public:
    struct Options {
        std::string title;
        int width = 1280, height = 720;
        bool isFullScreen = false;
    };
    // Throws a std::runtime_error that says why there is no window, such as a missing display.
    explicit Window(const Options& options);
    ~Window();

    // Hands over what the player has done since the last time: to the interface first, and what
    // that does not use to the game. False if the player has asked to close the window; the game
    // decides what comes of it. If the computer ends the program, the game has quit.
    bool Pump(Game& game);
    void ForgetInput(Game& game); // what the player has done since then, and still holds

    Vec2 Pixels() const;
    Vec2 ScreenPixels() const; // of the screen that it is on; 0 if that is unknown
    float ScreenRate() const;  // turns a second; 0 likewise
    bool IsHidden() const;     // nobody would see a picture
    void SetFullScreen(bool on);
    void SetTitle(const std::string& title);
    void* NativeHandle() const; // for the renderer; none if there is nothing to draw on

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;
};
