// Two skeletons in the waterway, whom the player wakes.
#include "Town.h"
#include "core/trophies/TrophyManager.h"
#include "events/waterway/SuiroGaikotuManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"

namespace {

constexpr Vec3 kWater{291, -0.8f, 55}, kAway{250, 5, 60};

class WaterwayBonesTest : public TownTest {
protected:
    // The frames after the arrival give the skeletons time to appear.
    void Wade() {
        Put(kWater, 0);
        Frames(60);
    }
    // The damage names the player as attacker, and the 40 frames let the fall take effect before
    // anything is checked.
    void Beat(size_t which) {
        Object& one = *bath.cast.members[which];
        one.Get<Health>()->Damage(
            {.amount = 1000, .position = one.Position(), .attacker = &player});
        Frames(40);
    }
    static bool HasWon() {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::SuiroGaikotu);
    }

    SuiroGaikotuManager& bath = *SuiroGaikotuManager::Instance();
    Object& player = *System().m_Character;
};

TEST_F(WaterwayBonesTest, SilverAndGoldRiseAtAnyHourAndBothMustFall) {
    EXPECT_TRUE(bath.cast.members.empty());
    Wade();
    ASSERT_EQ(bath.cast.members.size(), 2u);
    player.Get<Health>()->m_Muteki = true;
    Frames(90);
    EXPECT_TRUE(bath.cast.members[1]->Get<CharacterAI>()->isAttacker()) << "it is his gold";
    // Leaving before both have fallen must not use the meeting up: the same two are there on the
    // next visit, at another hour.
    Put(kAway, 0);
    game.JumpTo("Tue 03:00");
    Wade();
    ASSERT_EQ(bath.cast.members.size(), 2u) << "they wait";
    Beat(0);
    EXPECT_FALSE(HasWon());
    Beat(1);
    EXPECT_TRUE(HasWon());
    // After the victory, going away clears the cast, and wading in again must not fill it.
    Put(kAway, -90);
    Frames(60);
    EXPECT_TRUE(bath.cast.members.empty());
    Wade();
    EXPECT_TRUE(bath.cast.members.empty()) << "once in a game";
}

} // namespace
