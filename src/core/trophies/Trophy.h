// Something to achieve.
#pragma once

#include <string_view>

struct Trophy {
    enum class ID {
#define TROPHY(name) name,
#include "core/trophies/Trophies.inc"
#undef TROPHY
    };

    ID tID = ID::None;
    bool Clear = false;
    bool Skip = false;   // no list shows it
    bool Secret = false; // no list tells its name before it is won
};

std::string_view NameOf(Trophy::ID id); // also the key of its texts
