// What follows a knock-out: officers for others, a question for the player.
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "characters/RagdollGenerater.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "core/menus/Menus.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/school/StudentManager.h"

class PoliceTest : public TownTest {
protected:
    static constexpr float kDownFor = 5.5f; // seconds

    void Live(float seconds) { Frames(int(seconds * 30)); }
    void KnockOut(Object& who, Object& by) {
        auto& health = *who.Get<Health>();
        health.SetHealthAmount(0);
        health.Die(who.Position(), {}, &by);
        Live(kDownFor);
    }
    static void LieLong(Object& who) { who.Get<RagdollGenerater>()->RagdollCount = 5; }
    void Press(const char* button) {
        game.layers.Find<ui::Button>(button)->Press();
        Live(0.2f);
    }

    Object& player = *System().m_Character;
    PoliceManager& police = *PoliceManager::Instance();
    CanvasPlayVideoAd& window = *CanvasPlayVideoAd::Instance();
};

TEST_F(PoliceTest, FallenOfficersAreAvengedThreeTimesADay) {
    Object& first = *StudentManager::Instance()->Polices[0];
    KnockOut(first, player);
    ASSERT_EQ(police.PoliceObjs.size(), 2u) << "a man and a woman";
    Object &man = *police.PoliceObjs[0], &woman = *police.PoliceObjs[1];
    EXPECT_EQ(man.Get<CharacterAI>()->GetAttacker(), &player);
    KnockOut(man, player);
    EXPECT_EQ(police.PoliceObjs.size(), 4u) << "he has not lain long enough";
    LieLong(man);
    KnockOut(woman, player);
    EXPECT_EQ(police.PoliceObjs.size(), 4u);
    EXPECT_TRUE(man.Get<CharacterAI>()->IsAlive()) << "who has slept it off comes again";
    LieLong(woman);
    KnockOut(man, player);
    EXPECT_FALSE(woman.Get<CharacterAI>()->IsAlive()) << "enough for today";
    police.ResetPoliceMaxCnt();
    KnockOut(first, player);
    EXPECT_TRUE(woman.Get<CharacterAI>()->IsAlive()) << "tomorrow is another day";
}

TEST_F(PoliceTest, TheFallenPlayerIsAskedUntilSomebodyIsUp) {
    KnockOut(player, player);
    ASSERT_TRUE(window.IsOpen());
    System().menus->ShowGameSetting();
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
    System().menus->SettingBack();
    Live(0.2f);
    ASSERT_TRUE(window.IsOpen()) << "it waits behind the menu";
    Press("down.wake");
    EXPECT_FALSE(window.IsOpen());
    EXPECT_TRUE(player.Get<Health>()->IsAlive());

    Live(2.5f); // nothing can hurt somebody who has just got up
    KnockOut(player, player);
    player.Get<CharacterRespawner>()->SpawnThere(); // by a friend
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
}

TEST_F(PoliceTest, SomebodyElseIsPlayedWhileTheFallenGetsUp) {
    KnockOut(player, player);
    Press("menu.change");
    Press("answer1");
    EXPECT_FALSE(window.IsOpen());
    EXPECT_NE(System().m_Character, &player);
    Live(kDownFor);
    EXPECT_TRUE(player.Get<Health>()->IsAlive());
}
