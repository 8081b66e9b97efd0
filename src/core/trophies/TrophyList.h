// What the town has to win, and what each trophy brings.
#pragma once

#include "core/trophies/Trophy.h"

#include <vector>

class CharacterStatus;

struct TrophyReward {
    int money = 0;
    void (CharacterStatus::*gain)(float num, bool MessageON) = nullptr;
    float num = 0;
};

std::vector<Trophy> AllTrophies(); // in the order in which the player reads them
TrophyReward RewardOf(Trophy::ID id);
