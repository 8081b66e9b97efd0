// A gamepad in the hands of somebody who has nothing else.
#pragma once

#include "Playing.h"
#include "engine/window/Window.h"

#include <SDL.h>

// Feeds a virtual SDL controller through a real window, so that presses take the same way into the
// game as those of a player.
class Pad {
public:
    explicit Pad(Game& game) : game_(game) { Frames(2); }
    // The stick is closed before its device is detached, the reverse of how they were set up.
    ~Pad() {
        SDL_JoystickClose(pad_);
        SDL_JoystickDetachVirtual(device_);
    }

    void Frames(int count) {
        // Events are pumped first, so that the step that follows already sees them.
        for (int i = 0; i < count; ++i) window_.Pump(game_), game_.Advance(1 / 30.f);
    }
    void Tap(SDL_GameControllerButton button) {
        for (const Uint8 isDown : {1, 0}) {
            SDL_JoystickSetVirtualButton(pad_, button, isDown);
            Frames(2);
        }
    }
    void Hold(SDL_GameControllerButton button, bool isDown = true) {
        SDL_JoystickSetVirtualButton(pad_, button, isDown);
        Frames(2);
    }
    void HoldStick(float ahead) { // the left one
        // SDL counts this axis downwards: 1 ahead becomes -32767, and a negative value pulls the
        // stick back.
        SDL_JoystickSetVirtualAxis(pad_, SDL_CONTROLLER_AXIS_LEFTY, Sint16(-32767 * ahead));
        Frames(2);
    }
    void Walk(float seconds) { Push(SDL_CONTROLLER_AXIS_LEFTY, seconds); }
    void Turn(float seconds) { Push(SDL_CONTROLLER_AXIS_RIGHTX, seconds); }
    // Goes there row by row, as a player's eye does, and presses it.
    void Choose(const char* name) {
        ui::Widget* const goal = game_.layers.Find(name);
        ASSERT_TRUE(goal && goal->IsReachable()) << name;
        const auto& focus = goal->Within<ui::Canvas>()->focus;
        for (int i = 0; i < 20 && focus.Get() != goal; ++i) {
            // Rows come first: with the goal 200 to the right and 45 below it taps down, and once
            // the height differs by 30 or less it goes right. Without a focus the way is zero and
            // the tap goes left, which may bring one about. After 20 taps the check below decides.
            const Vec2 way = focus ? goal->Area().Center() - focus->Area().Center() : Vec2{};
            Tap(way.y > 30    ? SDL_CONTROLLER_BUTTON_DPAD_DOWN
                : way.y < -30 ? SDL_CONTROLLER_BUTTON_DPAD_UP
                : way.x > 0   ? SDL_CONTROLLER_BUTTON_DPAD_RIGHT
                              : SDL_CONTROLLER_BUTTON_DPAD_LEFT);
        }
        ASSERT_EQ(focus.Get(), goal) << name;
        Frames(16); // who has just come here reads first
        Tap(SDL_CONTROLLER_BUTTON_A);
    }

private:
    void Push(SDL_GameControllerAxis stick, float seconds) {
        // Full deflection for the given time, then the centre for two frames, so that the release
        // is noticed too.
        for (const Sint16 push : {-32768, 0}) {
            SDL_JoystickSetVirtualAxis(pad_, stick, push);
            Frames(push ? int(seconds * 30) : 2);
        }
    }

    Game& game_;
    // Members are initialised in the order of their declaration, so these two must stay above
    // window_ for SDL to find the settings when it starts. The device and its stick come last, as
    // they need SDL running.
    const int hidden_ = setenv("SDL_VIDEODRIVER", "dummy", 1);
    const int unfocused_ = setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);
    Window window_{{.title = "Test"}};
    const int device_ = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    SDL_Joystick* const pad_ = SDL_JoystickOpen(device_);
};
