/*
 * Hands FrameLimit made-up times, so nothing here really waits.
 */
#include "engine/time/FrameLimit.h"

#include <gtest/gtest.h>

using namespace std::chrono_literals;

TEST(FrameLimit, KeepsItsRateAndDoesNotHurryAfterAStall) {
    FrameLimit limit;
    auto now = limit.NextTurn(FrameLimit::Clock::time_point(1h), 50);
    const auto start = now;
    // Each turn is asked for 0, 7 or 14 ms late, within the 20 ms of a frame, so 50 turns still
    // make one second.
    for (int turn = 0; turn < 50; ++turn) now = limit.NextTurn(now + turn % 3 * 7ms, 50);
    EXPECT_EQ(now - start, 1s);
    EXPECT_EQ(limit.NextTurn(now + 2s, 50), now + 2s);
    EXPECT_EQ(limit.NextTurn(now + 2s, 50), now + 2s + 20ms);
}

TEST(FrameLimit, FollowsTheScreenAtItsNearestEvenShare) {
    // 144 / 30 is 4.8, so every fifth picture is used: 28.8.
    constexpr float kRates[][3] = {{60, 30, 30}, {60, 60, 60}, {144, 30, 28.8f}, {144, 60, 72},
                                   {75, 30, 25}, {50, 60, 50}, {0, 30, 30}};
    for (const auto& [screen, wanted, share] : kRates)
        EXPECT_FLOAT_EQ(FrameLimit::ShareOf(screen, wanted), share) << screen;
}
