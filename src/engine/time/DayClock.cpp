/*
 * Turns passing time into a second of the day, a weekday and a count of days, and reads moments
 * and durations from text. Advance scales simulated seconds by Speed and hands them to Forward,
 * which carries full days over.
 */
#include "engine/time/DayClock.h"

#include "math/Numbers.h"

#include <cmath>
#include <cstdio>

namespace {

constexpr std::string_view kWeekdays[] = {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};

} // namespace

void DayClock::Advance(double simulatedSeconds) { Forward(simulatedSeconds * Speed); }

// From 86000, another 1000 seconds lead to second 600 of the next day. The carry only goes upward.
void DayClock::Forward(double clockSeconds) {
    Seconds += clockSeconds;
    while (Seconds >= kDay) {
        Seconds -= kDay;
        ++Day;
        Weekday = (Weekday + 1) % 7;
    }
}

std::string DayClock::Text() const {
    const int minutes = int(Seconds / 60);
    char text[16];
    std::snprintf(text, sizeof text, "%s %02d:%02d", kWeekdays[Weekday].data(), minutes / 60 % 24,
                  minutes % 60);
    return text;
}

std::optional<double> DayClock::Until(std::string_view moment) const {
    if (moment.size() < 8 || moment[3] != ' ') return {};
    int weekday = 0;
    while (weekday < 7 && kWeekdays[weekday] != moment.substr(0, 3)) ++weekday;
    const size_t colon = moment.find(':');
    if (weekday == 7 || colon == moment.npos) return {};
    // The weekday has matched and a space follows it, so the colon is at 4 or later and the length
    // cannot wrap.
    const auto hour = ReadNumber<int>(moment.substr(4, colon - 4));
    const auto minute = ReadNumber<int>(moment.substr(colon + 1));
    if (!hour || !minute || *hour < 0 || *hour > 23 || *minute < 0 || *minute > 59) return {};
    // On Wednesday at 10:00, "Mon 08:30" gives -178200; a week more makes it 426600, or 4 days and
    // 22.5 hours. The present moment itself gives 0.
    const double wait = (weekday - Weekday) * kDay + *hour * 3600 + *minute * 60 - Seconds;
    return wait < 0 ? wait + 7 * kDay : wait;
}

std::optional<double> ReadDuration(std::string_view text) {
    constexpr std::pair<char, double> kUnits[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    if (text.empty()) return {};
    // All but the last letter is the number: "90m" is 90 times 60, so 5400.
    const auto number = ReadNumber<double>(text.substr(0, text.size() - 1));
    for (const auto& [letter, seconds] : kUnits)
        if (number && *number >= 0 && std::isfinite(*number) && letter == text.back())
            return *number * seconds;
    return {};
}
