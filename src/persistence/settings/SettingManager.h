// Keeps the player's settings from one start of the game to the next.
#pragma once

#include "core/Manager.h"
#include "persistence/settings/Settings.h"

struct Option;

class SettingManager : public ManagerOf<SettingManager>, public Settings {
public:
    // The defaults where there is no manager.
    static const Settings& Chosen() {
        static const Settings defaults;
        return Instance() ? *Instance() : defaults;
    }

    // What has changed here; with it the language and the volumes. May be part of a larger save.
    bool SaveSystem();
    void Keep(const Option& option); // at once, also where it equals the default
    // Changes the defaults, to suit this computer. What the player has chosen stays.
    void Suggest(const std::function<void(Settings&)>& change);

    // Who is in town, and what else belongs to one game, begins anew with the next.
    void EndGame();

    void Created() override { LoadSystem(); }
    void Frame() override { TellOfDamage(); }
    void Disabled() override { SaveSystem(); } // the game ends, and the others are still there

private:
    void LoadSystem();
    void TellOfDamage();

    Settings defaults_, kept_;         // as this program has loaded or saved them last
    std::vector<const char*> damaged_; // their texts' keys
};
