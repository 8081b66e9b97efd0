// The names of everything that can be pressed, turned or moved: keys as on an English keyboard
// ("W", "Left Shift"), and the rest as in the lists of ControlNames.cpp ("Mouse Left", "Pad A").
#pragma once

#include <string_view>

bool IsControl(std::string_view name);
bool IsOnGamepad(std::string_view name);
std::string_view ShortName(std::string_view name); // as it stands on the key: "Shift", "A"

// By the numbers of SDL; empty for what has no name.
std::string_view KeyName(int scancode);
std::string_view MouseButtonName(int button);
std::string_view PadButtonName(int button);
