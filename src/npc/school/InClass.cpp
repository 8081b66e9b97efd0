/*
 * Finds out who is giving a lesson at a place. That somebody teaches is read from the titles of
 * timetable entries; that a place belongs to the lesson follows from height, level distance and
 * the walls between.
 */
#include "npc/school/InClass.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/Walls.h"
#include "engine/objects/Object.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

#include <algorithm>

namespace {

constexpr float kSameFloor = 2;  // metres up or down
constexpr float kClassroom = 14; // metres, to the last row of the science room
constexpr float kEyes = 1.5f;    // metres

} // namespace

// Expects an object with a CharacterAI, and finds the word anywhere in the title.
bool Teaches(const Object& teacher) {
    return teacher.IsActive() &&
           teacher.Get<CharacterAI>()->AItitle.find("Teach") != std::string::npos;
}

bool TeachesLater(const Object& who) {
    const auto* day = who.Get<CharacterAI_Time>();
    const double now = System().clock->GameTime();
    return day && std::ranges::any_of(day->nextMove, [&](const NextMove& move) {
               // An entry that begins right now is no longer a later one.
               return move.title.find("Teach") != std::string::npos &&
                      now < move.BeginTimes.Getfloat();
           });
}

bool IsInClassOf(const Object& teacher, Vec3 place) {
    const Vec3 to = teacher.Position(), eyes{to.x, to.y + kEyes, to.z};
    // Both ends of the line are at the height of the teacher's eyes, so it runs level however high
    // the place itself is.
    return std::abs(to.y - place.y) < kSameFloor && Length(Level(to - place)) < kClassroom &&
           !IsWallBetween({place.x, eyes.y, place.z}, eyes);
}

const Object* TeacherAt(Vec3 place) {
    const auto* school = StudentManager::Instance();
    if (!school) return nullptr;
    // If several lessons reach the place, the first teacher in the list is taken.
    const auto found = std::ranges::find_if(school->Teachers, [&](const Ref<Object>& teacher) {
        return teacher && Teaches(*teacher) && IsInClassOf(*teacher, place);
    });
    return found == school->Teachers.end() ? nullptr : found->Get();
}
