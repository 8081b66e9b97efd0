// The afternoon on which the convenience store is full of moths.
#include "TownLife.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "world/breaking/ShopDestroyTrigger.h"

namespace {

// kSchool is about 140 away from the aisle, which takes the player well out of the store.
constexpr Vec3 kAisle{-13.5f, 0.12f, -21}, kCounter{-16.3f, 0.12f, -24}, kSchool{60, 0, 100};

class MothsTest : public TownLifeTest {
protected:
    // 15.6 is 15:36, within the moths' hours from 15:30 to 17:00.
    MothsTest() { Be(15.6); }

    // Sets the clock outright instead of letting the hours pass. The frames afterwards go twice
    // through the frame slots, so that whatever takes its turn in one of them has noticed the new
    // time.
    void Be(double hour, int day = 0) {
        game.clock.Day = day;
        game.clock.Seconds = hour * 3600;
        Frames(2 * SystemManager::kFrameSlots);
    }
    std::vector<GaAI_Conveni*> Moths() { return game.world.FindAll<GaAI_Conveni>(); }
    // The moths come one after another; 13 seconds are enough for the eleven of them.
    void EnterStore() {
        Put(kAisle, -90);
        Frames(30 * 13);
    }

    // Initialised after the base class and before the constructor's body, so the base must have
    // filled the StudentManager by then.
    const Ref<Object> clerk = StudentManager::Instance()->Clerks[5];
};

// Follows the whole event: the notice on entering, eleven moths, the clerk's changed greeting and
// the disabled shelves, then the trophy and her liking. Once it is won, the moths stay away on the
// next day too.
TEST_F(MothsTest, WhoeverSlapsThemAllHasAFriendBehindTheCounter) {
    const std::string greeting = clerk->Get<ChatEvent>()->str_Aisatu;
    auto& things = *game.world.FindFirst<ShopDestroyTrigger>();
    EXPECT_TRUE(Moths().empty());
    Put(kAisle, -90);
    EXPECT_NE(System().messages->Notice(), "");
    Frames(30 * 13);
    EXPECT_EQ(Moths().size(), 11u);
    EXPECT_NE(clerk->Get<ChatEvent>()->str_Aisatu, greeting);
    EXPECT_FALSE(things.IsEnabled());
    // The limit lets a missing trophy end in a failed check below instead of an endless loop.
    for (int i = 0; i < 200 && !HasWon(Trophy::ID::Event_Ga); ++i) SlapMoth();
    Frames(2 * SystemManager::kFrameSlots);
    EXPECT_TRUE(HasWon(Trophy::ID::Event_Ga));
    EXPECT_GE(clerk->Get<CharacterStatus>()->LikingOf(System().m_CharacterStatus->ID), 30);
    EXPECT_TRUE(things.IsEnabled());
    Frames(30 * 4);
    EXPECT_EQ(clerk->Get<ChatEvent>()->str_Aisatu, greeting);
    Be(17.1);
    EXPECT_TRUE(Moths().empty());
    Be(15.6, 1);
    Frames(60);
    EXPECT_TRUE(Moths().empty()) << "they never come again";
}

TEST_F(MothsTest, TheClerkComplainsAlsoToWhoeverSheHasGreetedBefore) {
    // Makes one visit, with a long absence before it, and returns what the clerk's bubble says
    // after a second, or an empty text if she is silent.
    const auto welcome = [&] {
        Put(kSchool, 0);
        Frames(30 * 16); // nobody greets all the time
        Put(kCounter, -90);
        Frames(30);
        for (const ChatHP_UI& bubble : System().bubbles->chatUI)
            if (!bubble.IsFree() && bubble.m_Character == clerk) return bubble.ChatText;
        return std::string();
    };
    const std::string complaint = Localize::FindChat("ガがいっぱいで大変！");
    Be(15);
    EXPECT_NE(welcome(), complaint);
    Be(15.6);
    EXPECT_EQ(welcome(), complaint);
    EXPECT_EQ(welcome(), complaint) << "with each visit";
}

TEST_F(MothsTest, TheBeatenDropToTheFloorAndAreGoneSoon) {
    EnterStore();
    GaAI_Conveni& moth = *Moths().front();
    // High above the floor, so that there is a real fall to check.
    moth.object->SetPosition(kAisle + Vec3{-0.5f, 1.5f, 0});
    moth.object->Get<Health>()->InstantDeath();
    Frames(30 * 5);
    constexpr float kLowestBoard = 0.2f; // of a shelf: some drop onto it
    EXPECT_LT(moth.object->Position().y, kAisle.y + kLowestBoard);
    Frames(30 * 6);
    EXPECT_EQ(Moths().size(), 10u);
}

// Unlike after a victory, an event that merely ran out leaves no trophy, gives the clerk her
// greeting back and starts in full on the next day.
TEST_F(MothsTest, TheyGoAtTheirHourAndComeAgainTheNextDay) {
    const std::string greeting = clerk->Get<ChatEvent>()->str_Aisatu;
    Put(kAisle, -90);
    Frames(60);
    EXPECT_FALSE(Moths().empty());
    Put(kSchool, 0);
    Be(17.1); // in the middle of their coming
    Frames(60);
    EXPECT_TRUE(Moths().empty());
    EXPECT_EQ(clerk->Get<ChatEvent>()->str_Aisatu, greeting);
    EXPECT_FALSE(HasWon(Trophy::ID::Event_Ga));
    Be(15.6, 1);
    EnterStore();
    EXPECT_EQ(Moths().size(), 11u);
}

TEST_F(MothsTest, OnlyWhoeverIsStillAtItAtTheEndIsTold) {
    const std::string name = Localize::FindKey("event.moths"),
                      end = Localize::FindKey("event.over", name) + "\n15:30-17:00";
    // The flag also serves as the day: without slaps on day 0, with a slap on day 1, so the second
    // round gets an event of its own.
    for (const bool slaps : {false, true}) {
        Be(15.6, slaps);
        EnterStore();
        if (slaps)
            Moths().front()->object->Get<Health>()->Damage(
                {.amount = 1, .attacker = System().m_Character.Get()});
        Be(17.01, slaps);
        // Waits up to a minute, second by second, because other notices may come first. Without
        // slaps the whole minute has to pass without this one.
        for (int i = 0; i < 60 && System().messages->Notice() != end; ++i) Frames(30);
        EXPECT_EQ(System().messages->Notice() == end, slaps);
    }
}

// Removing the moths by the setting must not count as a victory. The event goes on the same day as
// soon as enemies are wanted again.
TEST_F(MothsTest, WhoeverWantsNoEnemiesIsSparedThem) {
    EnterStore();
    SettingManager::Instance()->EnemyOFF = true;
    Frames(2 * SystemManager::kFrameSlots);
    EXPECT_TRUE(Moths().empty());
    EXPECT_FALSE(HasWon(Trophy::ID::Event_Ga));
    SettingManager::Instance()->EnemyOFF = false;
    EnterStore();
    EXPECT_EQ(Moths().size(), 11u);
}

// Ten o'clock is outside the moths' hours, when the shelves can be damaged.
TEST_F(MothsTest, TheClerkMindsHerShelvesEveryDay) {
    Be(10);
    Put(kAisle, -90);
    auto& things = *game.world.FindFirst<ShopDestroyTrigger>();
    for (const int day : {0, 1}) {
        // The first round jumps by nothing, the second by 24 hours.
        System().clock->JumpBy(day * At(24));
        Frames(2 * SystemManager::kFrameSlots);
        auto& mind = *clerk->Get<CharacterAI>();
        // Forgets the attacker of the day before; otherwise the second round would pass without a
        // new reaction.
        mind.ResetAim();
        things.Damage({.amount = 5, .attacker = System().m_Character.Get()});
        EXPECT_EQ(mind.GetAttacker(), System().m_Character) << "day " << day;
        Frames(30);
        if (CanClick("done")) Click("done"); // of a trophy for rascals
    }
}

} // namespace
