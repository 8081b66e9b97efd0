/*
 * Checks, eight minutes after each bell, which pupils are where their timetable wants them, and
 * prints a row about it. Follow keeps the day and the next bell and leads to Call, which asks
 * IsInPlace about each expected pupil. Call gathers the day's attendance in attended_, and
 * CountLost empties it when the day changes. Sum reports the worst bell and the pupils lost.
 */
#include "app/RollCalls.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "math/Bounds.h"
#include "npc/CharacterAI.h"
#include "npc/school/ChairManager.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

#include <cstdio>

namespace {

// Must stay in rising order, since next_ walks through it once a day.
constexpr double kBells[] = {At(8, 40), At(9, 40), At(10, 40), At(11, 40), At(13, 10), At(14, 10)};
constexpr double kUntilSeated = 480, kLesson = 50 * 60;
constexpr const char* kDays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
constexpr Vec3 kAround{3, 1.5f, 3}; // metres

// True if the move overlaps the lesson. For the bell at 8:40, a move that ends at 8:40 or begins
// at 9:30 does not count.
bool IsOf(const NextMove& move, double bell) {
    return move.BeginTimes.Getfloat() < bell + kLesson && move.EndTimes.Getfloat() > bell;
}

// On its own chair, or between the places where such a lesson is given.
bool IsInPlace(const CharacterAI& pupil, double bell) {
    const int id = pupil.m_CharacterStatus->ID;
    // Begins inside out, so it holds no point: a pupil without a move for this lesson counts as
    // absent.
    Bounds area{Vec3{1e9f}, Vec3{-1e9f}};
    for (const NextMove& move : pupil.m_CharacterAI_Time->nextMove) {
        if (!IsOf(move, bell)) continue;
        // A seat decides at once: being in the room, or on another chair, is not enough.
        if (move.title.find("SeatAuto") != move.title.npos) {
            const SitObject* chair =
                ChairManager::Instance()->IDCheck(id, RoomIn(move.title, Room::None));
            return pupil.m_Sit->m_Active && pupil.m_Sit->m_SitObject.Get() == chair;
        }
        for (const Ref<Object>& point : move.PatrolPoint)
            area = Joined(area, {point->Position() - kAround, point->Position() + kAround});
    }
    return area.Has(pupil.object->Position());
}

} // namespace

void RollCalls::Follow() {
    const TownClock& clock = *System().clock;
    if (clock.day() != day_) {
        if (day_ >= 0) CountLost();
        day_ = clock.day();
        next_ = 0;
        // Skips calls already past when the day is first seen: a start at 9:00 misses 8:48 and
        // waits for 9:48.
        while (next_ < std::size(kBells) && clock.GameTime() > kBells[next_] + kUntilSeated)
            ++next_;
    }
    // Day 0 of the week is Sunday, which has no lessons.
    if (clock.week() == 0 || next_ == std::size(kBells)) return;
    if (clock.GameTime() >= kBells[next_] + kUntilSeated) Call(next_++);
}

void RollCalls::Call(size_t lesson) {
    const double bell = kBells[lesson];
    int expected = 0, present = 0;
    std::string missing;
    for (const StudentManager::SchoolClass& its : StudentManager::Instance()->Classes)
        for (const StudentManager::Pupil& pupil : its.pupils) {
            if (!StudentManager::ShouldVisibleStudent(pupil)) continue;
            const auto& ai = *pupil.object->Get<CharacterAI>();
            const bool isThere = pupil.object->IsActive() && IsInPlace(ai, bell);
            ++expected;
            present += isThere;
            // Adding 0 still makes an entry, and CountLost needs it to find who came to nothing.
            attended_[pupil.object->name] += isThere;
            if (!isThere) missing += ' ' + pupil.object->name + " (" + ai.AItitle + ")";
        }
    // Rounds down, so 199 of 200 is 99; a bell that expects nobody counts as 100.
    worst_ = std::min(worst_, expected ? 100 * present / expected : 100);
    std::printf("day %2d %s %02d:%02d %3d expected %3d in place%s%s\n", day_ + 1,
                kDays[System().clock->week()], int(bell) / 3600, int(bell) / 60 % 60, expected,
                present, missing.empty() ? "" : ", not:", missing.c_str());
    std::fflush(stdout);
}

// Runs only when a new day begins, so lost_ covers the days that have ended.
void RollCalls::CountLost() {
    for (const auto& [pupil, lessons] : attended_)
        if (lessons == 0) ++lost_;
    attended_.clear();
}

void RollCalls::Sum() const { std::printf("worst bell %d %%, %d lost\n", worst_, lost_); }
