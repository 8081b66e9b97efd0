/*
 * Lets game time pass for particle systems and checks how many particles are in the air and where.
 * The fixture builds them with Variety 0, so that counts and heights can be worked out by hand,
 * while the last test compares two runs instead. The expected numbers rest on a life of about one
 * second.
 */
#include "engine/render/ParticleSystem.h"

#include "GameTest.h"

namespace {

struct Particles : GameTest {
    ParticleSystem& Make(Vec3 at = {}) {
        return game.world.Add("particles", at).Add<ParticleSystem>([](ParticleSystem& system) {
            system.Variety = 0;
        });
    }
};

TEST_F(Particles, StreamAtTheirRateAndFlyOnAfterTheStop) {
    ParticleSystem& spray = Make();
    spray.Rate = 100;
    // Stop and Play of the system above must reach this one too.
    auto& below = spray.object->AddChild("mist").Add<ParticleSystem>();
    Live(30, 0.5f);
    EXPECT_NEAR(spray.Count(), 100, 1);
    spray.Stop();
    Live(0.5f);
    EXPECT_FALSE(below.IsPlaying());
    EXPECT_NEAR(spray.Count(), 50, 1);
    EXPECT_TRUE(spray.IsAlive());
    // Now 0.5 + 0.52 = 1.02 seconds have passed since the stop, so the last particle has outlived
    // its second.
    Live(0.52f);
    EXPECT_FALSE(spray.IsAlive());
    spray.Play();
    EXPECT_TRUE(below.IsPlaying());
}

TEST_F(Particles, ABurstWaitsForItsTimeFallsAndEnds) {
    ParticleSystem& burst = Make({0, 10, 0});
    burst.Loops = false, burst.Duration = 0.1f, burst.Delay = 1;
    burst.Rate = 0, burst.Burst = 30, burst.Most = 20;
    burst.Spread = 0, burst.Speed = 2, burst.Gravity = 8;
    burst.Play();
    Live(0.9f);
    EXPECT_EQ(burst.Count(), 0u);
    EXPECT_TRUE(burst.IsAlive());
    // At 1.8 seconds the burst, held back by Delay 1, is 0.8 old. Most has cut 30 to 20, and the
    // height is 10 + 1.6 - 2.56 = 9.04.
    Live(0.9f);
    ASSERT_EQ(burst.Count(), 20u);
    EXPECT_NEAR(burst.InAir()[0].at.y, 10 + 2 * 0.8f - 4 * 0.64f, 0.01f);
    Live(0.3f);
    EXPECT_FALSE(burst.IsAlive());
}

TEST_F(Particles, StayBehindUnlessTheyFollowAndVanishWithTheirObject) {
    for (const bool follows : {false, true}) {
        ParticleSystem& smoke = Make();
        smoke.Follows = follows;
        smoke.Emit(1);
        smoke.object->SetPosition({50, 0, 0});
        EXPECT_NEAR(smoke.InAir()[0].at.x, follows ? 50 : 0, 0.01f);
        // No time passes before the count, so the particles have to go at once.
        smoke.object->SetActive(false);
        EXPECT_EQ(smoke.Count(), 0u);
    }
}

TEST(ParticlesUnseen, AreTheSameAsWatchedOnesAndLeaveTheGamesChanceAlone) {
    const auto run = [](bool isWatched) {
        RunningGame running;
        auto& system = running.game.world.Add("particles").Add<ParticleSystem>();
        system.Rate = 7.3f;
        for (int frame = 0; frame < 200; ++frame) {
            running.game.Advance(0.02f);
            if (isWatched) system.InAir();
        }
        const Vec3 oldest = system.InAir().at(0).at;
        // The game's generator must still be at its first number, or particles would change what
        // the game itself draws by chance.
        EXPECT_EQ(running.game.random.Next(), Random(1).Next());
        return oldest;
    };
    EXPECT_LT(Distance(run(true), run(false)), 1e-3f);
}

} // namespace
