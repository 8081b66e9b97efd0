// What riders say on the way, and what happens below the free-fall tower.
#include "Town.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/messages/Bubbles.h"
#include "engine/objects/World.h"
#include "events/rides/YuenchiFreeFallNoribaMove.h"
#include "kit/characters/Health.h"

#include <set>

namespace {

// Listens to the player's bubbles while the rides run by themselves. Lines are compared as whole
// lists, so an extra line fails as surely as a lacking one.
class RideTalkTest : public TownTest {
protected:
    // What the player says meanwhile, in this order.
    std::vector<std::string> Listen(float seconds) {
        // Each text is kept once, at its first appearance, although its bubble stays for many
        // frames. Somebody saying the same again later goes unnoticed. Time counts as 30 frames a
        // second: 48 seconds are 1440 frames.
        std::vector<std::string> said;
        for (int i = 0; i < int(seconds * 30); ++i) {
            Frames(1);
            for (const ChatHP_UI& bubble : System().bubbles->chatUI)
                if (!bubble.IsFree() && bubble.m_Character == &player &&
                    std::ranges::find(said, bubble.ChatText) == said.end())
                    said.push_back(bubble.ChatText);
        }
        return said;
    }
    void GetOn(Vec3 beside) {
        Put(beside, -90);
        // The ride may be away or moving, hence the many tries. Giving up is not reported here;
        // the expected lines are then missing.
        for (int i = 0; i < 1200 && !player.Get<Sit>()->m_Active; ++i) Press("Action");
    }

    Object& player = *System().m_Character;
};

using Lines = std::vector<std::string>;

TEST_F(RideTalkTest, RidersCryOutAlongTheWayAndAreGladAfterwards) {
    auto& status = *player.Get<CharacterStatus>();
    // The lines below are those of a character with this value.
    ASSERT_EQ(status.Sex, 1);
    const struct {
        const char* name;
        Vec3 beside;
        float seconds;
        Lines said;
    } kRides[] = {
        {"free fall",
         {-174, 7.8f, -179.6f},
         48,
         {"We're so high up!", "Eeeeeek!!", "Ahh, that was so much fun!"}},
        {"coaster",
         {-197, 9.2f, -46},
         85,
         {"Here we go!", "Up, up, up!", "Here it comes! Here it COMES!!", "GYAAAAAAH!!",
          "We're going up AGAIN!?", "The sky's upside down! Ahaha!", "Wheeeee!",
          "Ahh, that was so much fun!"}},
    };
    for (const auto& ride : kRides) {
        SCOPED_TRACE(ride.name);
        // Set back for each ride, so that the gladness measured is from this one and not left from
        // the last.
        status.isMood = 0;
        GetOn(ride.beside);
        EXPECT_EQ(Listen(ride.seconds), ride.said);
        EXPECT_GT(status.isMood, 0);
        Walk(0.7f, -1);
        Frames(40);
    }
    Put({-82, 7.8f, -203}, 180); // before the balloon
    // The balloon has no button: one walks in.
    Walk(1.6f);
    EXPECT_EQ(Listen(135), Lines({"We're so high up!", "Ahh, that was so much fun!"}));
}

TEST_F(RideTalkTest, ThePlatformHurtsOnlyThoseBelowIt) {
    const auto& health = *player.Get<Health>();
    const float whole = health.m_CurrentHealth;
    const Vec3 below{-174, 8, -182.5f};
    auto& platform = *game.world.FindFirst<YuenchiFreeFallNoribaMove>();
    const Object& cage = *game.world.Find("YuenchiFreeFallCage");
    Put({-174, 7.8f, -176}, 180);
    // Gives up silently after 1800 frames, a minute; what is expected afterwards has to notice.
    const auto waitFor = [&](auto is) {
        for (int i = 0; i < 30 * 60 && !is(); ++i) Frames(1);
    };
    // The order picks the moment. KeepOut is looked at only once the cage has been above 44 m, and
    // the player then steps below while it is off.
    waitFor([&] { return cage.Position().y > 44; });
    waitFor([&] { return !platform.KeepOut->IsActive(); });
    EXPECT_EQ(health.m_CurrentHealth, whole);
    Put(below, 180);
    waitFor([&] { return platform.KeepOut->IsActive(); });
    // It has to hurt by more than 15, yet leave the player alive.
    EXPECT_LT(health.m_CurrentHealth, whole - 15);
    EXPECT_TRUE(health.IsAlive());
    Live(6, 1 / 30.f);
    // From -182.5 the player has been moved out by almost two metres without walking.
    EXPECT_GT(player.Position().z, -180.6f) << "is out again";
}

} // namespace
