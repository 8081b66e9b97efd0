// Zozar Aviv's runaway brushes, from the first talk to the reward.
#include "TownLife.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "events/robbers/GoutouManager.h"
#include "events/scrubs/ScrubManager.h"

namespace {

// Follows the search for the brushes from its owner's first talk to her reward, and checks that a
// robbery calls it off. Everything goes through talks with the same girl, so their order counts:
// the first is only closed, the second offers the search as answer1, and one after the last brush
// pays.
class ScrubsTest : public TownLifeTest {
protected:
    static int Purse() { return System().m_CharacterStatus->Money; }
    void TalkToOwner() { TalkTo("MobGirl_Zeruv_139"); }
};

TEST_F(ScrubsTest, TheirOwnerPaysWhoeverBringsBackAllTen) {
    const ScrubManager& brushes = *ScrubManager::Instance();
    TalkToOwner();
    Click("close"); // of her congratulations
    TalkToOwner();
    Click("answer1");
    EXPECT_TRUE(CanClick("collection"));
    // Starts 1.3 metres before each hiding place and walks into it. Count has to match the index
    // each time, so no brush may count twice or be missed.
    for (size_t i = 0; i < brushes.SpawnPoints.size(); ++i) {
        EXPECT_EQ(brushes.Count, int(i));
        const Vec3 hiding = brushes.SpawnPoints[i]->Position();
        Put(hiding + Vec3{0, 0, -1.3f}, 0);
        Walk(0.7f);
    }
    const int purse = Purse();
    TalkToOwner();
    EXPECT_EQ(Purse(), purse + 10'000);
    EXPECT_TRUE(HasWon(Trophy::ID::ScrubCollect));
    Frames(40);
    EXPECT_FALSE(CanClick("collection"));
    TalkToOwner();
    EXPECT_TRUE(CanClick("talk.Hello"));
}

TEST_F(ScrubsTest, WhoeverChasesRobbersInsteadIsRemindedOfNoBrushes) {
    const ChatEvent& owner = *game.world.Find("MobGirl_Zeruv_139", Among::All)->Get<ChatEvent>();
    TalkToOwner();
    Click("close");
    // Read before she is given an answer, as accepting changes the greeting and the robbery has to
    // bring this one back.
    const std::string greeting = owner.str_Aisatu;
    TalkToOwner();
    Click("answer1");
    EXPECT_NE(owner.str_Aisatu, greeting);
    GoutouManager::Instance()->EventStart(1);
    EXPECT_EQ(owner.str_Aisatu, greeting);
    TalkToOwner();
    EXPECT_TRUE(CanClick("answer1"));
}

} // namespace
