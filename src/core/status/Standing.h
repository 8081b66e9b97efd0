// Where the player stands with somebody.
#pragma once

#include <string>

class CharacterStatus;

struct Standing {
    std::string words;  // in the player's language, with a heart for those who like the player
    float progress = 0; // 0..1, to the next better one; of those who are cross, to the worst
    bool isCross = false;

    static Standing With(const CharacterStatus& who);
};
