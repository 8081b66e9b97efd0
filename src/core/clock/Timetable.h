// What the two main characters learn, when, and in which room; lunch is in there, too.
#pragma once

#include "core/clock/TownClock.h"
#include "core/trophies/Trophy.h"

struct SchoolPlace;

struct Subject {
    const char* name;
    Trophy::ID trophy;
    const char* room; // of the town's plan; none: the pupil's own

    std::string Name() const;
    std::string Room() const; // and how to get there
};

struct Period {
    double from;
    const char* hours;
    double toldFor = 30; // clock seconds
    int minutes = 50;

    double End() const { return from + At(0, minutes); }
};
inline constexpr Period kLunchBreak{At(12, 30), "12:30-13:00", 30, 30}; // then all set out
inline constexpr Period kPeriods[] = {{At(8, 40), "8:40-9:30"},
                                      {At(9, 40), "9:40-10:30"},
                                      {At(10, 40), "10:40-11:30"},
                                      {At(11, 40), "11:40-12:30"},
                                      kLunchBreak,
                                      {At(13, 10), "13:10-14:00"},
                                      {At(14, 10), "14:10-15:00", 600}};

bool IsPupil(int player); // of those who can be played
bool IsSchoolDay(int weekday);
bool IsLunchBreak(); // now
const Subject& SubjectIn(const Period& period, int player, int weekday);
const SchoolPlace* OwnClassroom(); // of who is played; none: no pupil
