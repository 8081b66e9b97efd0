// The town's day: its hour and weekday, the school's chime, and jumps ahead.
#pragma once

#include "engine/objects/Object.h"
#include "persistence/saves/SaveKeeper.h"

// The second of the day, as timetables and events compare it.
constexpr double At(int hour, int minute = 0) { return hour * 3600 + minute * 60; }

class TownClock : public ComponentOf<TownClock>, public SaveKeeper {
public:
    static constexpr int kOrder = -999;           // the day begins before anybody asks for it
    static constexpr double kMorning = At(7, 30); // one gets up

    std::vector<Ref<Object>> NavMeshObstacleAfterSchool; // in the way from 15:00 until evening

    double GameTime() const;
    int day() const;    // that have passed
    double Now() const; // seconds of all days
    int week() const;   // 0 is Sunday
    void SetDay(int passed);
    bool isNight() const;
    bool isMidnight() const;
    double NextDawn() const; // as Now(): before anybody sets out

    // They tell every component that lists "ClockJumped".
    void NextTime();              // to the next lesson, or the next full hour
    double AfterSkipping() const; // when that is
    void TimePlus();              // a minute on
    void JumpBy(double seconds);

    void RingChimes();

    // Of the clock, a save keeps only how many days have passed.
    static int DayOf(SavedGame& game);
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override { SetDay(DayOf(game)); }

    void Created() override;

private:
    void BlockWays(bool on);

    int chimeFlag_ = -1; // the one that rang last
};
