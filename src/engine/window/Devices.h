// Takes what keyboard, mouse, fingers and gamepads do to the interface, and what that does not use
// to the game's input.
#pragma once

#include "engine/ui/Layers.h"
#include "engine/window/Gamepads.h"

#include <optional>

class Game;
class Input;
struct SDL_KeyboardEvent;
struct SDL_MouseButtonEvent;
struct SDL_MouseMotionEvent;
struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

class Devices {
public:
    explicit Devices(SDL_Window* window) : window_(window) {}
    void Take(const SDL_Event& event, Game& game);
    void EndEvents(Game& game); // what follows from all of them
    void Forget(Game& game);    // what waits to be taken, and whatever is held

private:
    struct Receivers {
        ui::Layers& layers;
        Input& input;
    };
    void TakeFocus(uint8_t event, Receivers to);
    Gamepads::Sticks Sticks() const;
    void LetGo(Receivers to);
    void TakeKey(const SDL_KeyboardEvent& key, Receivers to);
    void TakeMotion(const SDL_MouseMotionEvent& motion, Receivers to);
    void TakeMouseButton(const SDL_MouseButtonEvent& button, Receivers to);
    void TakeWheel(float notches, Receivers to);
    void TakeFinger(const SDL_TouchFingerEvent& finger, bool isDown, Receivers to);
    void TakePadButton(int button, bool isDown, Receivers to);
    void TakeSticks(Receivers to);
    void StepInWindow(ui::Layers& layers, float seconds);
    void HoldFocus(ui::Layers& layers, bool on);
    void TurnInGame(std::string_view control, bool isDown, Receivers to);
    // What has opened a window closes it again, unless the player types there.
    void CloseBy(std::string_view control, ui::Device from, ui::Layers& layers) const;
    void FollowTyping(const ui::Layers& layers);
    void HoldPointer(bool on);
    static void HandOver(ui::Layers& layers);

    SDL_Window* const window_;
    Gamepads pads_;
    bool isAway_ = false; // the player, in another window
    // What the left button began in the game may not end on a window that opens meanwhile.
    bool isPressing_ = false;       // on the interface
    bool wasOpen_ = false;          // a window of the interface
    std::optional<ui::Key> arrow_;  // that the cross or the left stick stands for
    std::optional<ui::Key> cross_;  // the arrow that is held on it
    float untilStep_ = 0;           // seconds
    int keyFor_ = 0, arrowFor_ = 0; // what was shown when a key or an arrow was pushed
    Ref<ui::Widget> held_;          // by Enter, or by the button that accepts
    std::string used_, opener_;     // controls: what the game got last, and the window opened at
};
