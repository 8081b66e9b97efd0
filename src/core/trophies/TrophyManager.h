// What the player has achieved in this game. Whoever knows of a success reports it:
//   TrophyManager::Instance()->MissionClear(Trophy::ID::KickBox);
// The player is told, gets the reward, and finds it in the list.
#pragma once

#include "core/Manager.h"
#include "core/trophies/Trophy.h"
#include "persistence/saves/SaveKeeper.h"

class SitObject;

class TrophyManager : public ManagerOf<TrophyManager>, public SaveKeeper {
public:
    TrophyManager();

    std::vector<Trophy> trophys; // one of each, as the list shows them

    // Missions under way.
    bool ScrubCollectRunning = false, OnigokoRunning = false, GoutouRunning = false;
    bool UFOmission1Running = false, UFOmission2Running = false;

    bool MissionClear(Trophy::ID tid); // true if that is new
    bool MissionCheck(Trophy::ID tid) const;

    // The list changes with versions of the game. A store remembers, for all its slots, which one
    // the player has seen last.
    static constexpr const char* TrophyNewVer = "1.033";
    std::string TrophyCheckedVer = "1.028";
    bool IsListNew() const { return TrophyCheckedVer != TrophyNewVer; }
    void NoteListSeen();

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;
    void Created() override;
    void Started() override;

private:
    void TrophyReward(Trophy::ID tID) const;

    // For lessons, rides and haunted seats it is enough to sit there. See SeatTrophies.cpp.
    void CheckSeat();
    void SitAreaCheckAll(const SitObject& obj);
    void CheckLessons(Vec3 seat);
};
