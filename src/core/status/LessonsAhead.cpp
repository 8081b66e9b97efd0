#include "core/status/LessonsAhead.h"

#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

struct Day {
    int weekday;
    double time; // that has passed
};

Day NextDayOfSchool() {
    Day day{System().clock->week(), System().clock->GameTime()};
    while (!IsSchoolDay(day.weekday) || day.time >= std::rbegin(kPeriods)->End())
        day = {(day.weekday + 1) % 7, 0};
    return day;
}

void AddPeriod(Widget& to, const Period& period, const Subject& subject, bool isNext) {
    const std::string_view hours = period.hours;
    const std::string begins(hours.substr(0, hours.find('-')));
    Stack& lesson = to.Add<Stack>(Place{.size = {0, kFit}}, 1, 4);
    Text& name = lesson.Add<Text>(Place{}, begins + "  " + subject.Name(), Ink{theme.small});
    if (isNext) name.backing = theme.yellow.top, name.name = "nextLesson";
    lesson.Add<Text>(Place{.size = {0, kFit}}, subject.Room(), Ink{13, theme.softInk});
}

} // namespace

void AddLessonsAhead(Widget& to) {
    const auto [weekday, time] = NextDayOfSchool();
    const std::string day = Localize::FindKey("weekday." + std::to_string(weekday));
    to.Add<Text>(Place{}, Localize::FindKey("status.lessons", day),
                 Ink{theme.small, theme.softInk});
    Stack& lessons = to.Add<Stack>(Place{.size = {0, kFit}}, 3, 10);
    const Period* next = std::ranges::find_if(
        kPeriods, [time = time](const Period& period) { return time < period.End(); });
    for (const Period& period : kPeriods)
        AddPeriod(lessons, period, SubjectIn(period, System().m_CharaNum, weekday),
                  &period == next);
}
