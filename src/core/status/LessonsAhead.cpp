#include "core/status/LessonsAhead.h"

#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr double kClubsEnd = At(17);

struct Day {
    int weekday;
    double time; // that has passed
};

Day NextDayOfSchool() {
    Day day{System().clock->week(), System().clock->GameTime()};
    while (!IsSchoolDay(day.weekday) || day.time >= kClubsEnd) day = {(day.weekday + 1) % 7, 0};
    return day;
}

void AddHour(Widget& to, const std::string& what, const std::string& where, bool isNext) {
    Stack& hour = to.Add<Stack>(Place{.size = {0, kFit}}, 1, 4);
    Text& name = hour.Add<Text>(Place{}, what, Ink{theme.small});
    if (isNext) name.backing = theme.yellow.top, name.name = "nextLesson";
    hour.Add<Text>(Place{.size = {0, kFit}}, where, Ink{13, theme.softInk});
}

void AddPeriod(Widget& to, const Period& period, const Subject& subject, bool isNext) {
    const std::string_view hours = period.hours;
    const std::string begins(hours.substr(0, hours.find('-')));
    AddHour(to, begins + "  " + subject.Name(), subject.Room(), isNext);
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
    AddHour(to, Localize::FindKey("status.clubs"), Localize::FindKey("status.clubs.where"),
            next == std::end(kPeriods));
}
