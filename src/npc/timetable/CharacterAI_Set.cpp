/*
 * Builds a character's day from the set's blocks. GetNextMove copies each entry, gives it the
 * block's times, and swaps points that are mere names for real ones: the @ points by whose day it
 * is, a teacher's lecterns by the room of the lesson. That room is carried along from entry to
 * entry, so the order of the blocks matters.
 */
#include "npc/timetable/CharacterAI_Set.h"

#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "npc/points/AI_MovePointManager.h"
#include "npc/school/StudentManager.h"

namespace {

using Points = AI_MovePointManager;

bool Has(const std::string& text, std::string_view part) { return text.find(part) != text.npos; }

// "KyodanC" is the lectern of whatever room the lesson is in. The first that fits counts.
constexpr struct {
    std::string_view word;
    Points::Grades Points::*lecterns;
} kLecterns[] = {{"KyodanC", &Points::KyodanPosC},
                 {"KyodanL", &Points::KyodanPosL},
                 {"KyodanR", &Points::KyodanPosR},
                 {"Rotate", &Points::KyodanPosRotate}};

// Room 21 reads entry 1 of grade 2 in the table for the word found. A null point, one that is no
// lectern, or one with a bracket in its name comes back unchanged.
Ref<Object> KyodanReplace(const Ref<Object>& point, int classRoom) {
    const Points* points = Points::Instance();
    if (!point || !points || !Has(point->name, "Kyodan") || Has(point->name, "[")) return point;
    for (const auto& [word, lecterns] : kLecterns)
        if (Has(point->name, word))
            return (points->*lecterns)[size_t(classRoom / 10)].trm[size_t(classRoom % 10)];
    return point;
}

template <class F> void ReplacePoints(NextMove& move, F other) {
    for (Ref<Object>* point : {&move.StartPoint, &move.Agent_Target, &move.nextTarget})
        *point = other(*point);
    for (Ref<Object>& point : move.PatrolPoint) point = other(point);
}

// Lawns are no shortcut: pupils come in by the gate that is nearest to their home.
Ref<Object> GateFor(const Ref<Object>& home) {
    const Points* points = Points::Instance();
    if (!home || !points || points->SchoolGates.empty()) return home;
    return *std::ranges::min_element(points->SchoolGates, {}, [&](const Ref<Object>& gate) {
        return Distance(gate->Position(), home->Position());
    });
}

// How many members of the club come before them.
int NumberInClub(const CharacterStatus& whose) {
    // Members 12, 25 and 33 get 0, 1 and 2.
    return int(
        std::ranges::count_if(StudentManager::Instance()->Pupils(), [&](const Object* pupil) {
            const auto* other = pupil->Get<CharacterStatus>();
            return other && other->JoinedClub == whose.JoinedClub && other->ID < whose.ID;
        }));
}

// "@Lane_far" is "Lane_far_3" for the fourth member, and "@Lane_far+1" the one after that. Of
// "@Class_gym" there is one for each pupil of a class.
Ref<Object> OwnPointOf(const Object& point, const CharacterStatus& whose) {
    const size_t plus = point.name.find('+');
    // "@Lane_far+1" gives "Lane_far_"; with no plus, the length runs past the end and takes the
    // whole rest.
    const std::string name = point.name.substr(1, plus - 1) + "_";
    const auto place = [&](int number) {
        return point.Parent()->Child(name + std::to_string(number));
    };
    // The points have to be numbered from 0 without a gap: the count ends at the first that is
    // missing.
    int places = 0;
    while (place(places)) ++places;
    if (places == 0) return {};
    const int further = plus == point.name.npos ? 0 : std::stoi(point.name.substr(plus + 1));
    const auto inClass = StudentManager::PlaceOf(whose.ID);
    const bool isOfClass = inClass && point.name.starts_with("@Class_");
    const int number = isOfClass ? int(inClass->seat) : NumberInClub(whose);
    // Whoever finds no place left starts again at the first: of 5 places, number 4 with +1 gets 0.
    return place((number + further) % places);
}

void GiveOwnPoints(NextMove& move, const CharacterStatus& whose) {
    ReplacePoints(move, [&](const Ref<Object>& point) {
        // These three come before the general test for @, which would look for numbered points
        // under their names.
        if (point && point->name == "@home") return whose.HomePoint;
        if (point && point->name == "@gate") return GateFor(whose.HomePoint);
        if (point && point->name == "@post") return whose.DefaultPoint;
        if (point && point->name.starts_with("@")) return OwnPointOf(*point, whose);
        return point;
    });
}

// The room that the entry before leads to, or the routine before is named for.
int ClassBefore(const std::vector<NextMove>& day, const std::string& routineBefore) {
    const bool leadsThere = !day.empty() && day.back().PatrolPoint.size() > 1;
    return CharacterAI_Set::GetClassRoomNum(leadsThere ? day.back().PatrolPoint[1]->name
                                                       : routineBefore);
}

} // namespace

int CharacterAI_Set::GetClassRoomNum(std::string_view text) {
    // Of two rooms in one text the lower counts. The search starts at the second character:
    // "Goto_2_1" gives 21, but "2_1" alone gives 0.
    for (const int room : {11, 12, 21, 22, 31, 32}) {
        const char word[] = {char('0' + room / 10), '_', char('0' + room % 10), '\0'};
        if (text.find(word, 1) != text.npos) return room;
    }
    return 0;
}

std::vector<NextMove> CharacterAI_Set::GetNextMove(const CharacterStatus& whose) const {
    std::vector<NextMove> day;
    const bool teaches = Has(object->name, "Sensei");
    int classRoom = 0;
    std::string before; // the last routine's name
    for (const CharacterAI_TimeExt& block : AItime) {
        // A block without a routine ends the day, whatever follows it.
        if (!block.AItime) break;
        // A copy, since the routine's own entries must keep their markers for the next who asks.
        for (NextMove move : block.AItime->moves) {
            move.Skip |= block.Skip;
            move.BeginTimes = block.BeginTimeE;
            move.EndTimes = block.EndTimeE;
            GiveOwnPoints(move, whose);
            if (teaches && Has(move.title, "Goto_")) classRoom = GetClassRoomNum(move.title);
            if (teaches && Has(move.title, "Begin_Teach")) {
                // This has to run before the entry joins the day, or the entry before would be the
                // lesson itself. If no room is found there, the last one known stays.
                if (const int room = ClassBefore(day, before)) classRoom = room;
                if (classRoom)
                    ReplacePoints(
                        move, [&](const auto& point) { return KyodanReplace(point, classRoom); });
            }
            day.push_back(std::move(move));
        }
        // Set after the entries, so that these still see the block before.
        before = block.AItime->name;
    }
    return day;
}
