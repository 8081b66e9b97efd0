// What follows a knock-out: officers for others, a question for the player.
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/clock/TownClock.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "core/menus/Menus.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"

// Knocks people out or strikes them, lets the town run, and checks who comes, who calms down and
// what the player is asked or told. KnockOut and Strike bring about the event and already live
// through its first seconds, so the checks can follow directly. Officers on call are read from the
// PoliceManager's list, while the window for a fallen player is worked by clicks. The last tests
// turn to a sleeping giant and to the dealer at the harbour.
class PoliceTest : public TownTest {
protected:
    static constexpr float kDownFor = 5.5f; // seconds

    void Live(float seconds) { Frames(int(seconds * 30)); }
    // Sets health to zero and calls Die itself, so the fall does not depend on how much a blow
    // would take. The 5.5 seconds afterwards are 165 frames. Somebody may be named as their own
    // attacker, as the tests of the fallen player do.
    void KnockOut(Object& who, Object& by) {
        auto& health = *who.Get<Health>();
        health.SetHealthAmount(0);
        health.Die(who.Position(), {}, &by);
        Live(kDownFor);
    }
    // In front of the player.
    void Strike(Object& who) {
        Put(who.Position() - who.Forward() * 2, 0);
        // One point is enough to anger somebody without bringing them down.
        who.Get<Health>()->Damage({.amount = 1, .position = who.Position(), .attacker = &player});
        Live(0.5f);
    }
    static bool IsAngry(const Object& who) { return who.Get<CharacterAI>()->isAttacker(); }
    // Sets the count by hand, which spares a test the wait until somebody has lain long enough to
    // be called again.
    static void LieLong(Object& who) { who.Get<RagdollGenerater>()->RagdollCount = 5; }
    // Tests before each step of 0.1 seconds and once more at the end, so a condition met in the
    // last step still counts. It is asked again after it has come true, so it should change
    // nothing itself.
    template <class F> bool HappensWithin(float seconds, F condition) {
        for (float t = 0; t < seconds && !condition(); t += 0.1f) Live(0.1f);
        return condition();
    }

    // Stays with the character played at the start, even when the lead passes to somebody else.
    Object& player = *System().m_Character;
    PoliceManager& police = *PoliceManager::Instance();
    CanvasPlayVideoAd& window = *CanvasPlayVideoAd::Instance();
};

TEST_F(PoliceTest, FallenOfficersAreAvengedThreeTimesADay) {
    Object& first = *StudentManager::Instance()->Polices[0];
    KnockOut(first, player);
    ASSERT_EQ(police.PoliceObjs.size(), 2u) << "a man and a woman";
    // These refer to the officers themselves and not to places in the list, so they hold while it
    // grows from two to four.
    Object &man = *police.PoliceObjs[0], &woman = *police.PoliceObjs[1];
    EXPECT_EQ(man.Get<CharacterAI>()->GetAttacker(), &player);
    KnockOut(man, player);
    EXPECT_EQ(police.PoliceObjs.size(), 4u) << "he has not lain long enough";
    LieLong(man);
    KnockOut(woman, player);
    EXPECT_EQ(police.PoliceObjs.size(), 4u);
    EXPECT_TRUE(IsAngry(man)) << "who has slept it off comes again";
    // She has now lain long enough too, so only the day's limit can keep her down. Three falls
    // have been answered: the first with a pair, the man's with a second pair, the woman's with
    // the man's return.
    LieLong(woman);
    KnockOut(man, player);
    EXPECT_FALSE(woman.Get<CharacterAI>()->IsAlive()) << "enough for today";
    police.ResetPoliceMaxCnt();
    KnockOut(first, player);
    EXPECT_TRUE(woman.Get<CharacterAI>()->IsAlive()) << "tomorrow is another day";
}

// Where weapons are toys, everybody sleeps on a futon.
TEST_F(PoliceTest, OfficersOnCallComeAgainOnceTheyHaveSleptItOff) {
    SettingManager::Instance()->FunnyMode = true;
    // Enough to outlast angry officers for the minute and a half that follows.
    player.Get<Health>()->m_CurrentHealth = 1e6f;
    KnockOut(*StudentManager::Instance()->Polices[0], player);
    ASSERT_EQ(police.PoliceObjs.size(), 2u);
    Object &man = *police.PoliceObjs[0], &woman = *police.PoliceObjs[1];
    KnockOut(man, player);
    for (CharacterAI* each : game.world.FindAll<CharacterAI>()) // nobody else is to fall
        if (each->isAttacker() && each->IsAlive()) each->ResetAim();
    // Waits in full instead of using LieLong. Even then he stays down, for it takes another
    // officer's fall to call him.
    Live(90);
    EXPECT_FALSE(man.Get<CharacterAI>()->IsAlive());
    KnockOut(woman, player);
    EXPECT_TRUE(man.Get<CharacterAI>()->IsAlive());
    EXPECT_TRUE(IsAngry(man));
}

TEST_F(PoliceTest, OfficersOnCallGoOnceItIsOverAndNobodyLooksAndComeAgain) {
    constexpr Vec3 kStreet{82, 0, -60}, kLake{780, 24, 1490};
    Object& first = *StudentManager::Instance()->Polices[0];
    player.Get<Health>()->m_CurrentHealth = 1e6f;
    // Two ways of not being looked at: in the first round the player leaves, in the second they
    // stay and the hours pass. The second round also shows that the officers come back after
    // having gone.
    for (const bool areHoursSkipped : {false, true}) {
        SCOPED_TRACE(areHoursSkipped);
        Put(kStreet, 0);
        KnockOut(first, player);
        // Still two in the second round: the pair that left does not add to the list.
        ASSERT_EQ(police.PoliceObjs.size(), 2u);
        Object &man = *police.PoliceObjs[0], &woman = *police.PoliceObjs[1];
        EXPECT_TRUE(IsAngry(man) && IsAngry(woman));
        man.Get<CharacterAI>()->MoveWithNavMesh(kStreet + Vec3{0, 0, 5});
        // Being calm is only half of it. The check that follows shows that they stay as long as
        // they are seen.
        for (Object* each : {&man, &woman}) each->Get<CharacterAI>()->ResetAim();
        Live(2);
        EXPECT_TRUE(man.IsActive()) << "before the player's eyes";
        if (areHoursSkipped)
            System().clock->JumpBy(At(6));
        else
            Put(kLake, 0);
        Live(2);
        EXPECT_FALSE(man.IsActive() || woman.IsActive());
    }
}

TEST_F(PoliceTest, TheFallenPlayerIsAskedUntilSomebodyIsUp) {
    KnockOut(player, player);
    ASSERT_TRUE(window.IsOpen());
    // Opening the settings has to hide the question without answering it, and going back has to
    // bring it up again.
    System().menus->ShowGameSetting();
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
    System().menus->SettingBack();
    Live(0.2f);
    ASSERT_TRUE(window.IsOpen()) << "it waits behind the menu";
    Click("down.wake");
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_TRUE(player.Get<Health>()->IsAlive());

    Live(2.5f); // nothing can hurt somebody who has just got up
    KnockOut(player, player);
    // Rising by other means than the window's own button has to close it as well.
    player.Get<CharacterRespawner>()->SpawnThere(); // by a friend
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
}

TEST_F(PoliceTest, SomebodyElseIsPlayedWhileTheFallenGetsUp) {
    KnockOut(player, player);
    Click("menu.change");
    Live(0.2f);
    Click("answer1");
    Live(0.2f);
    EXPECT_FALSE(window.IsOpen());
    EXPECT_NE(System().m_Character, &player);
    // Nobody wakes the one left behind, who has to get up unaided while another is played.
    Live(kDownFor);
    EXPECT_TRUE(player.Get<Health>()->IsAlive());
}

TEST_F(PoliceTest, AMistCalmsTheOfficerWhomThePlayerHasStruck) {
    Object& officer = *StudentManager::Instance()->Polices[1];
    Strike(officer);
    ASSERT_TRUE(IsAngry(officer));
    auto& status = *player.Get<CharacterStatus>();
    const auto mist = ItemManager::Instance()->Find("CalmdownMist");
    ASSERT_TRUE(status.AddItem(mist));
    // The item just added is the last in the list. A copy of its pointer is passed, so the item
    // lives on even if using it takes it off the list.
    UseItem(status, std::shared_ptr(status.items->back()));
    Live(1);
    EXPECT_FALSE(IsAngry(officer));
}

TEST_F(PoliceTest, TheGiantSleepsUntilHeIsHitAndAfterwardsAgain) {
    Object& giant = *game.world.Find("MobMan_Netaro");
    const auto sleeps = [&] { return giant.Get<GenericAnime>()->GetBaseState() == "sit_agura"; };
    Put(giant.Position() + Vec3{-5, 0, 0}, 90);
    Live(2);
    ASSERT_TRUE(sleeps());
    ASSERT_FALSE(IsAngry(giant));
    // Taken before the blow, as the jump is measured against it.
    const float ground = giant.Position().y;
    Strike(giant);
    EXPECT_TRUE(IsAngry(giant));
    // A jump is soon over, so the height is polled instead of being read once at a fixed moment.
    EXPECT_TRUE(HappensWithin(4, [&] { return giant.Position().y > ground + 0.3f; })) << "jumps";
    Put(PointNamed("warp.school").Position(), 0); // runs away
    // Both are asked for, since calming down alone would not show that he has gone back to sleep.
    EXPECT_TRUE(HappensWithin(60, [&] { return !IsAngry(giant) && sleeps(); }));
}

TEST_F(PoliceTest, TheDealerComesToTheHarbourOnceThePlayerHasAToyToLoad) {
    const StudentManager& town = *StudentManager::Instance();
    Live(2.5f); // what one has by then is no news
    EXPECT_FALSE(town.isVisibleWeaponShop());
    auto& inventory = *player.Get<Inventory>();
    inventory.PickupItem(inventory.Types->Find("Pistol")->m_ID, 1, false, false);
    Live(1.5f);
    EXPECT_TRUE(town.isVisibleWeaponShop());
    EXPECT_NE(System().messages->Notice(), "") << "and the player is told";
}

TEST_F(PoliceTest, TheDealerIsNewsOnceHoweverOftenThePlayerIsAnOfficer) {
    const std::string news = Localize::FindKey("港に武器商人が現れた！弾が切れたら行ってみよう！");
    // Changes clothes, gives the town 1.5 seconds to notice, and tells whether the dealer is
    // there.
    const auto wear = [&](Cloth cloth) {
        player.Get<CharacterAI>()->ChangeCloth(cloth, false);
        Live(1.5f);
        return StudentManager::Instance()->isVisibleWeaponShop();
    };
    Live(2.5f);
    for (const bool isFirst : {true, false}) {
        EXPECT_TRUE(wear(Cloth::Keikan));
        // The dealer comes in both rounds, but the notice may show the news only in the first.
        EXPECT_EQ(System().messages->Notice() == news, isFirst);
        EXPECT_FALSE(wear(Cloth::Yukata));
        // Leaves time for the first notice to go, or the second round would still read it.
        Live(20);
    }
}
