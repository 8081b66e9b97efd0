/*
 * Checks the light of the day in two ways. The first test samples the pure function of hour and
 * room minute by minute and compares neighbours, so that a jump shows at whatever hour it occurs.
 * The second runs the component in a game and reads the lamp and the environment it has set, which
 * needs a frame after each change of clock or room.
 */
#include "world/Daylight.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Light.h"
#include "engine/render/Visibility.h"

TEST(Daylight, NothingJumpsWithinTheDay) {
    constexpr float minute = 1 / 60.f;
    for (const float indoors : {0.f, 1.f})
        for (float hour = 0; hour < 24; hour += minute) {
            const Daylight::Hour a = Daylight::At(hour, indoors);
            // The last minute is compared with hour 0, so the seam at midnight is checked too.
            const Daylight::Hour b = Daylight::At(hour + minute < 24 ? hour + minute : 0, indoors);
            // The largest difference among the three lowest bytes: 0x102030 against 0x102434 gives
            // 4, which still passes below 5.
            const auto differ = [](Color x, Color y) {
                int most = 0;
                for (const int shift : {0, 8, 16})
                    most = std::max(most, std::abs(int(x >> shift & 255) - int(y >> shift & 255)));
                return most;
            };
            ASSERT_LT(std::abs(a.sun - b.sun), 0.03f) << hour;
            ASSERT_LT(std::abs(a.environment.night - b.environment.night), 0.03f) << hour;
            ASSERT_LT(std::abs(a.environment.ambient - b.environment.ambient), 0.03f) << hour;
            ASSERT_LT(differ(a.environment.zenith, b.environment.zenith), 5) << hour;
            ASSERT_LT(differ(a.environment.horizon, b.environment.horizon), 5) << hour;
            // Sun and moon change places only while neither can be seen to.
            if (a.sun > 0.03f) {
                ASSERT_LT(Distance(a.sunFrom, b.sunFrom), 0.02f) << hour;
            }
            ASSERT_GT(a.sunFrom.y, 0.1f) << hour;
        }
}

TEST(Daylight, FollowsTheClockAndTheRoom) {
    Game game;
    game.clock.Seconds = 12 * 3600;
    Daylight& daylight = game.world.Add("sun").Add<Daylight>();
    game.Advance(0.02f);
    const Light& sun = *daylight.object->Get<Light>();
    const Environment noon = game.visibility.environment;
    EXPECT_GT(sun.Strength, 0.7f);
    EXPECT_EQ(noon.night, 0);

    ASSERT_TRUE(game.JumpTo("Mon 22:00"));
    game.Advance(0.02f);
    EXPECT_LT(sun.Strength, 0.2f);
    EXPECT_EQ(game.visibility.environment.night, 1);

    const auto brightness = [&] {
        const Environment& now = game.visibility.environment;
        return now.ambient * Linear(now.horizon).y;
    };
    const float street = brightness();
    daylight.IsIndoors = true;
    game.Advance(0.02f);
    // The roof does not come with the first frame indoors, but it must be there after another 50
    // frames of 0.02, one second.
    EXPECT_FALSE(game.visibility.environment.isRoofed);
    for (int i = 0; i < 50; ++i) game.Advance(0.02f);
    EXPECT_TRUE(game.visibility.environment.isRoofed);
    EXPECT_GT(brightness(), street);
}
