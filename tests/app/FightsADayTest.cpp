// The town gets over a day on which the player picks a fight every hour.
#include "app/HourlyFights.h"
#include "app/RollCalls.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/Scenes.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

TEST(FightsADay, AreForgottenByTheNextMorning) {
    constexpr float kFrame = 0.1f;
    constexpr int kFull = 98; // per cent
    // LogTotal at the end should count this test's errors alone.
    ForgetLog();
    Game game;
    Content content(game);
    game.scenes.Load("velmaren");
    game.Advance(0);
    const auto live = [&](const char* from, double hours, auto& follower) {
        game.JumpTo(from);
        // Speed is how many seconds of the town pass in one of the game. If it were 60, 13 hours
        // would take 46800 / 6 = 7800 frames.
        const int frames = int(hours * 3600 / (kFrame * game.clock.Speed));
        for (int i = 0; i < frames; ++i) {
            game.Advance(kFrame);
            follower.Follow();
        }
    };
    HourlyFights fights;
    // Ends at 21:59, so 13 full hours strike, from 9:00 to 21:00; one fight may fail to come
    // about.
    live("Mon 08:59", 13, fights);
    EXPECT_GE(fights.Count, 12);
    RollCalls morning;
    // The night between is jumped over, and the follower sees only 06:50 to 08:50.
    live("Tue 06:50", 2, morning);
    EXPECT_GE(morning.Worst(), kFull);
    EXPECT_EQ(LogTotal().errors, 0);
}
