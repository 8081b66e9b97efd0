/*
 * Lists a school day: its weekday, a row for each period and a last one for the clubs.
 * NextSchoolDay picks the day, and the lessons are those of the character being played. One row at
 * most is marked as next.
 */
#include "core/status/LessonsAhead.h"

#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr double kClubsEnd = At(17);

void AddHour(Widget& to, const std::string& what, const std::string& where, bool isNext) {
    Stack& hour = to.Add<Stack>(Place{.size = {0, kFit}}, 1, 4);
    Text& name = hour.Add<Text>(Place{}, what, Ink{theme.small});
    if (isNext) name.backing = theme.yellow.top, name.name = "nextLesson";
    hour.Add<Text>(Place{.size = {0, kFit}}, where, Ink{13, theme.softInk});
}

void AddPeriod(Widget& to, const Period& period, const Subject& subject, bool isNext) {
    const std::string_view hours = period.hours;
    // Hours such as "9:00-9:50" give "9:00"; without a dash, find returns npos and the whole text
    // stays.
    const std::string begins(hours.substr(0, hours.find('-')));
    const std::string wear = subject.wear ? "\n" + subject.wear->Name() : "";
    AddHour(to, begins + "  " + subject.Name(), subject.Room() + wear, isNext);
}

} // namespace

void AddLessonsAhead(Widget& to) {
    const SchoolDay day = NextSchoolDay(kClubsEnd);
    const std::string name = Localize::FindKey("weekday." + std::to_string(day.weekday));
    to.Add<Text>(Place{}, Localize::FindKey("status.lessons", name),
                 Ink{theme.small, theme.softInk});
    Stack& lessons = to.Add<Stack>(Place{.size = {0, kFit}}, 4, 10);
    // Points into kPeriods and is compared by address, so the loop below must take references: a
    // copy would never match. The end of the array means that no lesson is left, and the mark goes
    // to the clubs.
    const Period* next = day.NextPeriod();
    for (const Period& period : kPeriods)
        AddPeriod(lessons, period, SubjectIn(period, System().m_CharaNum, day.weekday),
                  &period == next);
    AddHour(lessons, Localize::FindKey("status.clubs"), Localize::FindKey("status.clubs.where"),
            next == std::end(kPeriods));
}
