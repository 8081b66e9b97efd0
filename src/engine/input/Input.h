// What the player does, by the names of axes and buttons. Keyboard, mouse, gamepads, touch
// controls, tests and scripts all end here; a table in the game's hands tells which control does
// what.
#pragma once

#include "math/Vec.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class Input {
public:
    // Reading. A name that nobody has bound is at rest.
    // Movements, such as those of the mouse, are those of this frame: not to be multiplied by time.
    float Axis(std::string_view name) const;
    bool IsDown(std::string_view button) const;
    bool WasPressed(std::string_view button) const; // in this frame alone, however short the press
    bool WasReleased(std::string_view button) const;

    // True like WasPressed, and who reads later in this frame sees no press.
    bool TakePress(std::string_view button);

    // What is not available is at rest, whatever moves it; a button that was down is released. So
    // names can share a key.
    void SetAvailable(std::string_view name, bool on);
    void MakeAllAvailable(); // as in the beginning

    // Playing by name: touch controls, tests and scripts. It counts from the next frame on.
    void Press(std::string_view button);
    void Release(std::string_view button);
    void SetAxis(std::string_view axis, float value); // stays, and goes before all controls
    void ReleaseAll();

    // Bindings.
    // Rows of name, control and scale; "150/s" makes a movement of a stick. Bad rows are logged and
    // left out.
    void LoadBindings(const std::filesystem::path& file);
    void SetSensitivity(std::string_view axis, float factor);
    // As it stands on the key; empty if there is none.
    std::string KeyFor(std::string_view button, bool onGamepad) const;

    // Controls, by the names in ControlNames.h: what the window reports.
    void Turn(std::string_view control, float position); // a key 0 or 1, a stick -1 to 1
    void Move(std::string_view control, float by);       // adds up over the frame

    void Advance(float realSeconds); // begins a frame

    // The mouse looks around while no window is open; the pointer is hidden meanwhile.
    bool takesMouse = true;

private:
    struct Binding {
        std::string control;
        float scale = 1;
        bool isRate = false; // per second
    };
    struct Action {
        std::vector<Binding> bindings;
        float sensitivity = 1;
        bool isAvailable = true;
        float set = 0;                          // by name
        bool isHeld = false, isPressed = false; // since the last frame
        float value = 0;                        // from here on: in this frame
        bool isDown = false, wasPressed = false, wasReleased = false;
    };
    template <class Value> using ByName = std::map<std::string, Value, std::less<>>;

    const Action& Find(std::string_view name) const;
    Action& Known(std::string_view name);
    void Hold(Action& action); // follows its controls
    float Position(const Action& action) const;
    float Movement(const Action& action, float seconds) const;

    ByName<Action> actions_;
    ByName<float> positions_, movements_; // of controls
};

// A stick without its unsteady middle and rim, and a trigger without its ends: a worn one does not
// quite come back.
Vec2 Steady(Vec2 stick);
float Steady(float trigger);
