// What the two main characters learn, when, and in which room; lunch is in there, too.
#pragma once

#include "core/clock/TownClock.h"
#include "core/trophies/Trophy.h"

class Object;
struct SchoolPlace;

// What one wears for P.E.
struct SportsWear {
    const char* names[2];       // of the boy's and the girl's, in their changing rooms
    std::string_view models[2]; // it is known by either
    const char* exercise;       // that one does in it, by its words

    bool IsWornBy(const Object& pupil) const;
    std::string Name() const;    // of who is played
    std::string Request() const; // to put it on, and where
};
inline constexpr SportsWear kGymClothes{{"ジャージ", "体育着"}, {"Jaji", "Gym"}, "lesson.run"};
inline constexpr SportsWear kBalletCostume{
    {"バレエ", "バレエ"}, {"Hakutyo", "Hakutyo"}, "lesson.dance"};

struct Subject {
    const char* name;
    Trophy::ID trophy;
    const char* room;                 // of the town's plan; none: the pupil's own
    const SportsWear* wear = nullptr; // none: whatever one likes

    std::string Name() const;
    const SchoolPlace* Place() const;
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

// From the next morning on when today's school is over, which some leave earlier than others.
struct SchoolDay {
    int weekday;
    double time; // that has passed

    const Period* NextPeriod() const; // the one that runs or comes; the end: none
};
SchoolDay NextSchoolDay(double ends);
const Subject* NextLesson();       // of who is played, now or later; none: no pupil
const SchoolPlace* OwnClassroom(); // of who is played; none: no pupil
