// Work of the town that need not be done every frame: each piece has one of the frame slots.
//   System().schedule->On(FrameSchedule::Slot::Chapel, *this, &Wedding::CharacterBeginCheck);
#pragma once

#include "engine/objects/BoundCall.h"

class FrameSchedule : public ComponentOf<FrameSchedule> {
public:
    enum class Slot {
        SwanBoats = 2,
        RidingClub = 3,
        Crowd = 3,
        Moth = 4,
        Honeo = 5,
        Ufo = 6,
        SushiShop = 7,
        HeroShow = 8,
        Weekday = 8,
        Chapel = 9,
        BeachParty = 10,
        Skeletons = 12,
        Battles = 13,
        SeatTrophies = 14,
        Statues = 15,
        SuitedFighters = 16,
    };

    // For as long as the component lives, and only while time runs at full speed.
    template <class T> void On(Slot slot, T& who, void (T::*check)()) {
        checks_.push_back({slot, {who, check}});
    }

    void EventShowCheck();

    void Started() override;

private:
    struct Check {
        Slot slot;
        BoundCall<> run;
    };
    void ResetOnNewWeekday(); // tells every component that lists "WeekdayChanged"

    std::vector<Check> checks_;
    int weekb_ = 0; // the weekday of the last reset
};
