#include "engine/time/FrameLimit.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

TEST(FrameLimit, KeepsItsRateAndDoesNotHurryAfterAStall) {
    FrameLimit limit;
    auto now = limit.NextTurn(FrameLimit::Clock::time_point(1h), 50);
    const auto start = now;
    for (int turn = 0; turn < 50; ++turn) now = limit.NextTurn(now + turn % 3 * 7ms, 50);
    EXPECT_EQ(now - start, 1s);
    EXPECT_EQ(limit.NextTurn(now + 2s, 50), now + 2s);
    EXPECT_EQ(limit.NextTurn(now + 2s, 50), now + 2s + 20ms);
}
