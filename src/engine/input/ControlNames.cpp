/*
 * Translates between SDL's numbers and the names by which controls are known, and tells which
 * names are valid. Keys take their names from SDL itself, while mouse and gamepad buttons have
 * lists here. Wheel, sticks, triggers and touch have names but no numbers, so they count as
 * controls though no function here returns them.
 */
#include "engine/input/ControlNames.h"

#include <SDL_gamecontroller.h>
#include <SDL_keyboard.h>
#include <SDL_mouse.h>

#include <span>

namespace {

struct Control {
    int number;
    std::string_view name;
};

// Names must differ across all three lists and from SDL's key names, since a control is known by
// its name alone.
constexpr Control kMouse[] = {
    {SDL_BUTTON_LEFT, "Mouse Left"},   {SDL_BUTTON_MIDDLE, "Mouse Middle"},
    {SDL_BUTTON_RIGHT, "Mouse Right"}, {SDL_BUTTON_X1, "Mouse Back"},
    {SDL_BUTTON_X2, "Mouse Forward"},
};
constexpr Control kPad[] = {
    {SDL_CONTROLLER_BUTTON_A, "Pad A"},
    {SDL_CONTROLLER_BUTTON_B, "Pad B"},
    {SDL_CONTROLLER_BUTTON_X, "Pad X"},
    {SDL_CONTROLLER_BUTTON_Y, "Pad Y"},
    {SDL_CONTROLLER_BUTTON_BACK, "Pad View"},
    {SDL_CONTROLLER_BUTTON_START, "Pad Menu"},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, "Pad Left Stick"},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, "Pad Right Stick"},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, "Pad LB"},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, "Pad RB"},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, "Pad Up"},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, "Pad Down"},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, "Pad Left"},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, "Pad Right"},
};
// Without numbers: the window knows them one by one.
constexpr std::string_view kOthers[] = {
    "Mouse X",
    "Mouse Y",
    "Wheel Up",
    "Wheel Down",
    "Touch X",
    "Touch Y",
    "Touch Stick X",
    "Touch Stick Y",
    "Pad LT",
    "Pad RT",
    "Pad Left Stick X",
    "Pad Left Stick Y",
    "Pad Right Stick X",
    "Pad Right Stick Y",
};

// The result points to a literal in the list, so it stays valid. An unlisted number gives an empty
// name.
std::string_view NameIn(std::span<const Control> list, int number) {
    for (const Control& control : list)
        if (control.number == number) return control.name;
    return {};
}

bool IsIn(std::span<const Control> list, std::string_view name) {
    for (const Control& control : list)
        if (control.name == name) return true;
    return false;
}

} // namespace

bool IsControl(std::string_view name) {
    for (const std::string_view other : kOthers)
        if (other == name) return true;
    // SDL wants a string that ends in a zero, which a view does not promise, hence the copy.
    return IsIn(kMouse, name) || IsIn(kPad, name) ||
           SDL_GetScancodeFromName(std::string(name).c_str()) != SDL_SCANCODE_UNKNOWN;
}

// The space belongs to the test: each gamepad name in the lists above starts this way, and no
// mouse, wheel or touch name does.
bool IsOnGamepad(std::string_view name) { return name.starts_with("Pad "); }

// The result may be a part of the name passed in, so it must not outlive that.
std::string_view ShortName(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> others[] = {
        {"Escape", "Esc"}, {"Mouse Left", "Left click"}, {"Mouse Right", "Right click"}};
    for (const auto& [full, brief] : others)
        if (full == name) return brief;
    // "Left" and "Right" alone are arrow keys.
    for (const std::string_view before : {"Pad ", "Left ", "Right "})
        if (name.starts_with(before)) return name.substr(before.size());
    return name;
}

std::string_view KeyName(int scancode) { return SDL_GetScancodeName(SDL_Scancode(scancode)); }
std::string_view MouseButtonName(int button) { return NameIn(kMouse, button); }
std::string_view PadButtonName(int button) { return NameIn(kPad, button); }
