// What the player has achieved in this game.
#pragma once

#include "core/Manager.h"
#include "core/trophies/Trophy.h"

#include <set>

class TrophyManager : public ManagerOf<TrophyManager> {
public:
    // Missions under way.
    bool ScrubCollectRunning = false, OnigokoRunning = false, GoutouRunning = false;
    bool UFOmission1Running = false, UFOmission2Running = false;

    void MissionClear(Trophy::ID id) { cleared_.insert(id); }
    bool MissionCheck(Trophy::ID id) const { return cleared_.contains(id); }

private:
    std::set<Trophy::ID> cleared_;
};
