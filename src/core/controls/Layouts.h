// All of the player's controls, and when there is each of them.
#pragma once

#include <array>
#include <span>
#include <string_view>

enum class Layout { Adventure, Swim, Dive, Segway, Car, Dead };

struct ControlRule {
    enum class Use {
        Read,   // by the character, the camera or the vehicle, from Input
        Press,  // calls its handler, and is there only while it has one
        Release // the same when it is let go
    };

    std::string_view name; // in Input
    unsigned layouts;      // a bit for each
    Use use = Use::Read;
    bool isOnRequest = false;    // there only while somebody offers it
    bool needsFreeHands = false; // not there on a seat, in a bed or on a horse: get up first
    std::string_view whose = {}; // a word in the name of the character that has it
    // A gamepad has few buttons: on one it is not there while any of these is.
    std::array<std::string_view, 4> after = {};

    bool IsIn(Layout layout) const { return layouts >> unsigned(layout) & 1; }
};

std::span<const ControlRule> ControlRules(); // in the order in which presses are handled
const ControlRule* FindControlRule(std::string_view name);
