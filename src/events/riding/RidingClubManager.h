// In the afternoon horses stand at the riding club. Its members take one each, and so may the
// player.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class RideableObject;

class RidingClubManager : public ManagerOf<RidingClubManager, TimedEvent> {
public:
    std::string HorseFilePath = "Animal/Blitz";
    std::vector<Ref<Object>> HorseS;
    int MaxHorse = 3;
    std::vector<Ref<Object>> Point_Horse; // at least as many
    std::vector<Ref<Object>> Rounds;      // where they carry their riders

    RideableObject* SearchHorse() const; // that nobody rides; none outside the club's hours

protected:
    const Plan& ItsPlan() const override;
    bool IsPlayerThere() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override; // but for those that are ridden
};
