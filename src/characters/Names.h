// What the player may call somebody.
#pragma once

#include "math/Words.h"

constexpr size_t kLongestName = 30; // letters

// Earlier versions took longer ones.
inline std::string AsName(std::string_view text) {
    return std::string(FirstLetters(text, kLongestName));
}
