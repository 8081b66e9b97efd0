// The menu and the settings, which pause the game.
#pragma once

#include "engine/objects/Object.h"

class Menus : public ComponentOf<Menus> {
public:
    bool IsOpen() const { return false; } // either of them
    void ShowGameSetting() {}
    void ShowSystemSetting() {}
    void SettingBack() {} // to the game
};
