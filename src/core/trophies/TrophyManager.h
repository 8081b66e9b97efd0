// What the player has achieved in this game.
#pragma once

#include "core/Manager.h"
#include "core/trophies/Trophy.h"
#include "persistence/saves/SaveKeeper.h"

class TrophyManager : public ManagerOf<TrophyManager>, public SaveKeeper {
public:
    TrophyManager();

    std::vector<Trophy> trophys; // one of each

    // Missions under way.
    bool ScrubCollectRunning = false, OnigokoRunning = false, GoutouRunning = false;
    bool UFOmission1Running = false, UFOmission2Running = false;

    bool MissionClear(Trophy::ID tid); // true if that is new
    bool MissionCheck(Trophy::ID tid) const;

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;
};
