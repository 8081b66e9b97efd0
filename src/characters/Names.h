// What the player may call somebody.
#pragma once

#include "math/Words.h"

constexpr size_t kLongestName = 30; // letters

// Blanks alone are none. Earlier versions took them, and longer ones.
inline std::string AsName(std::string_view text) {
    return std::string(IsBlank(text) ? "" : FirstLetters(text, kLongestName));
}
