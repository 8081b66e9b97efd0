// Tells the town how the player has come from the title.
#pragma once

#include "core/Manager.h"

class LoadGameManager : public ManagerOf<LoadGameManager> {
public:
    bool LoadFlag = false; // the current slot is loaded; else a new game begins
};
