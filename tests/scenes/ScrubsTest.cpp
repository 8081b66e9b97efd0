// Zozar Aviv's runaway brushes, from the first talk to the reward.
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/scrubs/ScrubManager.h"

namespace {

class ScrubsTest : public TownTest {
protected:
    static int Purse() { return System().m_CharacterStatus->Money; }
    void TalkToOwner() {
        const Object& owner = *game.world.Find("MobGirl_Zeruv_139");
        Put(owner.ToWorld({0, 0, 1.1f}), owner.Angles().y + 180);
        Press("Talk");
    }
};

TEST_F(ScrubsTest, TheirOwnerPaysWhoeverBringsBackAllTen) {
    const ScrubManager& brushes = *ScrubManager::Instance();
    TalkToOwner();
    Click("close"); // of her congratulations
    TalkToOwner();
    Click("answer1");
    EXPECT_TRUE(CanClick("collection"));
    for (size_t i = 0; i < brushes.SpawnPoints.size(); ++i) {
        EXPECT_EQ(brushes.Count, int(i));
        const Vec3 hiding = brushes.SpawnPoints[i]->Position();
        Put(hiding + Vec3{0, 0, -1.3f}, 0);
        Walk(0.7f);
    }
    const int purse = Purse();
    TalkToOwner();
    EXPECT_EQ(Purse(), purse + 10'000);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::ScrubCollect));
    Frames(40);
    EXPECT_FALSE(CanClick("collection"));
    TalkToOwner();
    EXPECT_TRUE(CanClick("talk.Hello"));
}

} // namespace
