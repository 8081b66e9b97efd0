// A bout in the kick-boxing gym.
#include "SaidBy.h"
#include "Town.h"
#include "conversation/Talker.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/boxing/KickBoxingManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"

namespace {

// Door and ring are some five metres apart, both in the gym. The street is nearly 190 metres off,
// far enough for the fighters to be taken away.
constexpr Vec3 kDoor{-30, 0.2f, 92}, kRing{-35, 0.2f, 93.5f}, kStreet{82, 0, -60};

// Begins at the door and waits two seconds for the fighters to appear. Fights and Beat use them
// without a check, so the player has to be near the gym whenever they are called.
class KickBoxingTest : public TownTest {
protected:
    KickBoxingTest() {
        Put(kDoor, -90);
        Frames(60);
    }
    // Four seconds are enough for the greeting to pass and the first fighter to attack.
    void StepIn() {
        Put(kRing, -90);
        Frames(30 * 4);
    }
    bool Fights(size_t which) { return bout.Members[which]->Get<CharacterAI>()->isAttacker(); }
    // Fells a fighter at once instead of boxing it out; the three frames let the bout take note
    // before anything is asked.
    void Beat(size_t which) {
        bout.Members[which]->Get<Health>()->InstantDeath();
        Frames(3);
    }
    static bool HasTrophy() { return TrophyManager::Instance()->MissionCheck(Trophy::ID::KickBox); }

    KickBoxingManager& bout = *KickBoxingManager::Instance();
};

TEST_F(KickBoxingTest, WhoeverBeatsBothIsThankedAndMayComeAgainTomorrow) {
    ASSERT_TRUE(bout.Members[0] && bout.Members[1]);
    EXPECT_FALSE(bout.EventBegined);
    StepIn();
    EXPECT_TRUE(Fights(0));
    EXPECT_FALSE(Fights(1)) << "waits for his turn";
    Beat(0);
    // The second fighter needs a moment before he takes his turn; three seconds cover it.
    Frames(90);
    EXPECT_FALSE(HasTrophy());
    EXPECT_TRUE(Fights(1));
    Beat(1);
    EXPECT_TRUE(HasTrophy());
    // Twelve seconds later both must be up again and peaceful, no longer tagged as enemies, or the
    // player could not talk to them.
    Frames(30 * 12);
    for (const Ref<Object>& fighter : bout.Members) {
        EXPECT_TRUE(fighter->Get<Health>()->IsAlive());
        EXPECT_FALSE(fighter->Get<CharacterAI>()->isAttacker());
        EXPECT_NE(fighter->tag, "Enemy");
    }
    Put(kDoor, -90);
    StepIn();
    EXPECT_FALSE(Fights(0)) << "once a day is enough";
    EXPECT_EQ(SaidBy(*bout.Members[1]), "Good bout! Come again tomorrow!");
    EXPECT_EQ(Talker::Of(*bout.Members[1]).Matter(), "Good bout! Come again tomorrow!");
    // A whole day on, at the same hour: what changes the words is the new day, not the time.
    System().clock->JumpBy(At(24));
    Frames(30);
    EXPECT_EQ(Talker::Of(*bout.Members[1]).Matter(), "Shake hands first!");
    Put(kStreet, 0);
    Frames(60);
    EXPECT_FALSE(bout.Members[0] || bout.Members[1]) << "nobody is there without the player";
    System().clock->JumpBy(At(24));
    Put(kDoor, -90);
    Frames(60);
    StepIn();
    // The fighters were gone in between, so this also shows that a bout works with those who have
    // come back.
    EXPECT_TRUE(Fights(0));
}

TEST_F(KickBoxingTest, WhoeverSkipsTheNightRightAfterABoutHasTheNextOne) {
    // How long the test waits after the second fall before it skips to the next day: five seconds
    // once, then one second twice.
    for (const int frames : {150, 30, 30}) { // they bow, or still lie there
        StepIn();
        for (const size_t which : {0, 1}) {
            ASSERT_TRUE(Fights(which));
            Beat(which);
            // After the first fall the wait is fixed, since the second fighter has to begin; the
            // wait that varies follows the second.
            Frames(which == 0 ? 90 : frames);
        }
        ASSERT_TRUE(HasTrophy());
        System().clock->JumpBy(At(24));
        Put(kDoor, -90);
    }
    StepIn();
    EXPECT_TRUE(Fights(0));
}

TEST_F(KickBoxingTest, WhoeverIsOnAMissionHasNoTimeForIt) {
    StepIn();
    EXPECT_TRUE(Fights(0));
    // The mission starts in the middle of a bout and must break it off, and afterwards keep a new
    // one from beginning.
    UFOMissionManager::Instance()->EventStart(2);
    Frames(3);
    EXPECT_FALSE(Fights(0));
    Put(kDoor, -90);
    StepIn();
    EXPECT_FALSE(bout.EventBegined);
}

TEST_F(KickBoxingTest, ABoutThatIsBrokenOffLeavesNoAnger) {
    StepIn();
    EXPECT_TRUE(bout.EventBegined);
    Put(kStreet, 0);
    Frames(60);
    EXPECT_FALSE(bout.EventBegined);
    EXPECT_FALSE(bout.Members[0]) << "nobody is there without the player";
    EXPECT_FALSE(HasTrophy());
    // Both members are null here, so the start has to give up quietly and leave no bout marked as
    // begun.
    bout.EventStart(); // with nobody in the ring
    EXPECT_FALSE(bout.EventBegined);
    Put(kDoor, -90);
    Frames(60);
    StepIn();
    EXPECT_TRUE(Fights(0));
    // Asks for both halves: the bout has ended and neither fighter is left attacking. Either could
    // hold without the other.
    const auto isOver = [&] { return !bout.EventBegined && !Fights(0) && !Fights(1); };
    System().clock->JumpBy(At(2));
    Frames(5);
    EXPECT_TRUE(isOver()) << "nobody boxes for hours";
    Put(kDoor, -90);
    StepIn();
    EXPECT_TRUE(Fights(0));
    // The player's own defeat ends a bout just as leaving or a jump of the clock does.
    System().m_Character->Get<Health>()->InstantDeath();
    Frames(5);
    EXPECT_TRUE(isOver());
}

TEST_F(KickBoxingTest, NobodyRunsAfterWhoeverWalksOutOfTheGym) {
    // Both places are outside the ring but near enough for the fighters to stay, unlike kStreet,
    // where they vanish and their anger with them.
    for (const Vec3 outside : {Vec3{-37, 0.2f, 75}, Vec3{-26, 0, 92}}) { // the gym is still there
        StepIn();
        // Both are set upon the player, even the one who waits for his turn, so calming the
        // current fighter alone would not be enough.
        for (const Ref<Object>& fighter : bout.Members)
            AttackStart(*fighter->Get<CharacterAI>(), *System().m_Character); // has been hit, too
        Put(outside, 0);
        EXPECT_FALSE(bout.EventBegined);
        EXPECT_FALSE(Fights(0) || Fights(1));
    }
}

} // namespace
