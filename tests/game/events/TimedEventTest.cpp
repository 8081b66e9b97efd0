/*
 * Takes a small event through its evening: it is announced, comes when the player is on its stage,
 * is won when its whole cast has fallen, and goes at its hour. Fair supplies the plan, the clowns
 * and a count of wins, while TimedEvent decides when they are used. The tests set the clock and
 * the player's place and then let frames pass, since the event notices changes only as the game
 * runs.
 */
#include "events/kit/TimedEvent.h"
#include "core/messages/Messages.h"
#include "core/population/Population.h"
#include "engine/Game.h"
#include "game/Centre.h"
#include "kit/characters/Health.h"
#include "npc/IsRendered.h"
#include "persistence/settings/SettingManager.h"

namespace {

// The stage is a box from 10 to 20 in x and z, so the tests use {15, 0, 15} as a place on it and
// {0, 0, 0} as one away from it.
constexpr TimedEvent::Plan kFair{.slot = FrameSchedule::Slot::Chapel,
                                 .hours = {At(18), At(21)},
                                 .stage = {{10, -1, 10}, {20, 5, 20}},
                                 .trophy = Trophy::ID::Event_Wedding1,
                                 .told = TimedEvent::Told::Once,
                                 .title = "ウエディングチャペルで挙式!",
                                 .isOfEnemies = true};

class Fair : public ComponentOf<Fair, TimedEvent> {
public:
    int won = 0;
    bool isInUse = false;

    const Plan& ItsPlan() const override { return kFair; }
    // The clowns come a second apart, which gives the tests a time when the cast is not yet
    // complete.
    Routine CharacterShow() override {
        for (int i = 0; i < 3; ++i) {
            Object& clown = object->AddChild("Clown");
            clown.Add<Health>();
            cast.members.emplace_back(clown);
            cast.MustFall(clown);
            co_await Seconds(1);
        }
    }
    // The base is asked first, so it does its part of the hiding even while isInUse holds back the
    // end.
    bool CharacterHide() override { return TimedEvent::CharacterHide() && !isInUse; }
    void Won() override { ++won; }
};

class TimedEventTest : public CentreTest {
protected:
    TimedEventTest() {
        system.object->Add<Population>().MakeGroups(game.world.Add("People"));
        Be({15, 0, 15});
    }
    void Be(Vec3 at) { player.SetPosition(at); }
    void At(double hour, int day = 0) {
        game.clock.Day = day;
        game.clock.Seconds = hour * 3600;
        // The event has its turn in a frame slot, so two full rounds make sure that it has seen
        // the new hour.
        Frames(SystemManager::kFrameSlots * 2);
    }
    void BeatAll() {
        for (const Ref<Object>& clown : fair.cast.members) clown->Get<Health>()->InstantDeath();
        Frames(SystemManager::kFrameSlots * 2);
    }
    bool HasTrophy() { return TrophyManager::Instance()->MissionCheck(kFair.trophy); }

    Fair& fair = game.world.Add("Fair").Add<Fair>();
};

TEST_F(TimedEventTest, ComesToWhoeverIsThereAndGoesAtItsHour) {
    At(17.9);
    EXPECT_FALSE(fair.Showed);
    EXPECT_EQ(system.messages->Notice(), "");
    Be({0, 0, 0});
    At(18.1);
    EXPECT_FALSE(fair.Showed);
    EXPECT_NE(system.messages->Notice(), "") << "it is told everywhere";
    Be({15, 0, 15});
    At(18.2);
    Frames(60);
    EXPECT_EQ(fair.cast.members.size(), 3u);
    // Once it has come, it stays until its hour is over, even if the player leaves the stage.
    Be({0, 0, 0});
    At(20.9);
    EXPECT_TRUE(fair.Showed);
    At(21.1);
    EXPECT_FALSE(fair.Showed);
    EXPECT_TRUE(fair.object->Children().empty());
}

TEST_F(TimedEventTest, ItsNoticeDoesNotOutlastIt) {
    Be({0, 0, 0});
    // The orders cover the whole time of the event, so its notice must not turn up when they end
    // after 21.
    system.messages->GiveOrders("Catch them!");
    At(20.9);
    At(21.1);
    system.messages->EndOrders();
    Frames(2);
    EXPECT_EQ(system.messages->Notice(), "");
}

TEST_F(TimedEventTest, IsWonWhenAllHaveComeAndFallen) {
    // Set without At, so that single frames can stop the test as soon as two of the three clowns
    // are there.
    game.clock.Seconds = 18.5 * 3600;
    while (fair.cast.members.size() < 2) Frames(1);
    for (const Ref<Object>& clown : fair.cast.members) clown->Get<Health>()->InstantDeath();
    Frames(SystemManager::kFrameSlots);
    EXPECT_EQ(fair.won, 0) << "one is still to come";
    Frames(60);
    // One who fell and is gone still counts as beaten, so the win must come all the same.
    fair.cast.members[0]->Destroy(); // has vanished
    BeatAll();
    EXPECT_EQ(fair.won, 1);
    EXPECT_TRUE(HasTrophy());
}

TEST_F(TimedEventTest, WhoeverLeavesOnTheirFeetHasNotBeenBeaten) {
    for (const bool isLastOneBeaten : {false, true}) {
        // The flag serves as the day too: the second round is on day 1 and so begins with a new
        // cast.
        At(19, isLastOneBeaten);
        Frames(120);
        std::vector<Ref<Object>>& clowns = fair.cast.members;
        ASSERT_EQ(clowns.size(), 3u);
        // Someone in view may not be taken away, so LeaveUnseen cannot finish and returns false.
        clowns[0]->Add<IsRendered>()._isRendered = true; // the player looks at this one
        clowns[0]->Get<Health>()->InstantDeath();
        clowns[1]->Get<Health>()->InstantDeath();
        if (isLastOneBeaten) clowns[2]->Get<Health>()->InstantDeath();
        EXPECT_FALSE(fair.cast.LeaveUnseen());
        Frames(1);
        // The third clown is out of view and may leave, but leaving unbeaten must not count as a
        // fall.
        EXPECT_EQ(fair.cast.HasFallen(), isLastOneBeaten);
    }
}

TEST_F(TimedEventTest, IsCalledOffInTheMiddle) {
    game.clock.Seconds = 18.5 * 3600;
    while (fair.cast.members.empty()) Frames(1);
    At(22);
    // Time enough for another clown to appear if the show were still going on after its end.
    Frames(120);
    EXPECT_TRUE(fair.object->Children().empty());
    EXPECT_EQ(fair.won, 0);
}

TEST_F(TimedEventTest, IsNewTheNextEvening) {
    At(19);
    Frames(120);
    BeatAll();
    At(19.5, 1);
    Frames(120);
    EXPECT_FALSE(fair.Clear);
    EXPECT_FALSE(fair.cast.HasFallen());
    BeatAll();
    EXPECT_EQ(fair.won, 2);
}

TEST_F(TimedEventTest, BeginsAnewOnceNothingOfItIsInUse) {
    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
    At(19);
    // Without enemies the event has to go, but isInUse keeps it from finishing. Enemies are back
    // by 19.2, yet it stays shown with an empty cast until it is released, and only then sends
    // three new clowns.
    fair.isInUse = settings.EnemyOFF = true;
    At(19.1);
    settings.EnemyOFF = false;
    At(19.2);
    EXPECT_TRUE(fair.Showed && fair.cast.members.empty());
    fair.isInUse = false;
    At(19.3);
    Frames(120);
    EXPECT_EQ(fair.cast.members.size(), 3u);
}

TEST_F(TimedEventTest, StaysAwayWithTheEnemies) {
    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
    settings.EnemyOFF = true;
    At(19);
    EXPECT_FALSE(fair.Showed);
    settings.EnemyOFF = false;
    At(19);
    EXPECT_TRUE(fair.Showed);
}

} // namespace
