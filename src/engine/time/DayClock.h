// The clock on the wall: the second of the day, the weekday and how many days have passed.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class DayClock {
public:
    static constexpr double kDay = 86400;

    double Seconds = 7 * 3600 + 21 * 60; // of the day
    int Weekday = 0;                     // 0 is Monday
    int Day = 0;
    float Speed = 15; // clock seconds in a simulated one

    void Advance(double simulatedSeconds);
    void Forward(double clockSeconds);
    std::string Text() const; // "Mon 08:30"

    // Clock seconds until the next such moment; none for what is no weekday and time.
    std::optional<double> Until(std::string_view moment) const;
};

// "1d", "90m", "30s", "2h" in seconds.
std::optional<double> ReadDuration(std::string_view text);
