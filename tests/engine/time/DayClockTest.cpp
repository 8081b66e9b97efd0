/*
 * Checks the search for the next weekday and time, and the reading of durations into seconds.
 */
#include "engine/time/DayClock.h"

#include <gtest/gtest.h>

TEST(DayClock, FindsTheNextSuchMoment) {
    DayClock clock; // Monday 07:21
    const struct {
        const char* moment;
        double hours; // below 0: no moment
    } cases[] = {{"Mon 08:21", 1},  {"Mon 07:21", 0},  {"Mon 06:21", 167}, {"Sun 07:21", 144},
                 {"Mon 24:00", -1}, {"mon 08:00", -1}, {"Mon 8", -1},      {"", -1}};
    // A moment already past means next week: 06:21 is 168 - 1 = 167 hours away.
    for (const auto& c : cases)
        EXPECT_EQ(clock.Until(c.moment).value_or(-3600), c.hours * 3600) << c.moment;
    clock.Forward(6.75 * DayClock::kDay);
    EXPECT_EQ(clock.Text(), "Mon 01:21");
    EXPECT_EQ(clock.Day, 7);
}

TEST(DayClock, ReadsDurations) {
    EXPECT_EQ(ReadDuration("1d"), 86400);
    EXPECT_EQ(ReadDuration("90m"), 5400);
    EXPECT_EQ(ReadDuration("1.5s"), 1.5);
    // "nand" is there because common number readers take "nan" for a number, which would leave d
    // as its unit.
    for (const char* wrong : {"", "d", "5", "-1s", "1x", "nand"})
        EXPECT_FALSE(ReadDuration(wrong)) << wrong;
}
