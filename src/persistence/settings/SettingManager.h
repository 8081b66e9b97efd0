// Keeps the player's settings from one start of the game to the next.
#pragma once

#include "core/Manager.h"
#include "persistence/settings/Settings.h"

class SettingManager : public ManagerOf<SettingManager>, public Settings {
public:
    // The defaults where there is no manager.
    static const Settings& Chosen() {
        static const Settings defaults;
        return Instance() ? *Instance() : defaults;
    }

    void SaveSystem() {} // what has changed; with it the language and the volumes
};
