// Tells the town how the player has come from the title.
#pragma once

#include "core/Manager.h"

class LoadGameManager : public ManagerOf<LoadGameManager> {
public:
    static constexpr int kGirl = 1; // in the order of ChangeCharacter

    bool LoadFlag = false;   // the current slot is loaded; else a new game begins
    int Designed = kGirl;    // whom the creator showed last: a new game begins as them
    int FirstPlayed = kGirl;
};
