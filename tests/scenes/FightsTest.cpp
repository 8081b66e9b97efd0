// Who stands up to the player, who runs, and how it ends.
#include "Guide.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "actions/Die.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "core/places/Places.h"
#include "core/places/TownMap.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Arms.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/FirstAid.h"
#include "npc/fights/Flight.h"
#include "npc/fights/PoliceManager.h"
#include "npc/following/Following.h"
#include "npc/school/InClass.h"
#include "npc/school/StudentManager.h"
#include "scenes/monkey/Order.h"

namespace {

// Nearly all fights are staged here. Meet puts the player on kStreet at heading 0 and the other
// person one metre further along z, at (82, 0, -59).
constexpr Vec3 kStreet{82, 0, -60}, kBeforeTheCounter{-33, 0.12f, 17.5f};
constexpr float kSeaBed = -21; // metres
// These are matched against CharacterStatus::ID by Person. The tests depend on temperament: at a
// liking of 0 kTrader answers a blow with an attack and kTimid with flight. kOnTheWay has to be
// walking a route shortly before the 09:30 lesson.
constexpr int kTrader = 134, kTimid = 1, kHotTempered = 3, kLivesInAHouse = 10, kOnTheWay = 46;

// A test sets the scene with Meet or Put, strikes through Hit or Quarrel, lets time pass with
// Frames or Live, and then reads isAttacker(), isMoveMode and GetAttacker(). Thirty frames count
// as one second. GetAttacker() names the one somebody is up against, so it tells who was picked as
// the foe.
class FightsTest : public TownTest {
protected:
    FightsTest() : player(System().m_Character) {}

    CharacterAI& Person(int id) {
        // Looks among all characters, since the one wanted may still be switched off; callers
        // activate it afterwards where they need to. An unknown number throws instead of giving
        // null, so the result can be used without a check, provided the character has a
        // CharacterAI.
        for (CharacterStatus* each : game.world.FindAll<CharacterStatus>(Among::All))
            if (each->ID == id) return *each->object->Get<CharacterAI>();
        throw std::out_of_range("nobody has the number");
    }
    // Face to face in a quiet street.
    CharacterAI& Meet(int id, Vec3 aside = {}) {
        CharacterAI& who = Person(id);
        who.object->SetActive(true);
        // The player goes back to kStreet with every call, so a test can call Meet several times
        // to gather a group, but has to move the player only after the last call.
        Put(kStreet, 0);
        // The offset is added to the metre in front of the player: {1, 0, 1} leads to (83, 0,
        // -58).
        who.MoveWithNavMesh(kStreet + aside + Vec3{0, 0, 1});
        who.ResetAim(); // of what others have called
        InterruptFor(who, 1);
        Frames(10);
        return who;
    }
    void FaceUpTo(const CharacterAI& who) {
        // Stands the player 1.1 m in front of the person and turns them round to look back.
        // Somebody heading 270 gives 450, which wraps to 90.
        Put(who.object->ToWorld({0, 0, 1.1f}), WrappedAngle(who.object->Angles().y + 180));
    }
    void Hit(CharacterAI& who, float amount = 10) {
        // Deals the damage directly in the player's name, without a swing, so neither distance nor
        // aim matters. No time passes here: reactions that need frames show only after the caller
        // advances the game.
        who.m_Health->Damage(
            {.amount = amount, .position = who.object->Position(), .attacker = player.Get()});
    }
    void Quarrel(CharacterAI& who) { // nobody takes that for a slip
        // One blow passes for a slip, three count as a quarrel. With the default amount the victim
        // loses 30 health in all, and 30 frames go by.
        for (int blow = 0; blow < 3; ++blow) {
            Hit(who);
            Frames(10);
        }
    }
    void ReachPoliceBox(CharacterAI& who) {
        // The victim must already be running. A failed ASSERT leaves only this helper, not the
        // test that called it, and needs the helper to return void.
        ASSERT_EQ(who.isMoveMode, MoveMode::Runaway);
        // Replaces whatever refuge the flight had chosen, then puts the victim right at the police
        // box. The flight itself still has to notice the arrival and set RunawayEndFlag, for which
        // it gets up to ten seconds.
        who.Agent_Target = PointNamed("RunawayPoint[1] KoubanNaka");
        who.MoveWithNavMesh(who.Agent_Target->Position());
        for (int second = 0; second < 10 && !who.RunawayEndFlag; ++second) Live(1);
        ASSERT_TRUE(who.RunawayEndFlag);
    }
    static bool IsChased() {
        // True as soon as one officer is attacking; whom they attack is not looked at.
        return std::ranges::any_of(StudentManager::Instance()->Polices, [](const auto& officer) {
            return officer->template Get<CharacterAI>()->isAttacker();
        });
    }
    static int Seated(size_t ofClass) {
        return int(std::ranges::count_if(
            StudentManager::Instance()->Classes[ofClass].pupils, [](const auto& pupil) {
                // A place in the class may have no pupil, so the object is tested before its Sit
                // is read.
                return pupil.object && pupil.object->template Get<Sit>()->m_Active;
            }));
    }
    void Like(CharacterAI& who, int liking) {
        // Likability belongs to the one who likes and is indexed by the ID of the one who is
        // liked, here the player.
        who.m_CharacterStatus->Likability[size_t(player->Get<CharacterStatus>()->ID)] =
            int16_t(liking);
    }

    Ref<Object> player;
};

TEST_F(FightsTest, WhoeverIsHitHitsBackOrRunsOrForgives) {
    // A liking of 60 turns both temperaments to MoveMode::None, so the last two rows repeat the
    // first two people with nothing but the liking changed.
    const struct {
        int id, liking;
        MoveMode answer;
    } kCases[] = {{kTrader, 0, MoveMode::Attack},
                  {kTimid, 0, MoveMode::Runaway},
                  {kTrader, 60, MoveMode::None},
                  {kTimid, 60, MoveMode::None}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        // The same two people come up twice. Meet calls ResetAim, which ends the fight or flight
        // left over from the earlier row.
        CharacterAI& who = Meet(each.id);
        Like(who, each.liking);
        Hit(who);
        Frames(60);
        // Both flags are read for every row, so a None row demands that neither attack nor flight
        // has begun two seconds after the blow.
        const bool isAngry = who.isAttacker(), isAfraid = who.isMoveMode == MoveMode::Runaway;
        EXPECT_EQ(isAngry, each.answer == MoveMode::Attack);
        EXPECT_EQ(isAfraid, each.answer == MoveMode::Runaway);
        EXPECT_FALSE(who.m_GenericAnime->m_Active) << "cowers only for a moment";
    }
}

TEST_F(FightsTest, WhoeverIsStruckAgainAndAgainDoesNotStandThere) {
    CharacterAI& who = Meet(kTimid);
    const Vec3 from = who.object->Position();
    // Six blows 18 frames apart take 108 frames, a little over three and a half seconds, and cost
    // 30 health. A victim whose flight started afresh with each blow would hardly leave the spot.
    for (int blow = 0; blow < 6; ++blow) {
        Hit(who, 5);
        Frames(18); // the next one comes before it has got over the last
    }
    EXPECT_GT(Distance(who.object->Position(), from), 3);
}

TEST_F(FightsTest, AnOfficerTakesOnThePlayerButNoPupilsWhoQuarrel) {
    CharacterAI &victim = Meet(kTimid), &pupil = Person(kHotTempered);
    auto& officer = *StudentManager::Instance()->Polices[1]->Get<CharacterAI>();
    // The pupil has to come first. Once the officer has taken on the player, isAttacker() would be
    // true for the pupil's turn as well.
    for (const auto& [attacker, takesOn] :
         {std::pair{pupil.object.Get(), false}, {player.Get(), true}}) {
        AlertReceive(officer, attacker, victim.object.Get());
        EXPECT_EQ(officer.isAttacker(), takesOn);
        EXPECT_NE(officer.isMoveMode, MoveMode::Runaway);
    }
}

TEST_F(FightsTest, AnAngryOneStrikesUntilThePlayerHasRunAway) {
    CharacterAI& trader = Meet(kTrader);
    const Health& health = *player->Get<Health>();
    // Taken before the quarrel, so that any blow landed in the six seconds after it shows as a
    // loss.
    const float whole = health.m_CurrentHealth;
    FaceUpTo(trader);
    Press("Fire");
    Quarrel(trader);
    Frames(30 * 6);
    EXPECT_LT(health.m_CurrentHealth, whole);
    EXPECT_TRUE(trader.isAttacker());
    // Heading 180 leads down z, away from the trader, who was met on the other side of kStreet.
    Put(kStreet, 180);
    Walk(12);
    EXPECT_FALSE(trader.isAttacker());
    EXPECT_FALSE(IsInterrupted(trader));
}

TEST_F(FightsTest, ASlipAtTheSchoolGateIsPaidBackOnceAndNoMore) {
    game.JumpTo("Mon 07:43");
    // The victim ends up at (82, 0, -59), the trader at (83, 0, -58) and the pupil at (81, 0,
    // -58), so both onlookers stand within two metres of the blow.
    CharacterAI &victim = Meet(kTimid), &trader = Meet(kTrader, {1, 0, 1}),
                &pupil = Meet(kHotTempered, {-1, 0, 1});
    const Health& health = *player->Get<Health>();
    // Counts blows by comparing the player's health with that of the frame before. A fall from 100
    // to 92 counts once, because 92 is then the new measure; recovery and losses of up to 1 do not
    // count. Losses from before the call are left out, and two blows in the same frame would count
    // as one.
    const auto blowsWithin = [&](int seconds) {
        int blows = 0;
        for (float before = health.m_CurrentHealth; seconds-- > 0;)
            for (int frame = 0; frame < 30; ++frame) {
                Frames(1);
                if (health.m_CurrentHealth < before - 1) ++blows;
                before = health.m_CurrentHealth;
            }
        return blows;
    };
    Hit(victim);
    // The 25 seconds are 750 single frames. Just one blow in them means that somebody paid the
    // player back and then everybody let it rest.
    EXPECT_EQ(blowsWithin(25), 1);
    EXPECT_FALSE(trader.isAttacker() || pupil.isAttacker());
    // The victim must still be in flight after those 25 seconds. Its report of a single slip that
    // has been paid back must not set the officers on the player.
    ReachPoliceBox(victim);
    EXPECT_FALSE(IsChased());
    EXPECT_EQ(blowsWithin(30), 0);
}

TEST_F(FightsTest, WhoeverCalmsDownInTheMiddleOfABlowHitsNobodyElse) {
    constexpr int kFriend = 7;
    // The friend stands beside the player at (82.8, 0, -60), out of the trader's way until the
    // blow is under way.
    CharacterAI &mate = Meet(kFriend, {0.8f, 0, -1}), &trader = Meet(kTrader);
    DefendStart(mate, *player, true);
    AttackStart(trader, *player);
    const Item& fist = *trader.object->Get<Inventory>()->GetCurrentItem();
    // Waits up to three seconds for the swing to begin, since the trader first has to get ready.
    // The test makes sense only if the calm comes during a blow.
    for (int i = 0; i < 90 && !fist.IsInUse(); ++i) Frames(1);
    ASSERT_TRUE(fist.IsInUse());
    Frames(15); // has drawn back
    // Puts the friend half a metre in front of the trader, right where the swing is going to pass.
    mate.object->Get<CharacterController>()->SetPosition(trader.object->ToWorld({0, 0, 0.5f}));
    trader.ResetAim(); // somebody else has paid the player back
    Frames(45);
    // Full health shows that the rest of the swing hurt nobody. That the friend still follows
    // shows that they were not drawn into a fight either.
    EXPECT_EQ(mate.m_Health->m_CurrentHealth, mate.m_Health->m_MaxHealth);
    EXPECT_TRUE(IsFollowing(mate));
}

TEST_F(FightsTest, WhoeverCalmsDownHoldsNoWeaponAfterwards) {
    constexpr int kArmed = 11;
    CharacterAI& mate = Meet(kArmed);
    const auto falls = [&] { mate.object->Get<RagdollGenerater>()->RagdollON(2); };
    // ResetAim comes at three stages of drawing: before a single frame has passed, after one
    // second, and ten frames after a fall with the weapon out.
    const std::pair<const char*, std::function<void()>> kMoments[] = {
        {"reaches for it", [] {}},
        {"holds it", [&] { Frames(30); }},
        {"has fallen over with it", [&] { Frames(30), falls(), Frames(10); }},
    };
    for (const auto& [moment, passes] : kMoments) {
        SCOPED_TRACE(moment);
        Draw(mate, *player);
        passes();
        mate.ResetAim();
        // Eight seconds leave time to get up again in the last case. The same person is used
        // throughout, so each case also relies on the one before having left them unarmed.
        Frames(30 * 8);
        EXPECT_FALSE(IsArmed(*mate.object));
    }
}

TEST_F(FightsTest, OfficersMindASlipOnceAndAQuarrelForLong) {
    const struct {
        int blows;
        bool isQuarrel;
    } kCases[] = {{1, false}, {3, true}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.blows);
        constexpr float kMuch = 1e6f; // whoever is beaten is chased no longer
        // The player must outlast ten seconds among the officers. A float near one million still
        // resolves steps of 0.0625, so an ordinary blow remains visible in the last check.
        player->Get<Health>()->m_CurrentHealth = kMuch;
        CharacterAI& victim = Meet(kTimid);
        // Anybody still fighting from the case before would pay the blow back and so change what
        // the officers have to settle. The victim is spared, as its own state is under test.
        for (CharacterAI* near : game.world.FindAll<CharacterAI>()) // nobody else pays it back
            if (near != &victim && near->isAttacker()) near->ResetAim();
        for (int blow = 0; blow < each.blows; ++blow) {
            Hit(victim, 1);
            Frames(15);
        }
        ReachPoliceBox(victim);
        ASSERT_TRUE(IsChased());
        // The officers start at (84, 0, -58), less than three metres from the player, so nearly
        // all of the ten seconds is left for the chase itself. After a slip it must be over by
        // then, after a quarrel it must still go on.
        for (const Ref<Object>& officer : StudentManager::Instance()->Polices)
            officer->Get<CharacterAI>()->MoveWithNavMesh(kStreet + Vec3{2, 0, 2});
        Frames(30 * 10);
        EXPECT_EQ(IsChased(), each.isQuarrel);
        EXPECT_LT(player->Get<Health>()->m_CurrentHealth, kMuch);
    }
}

TEST_F(FightsTest, NoGrownUpFollowsAPupilHome) {
    constexpr Vec3 kBeforeDoor{45.5f, 0, -59}, kUpstairs{43, 3.7f, -44};
    const Health& health = *player->Get<Health>();
    CharacterAI& officer = *StudentManager::Instance()->Polices[0]->Get<CharacterAI>();
    Put(kBeforeDoor, 180);
    // The officer stands at z -60.5, on the side of the player that faces away from the house.
    officer.MoveWithNavMesh(kBeforeDoor + Vec3{0, 0, -1.5f});
    Quarrel(officer);
    ASSERT_TRUE(officer.isAttacker());
    ASSERT_TRUE(Guide{game}.LeadTo(kUpstairs, 1));
    // Measured only once the player is upstairs, so blows taken on the way in do not matter.
    const float whole = health.m_CurrentHealth;
    for (int second = 0; second < 20; ++second) {
        Live(1);
        // Checked every second, because an officer who went in and came out again would pass a
        // single check at the end. The point lies a metre above the feet, clear of the floor.
        ASSERT_FALSE(IsIn("Home_B", officer.object->Position() + Vec3{0, 1, 0}));
    }
    EXPECT_FALSE(officer.isAttacker());
    EXPECT_GE(health.m_CurrentHealth, whole);
}

TEST_F(FightsTest, NobodyIsSafeOnTheirDoorstep) {
    constexpr Vec3 kDoorstep{45.5f, 0, -55};
    CharacterAI& officer = *StudentManager::Instance()->Polices[0]->Get<CharacterAI>();
    // Four metres nearer to the house than in the test before, but not led inside. Here the
    // officer has to keep up the attack, so it is being indoors that ends it, not being close to
    // home.
    Put(kDoorstep, 180);
    officer.MoveWithNavMesh(kDoorstep + Vec3{0, 0, -1.5f});
    Quarrel(officer);
    Live(3);
    EXPECT_TRUE(officer.isAttacker());
    EXPECT_LT(player->Get<Health>()->m_CurrentHealth, player->Get<Health>()->m_MaxHealth);
}

TEST_F(FightsTest, ThePlayersBackDoesNotHideTheFoe) {
    CameraController& view = *System().cameras->m_CameraController;
    CharacterAI& trader = Meet(kTrader, {0, 0, 6}); // no wall is near
    const auto aside = [&] {
        // The angle in degrees between the camera's view and the line from player to trader, both
        // taken level so that height plays no part. Rounding can lift the product of two unit
        // vectors just above 1, where acos gives no number, hence the min.
        const Vec3 way = Normalize(Level(trader.object->Position() - player->Position()));
        return std::acos(std::min(Dot(way, Normalize(Level(view.object->Forward()))), 1.f)) /
               Rad(1);
    };
    FaceUpTo(trader);
    Frames(2);
    EXPECT_LT(aside(), 15) << "the player looks at him";
    Quarrel(trader);
    Frames(90);
    // Before the quarrel the camera looked along the line to the trader, within 15 degrees, with
    // the player in between. In the fight it has to swing more than 25 degrees off it.
    EXPECT_GT(aside(), 25);
    // A touch of the mouse tells the camera that the player is steering. The yaw set by hand must
    // then hold for a second instead of being swung aside again.
    game.input.SetAxis("Mouse X", 0.01f);
    view.Yaw = 0;
    Frames(30);
    game.input.SetAxis("Mouse X", 0);
    EXPECT_NEAR(WrappedAngle(view.Yaw), 0, 3) << "the player looks where they like";
}

TEST_F(FightsTest, TheTraderIsBeatenInHisShopAndServesAgainLater) {
    CharacterAI& trader = Person(kTrader);
    const auto serves = [&] { return System().controls->IsShown("Buy"); };
    Put(kBeforeTheCounter, 0);
    ASSERT_TRUE(serves());
    ASSERT_TRUE(Guide{game}.LeadTo(trader.object->Position(), 1.3f));
    for (int click = 0; click < 3; ++click) {
        // These checks run before each click, so they cover the state after the first and second.
        // The third click is the one that starts the fight.
        EXPECT_EQ(trader.m_Health->m_CurrentHealth, trader.m_Health->m_MaxHealth) << "a tap";
        EXPECT_EQ(trader.m_CharacterStatus->LikingOf(player->Get<CharacterStatus>()->ID), 0);
        Press("Fire");
        Frames(30);
    }
    EXPECT_TRUE(trader.isAttacker());
    EXPECT_TRUE(serves()) << "one can pay by oneself";
    // The limit of 100 keeps the loop finite; it also stops when either of them is down, and the
    // checks below tell which.
    for (int blow = 0; blow < 100 && trader.IsAlive() && player->Get<Health>()->IsAlive(); ++blow) {
        Press("Fire");
        Frames(20);
    }
    ASSERT_FALSE(trader.IsAlive());
    EXPECT_TRUE(player->Get<Health>()->IsAlive());
    player->Get<Health>()->m_Invincible = true; // the officers who are called find nothing to do
    Put(kBeforeTheCounter, 0);
    EXPECT_TRUE(serves()) << "also while he sleeps it off";
    const auto isAtPost = [&] { // until he looks after his shelves
        const Vec3 post = PointNamed("Clerks[11]").Position();
        return trader.IsAlive() && Distance(trader.object->Position(), post) < 1.5f;
    };
    // Allows 260 seconds, the same span after which the test of the knocked out finds the trader
    // on his feet again.
    for (int second = 0; second < 260 && !isAtPost(); ++second) Live(1, 0.1f);
    EXPECT_TRUE(isAtPost());
    EXPECT_TRUE(serves());
}

TEST_F(FightsTest, TheLordAndHisRetainersSitDownAgain) {
    std::vector<CharacterAI*> court;
    for (CharacterAI* each : game.world.FindAll<CharacterAI>(Among::All))
        if (each->object->name.find("_Shiro_") != std::string::npos) court.push_back(each);
    // Picking people by part of a name could silently find none, and all_of and none_of are both
    // true for an empty list.
    ASSERT_EQ(court.size(), 3u);
    const auto sits = [](const CharacterAI* who) { return who->m_Sit->m_Active; };
    Put(court.front()->object->ToWorld({0, 0, 3}), -90);
    Live(2);
    EXPECT_TRUE(std::ranges::all_of(court, sits));
    for (CharacterAI* each : court) AttackStart(*each, *player);
    Live(2);
    EXPECT_TRUE(std::ranges::none_of(court, sits));
    // No one is told to sit down: with the fight over, each has eight seconds to find the way back
    // to their seat unaided.
    for (CharacterAI* each : court) each->ResetAim();
    Live(8);
    EXPECT_TRUE(std::ranges::all_of(court, sits));
}

TEST_F(FightsTest, AFriendWhoComesAlongDefendsThePlayer) {
    CharacterAI& trader = Meet(kTrader);
    auto& mate = *System().ChangeCharacter[0]->Get<CharacterAI>();
    DefendStart(mate, *player, true);
    mate.MoveWithNavMesh(kStreet + Vec3{1, 0, -1});
    Quarrel(trader);
    // Taken after the player's own three blows, so any further loss is the friend's doing.
    const float whole = trader.m_Health->m_CurrentHealth;
    Frames(30 * 8);
    EXPECT_EQ(mate.GetAttacker(), trader.object.Get());
    EXPECT_LT(trader.m_Health->m_CurrentHealth, whole);
    trader.ResetAim();
    mate.ResetAim();
    // Read without a frame in between: ResetAim itself has to lead a companion back to Defend and
    // not to None.
    EXPECT_EQ(mate.isMoveMode, MoveMode::Defend);
}

TEST_F(FightsTest, FriendsWhoComeAlongStandByEachOther) {
    const CharacterAI& trader = Meet(kTrader);
    CharacterAI &victim = Person(kTimid), &mate = Person(kOnTheWay);
    for (CharacterAI* each : {&victim, &mate}) {
        each->object->SetActive(true);
        DefendStart(*each, *player, true);
        each->MoveWithNavMesh(kStreet + Vec3{each == &mate ? 1.f : -1.f, 0, -1});
    }
    // The trader is named as the attacker although he never swings. The player takes no part, so
    // the mate can only be answering the blow against the other companion.
    victim.m_Health->Damage(
        {.amount = 10, .position = victim.object->Position(), .attacker = trader.object.Get()});
    Frames(60);
    EXPECT_TRUE(IsFollowing(mate));
    EXPECT_EQ(mate.GetAttacker(), trader.object.Get());
}

TEST_F(FightsTest, AFriendWhoComesAlongAndLooksAfterTheFallenComesBack) {
    CharacterAI &mate = Meet(kTimid), &fallen = Person(kOnTheWay);
    DefendStart(mate, *player, true);
    fallen.object->SetActive(true);
    fallen.MoveWithNavMesh(kStreet + Vec3{0, 0, 6});
    // No attacker is given, so there is nobody to fight or run from and the mate is free to help.
    fallen.m_Health->Damage({.amount = 1000, .position = fallen.object->Position()});
    FirstAid::Give(*mate.object, *fallen.object, "");
    mate.SetRoute(*mate.object); // as near as others leave room
    Frames(30);
    // While giving first aid the mate must still count as a companion; otherwise there would be
    // nothing to return to.
    EXPECT_TRUE(IsFollowing(mate));
    Live(20);
    EXPECT_EQ(mate.isMoveMode, MoveMode::Defend);
}

TEST_F(FightsTest, AFriendWhoComesAlongStrikesAFoeWhomTheyTouch) {
    CharacterAI& foe = Meet(kTrader, {0, 0, 6});
    foe.object->tag = "Enemy";
    auto& mate = *System().ChangeCharacter[0]->Get<CharacterAI>();
    DefendStart(mate, *player, true);
    mate.MoveWithNavMesh(kStreet + Vec3{1, 0, -1});
    // The foe is after the player from seven metres away, while the mate is eight metres off. That
    // alone does not draw the mate in; contact at 0.6 m does.
    AttackStart(foe, *player);
    Frames(10);
    EXPECT_FALSE(mate.isAttacker());
    mate.MoveWithNavMesh(foe.object->ToWorld({0, 0, 0.6f}));
    Frames(5);
    EXPECT_EQ(mate.GetAttacker(), foe.object.Get());
}

TEST_F(FightsTest, WhoeverHelpsThePlayerForgivesAStrayBlow) {
    CharacterAI &foe = Meet(kTrader), &helper = Meet(kHotTempered, {1, 0, 0});
    AttackStart(foe, *player);
    // Fighting somebody who is after the player is what makes this one a helper. The same blow is
    // struck twice, and only the second, with both fights ended, turns the helper against the
    // player.
    AttackStart(helper, *foe.object);
    Hit(helper);
    EXPECT_EQ(helper.GetAttacker(), foe.object.Get());
    foe.ResetAim();
    helper.ResetAim();
    Hit(helper);
    EXPECT_EQ(helper.GetAttacker(), player.Get()) << "the fight is over";
}

TEST_F(FightsTest, WhoeverIsAfterThePlayerIsNoHelpAlsoWhileItFightsAnotherOne) {
    CharacterAI &foe = Meet(kTrader), &other = Meet(kHotTempered, {1, 0, 0});
    AttackStart(other, *player);
    AttackStart(foe, *player);
    // The foe now fights somebody who is after the player, which by itself would look like help.
    // Having gone for the player first must outweigh that, so the order of these three calls
    // matters.
    AttackStart(foe, *other.object);
    Hit(foe);
    EXPECT_EQ(foe.GetAttacker(), player.Get());
}

TEST_F(FightsTest, CompanionsDoNotRunFromTheirOwnSide) {
    CharacterAI &trader = Meet(kTrader), &timid = Person(kTimid);
    timid.object->SetActive(true);
    DefendStart(timid, *player, true);
    timid.MoveWithNavMesh(kStreet + Vec3{1, 0, -1});
    Hit(trader);
    Frames(60);
    EXPECT_TRUE(timid.DefendHuman);
    // Being near the blow would be reason for the timid one to run. A companion must neither flee
    // nor take the player for the foe.
    EXPECT_FALSE(timid.isMoveMode == MoveMode::Runaway || timid.GetAttacker() == player.Get());
}

TEST_F(FightsTest, OneMistakenBlowIsMadeGoodWithAWord) {
    CharacterAI& trader = Meet(kTrader);
    Hit(trader);
    Frames(20);
    ASSERT_TRUE(trader.isAttacker());
    FaceUpTo(trader);
    Press("Talk");
    Click("talk.Apologize");
    EXPECT_FALSE(trader.isAttacker());
    // The word has to settle the liking too, not just end the fight.
    EXPECT_EQ(trader.m_CharacterStatus->LikingOf(player->Get<CharacterStatus>()->ID), 0);
}

TEST_F(FightsTest, TheKnockedOutSitUpAndAreOutUntilTheNextMorningUnlessTheyAreNeeded) {
    for (const int id : {kTrader, kTimid}) {
        SCOPED_TRACE(id);
        CharacterAI& who = Meet(id);
        Hit(who, 10);
        Frames(30);
        Hit(who, 1000);
        Live(15);
        EXPECT_FALSE(who.IsAlive());
        EXPECT_TRUE(who.object->Get<Die>()->IsDazed());
        const Object& head = *who.object->Get<Animator>()->Bone(HumanBone::Head);
        // Between 0.5 and 1 m above the feet the head is too high for somebody lying and too low
        // for somebody standing.
        EXPECT_NEAR(head.Position().y - who.object->Position().y, 0.75f, 0.25f) << "sits";
        // Together with the 15 seconds above this makes 260. By then the trader is up again, while
        // the pupil stays out and interrupted until the next day.
        Live(245, 0.1f);
        EXPECT_EQ(who.IsAlive(), id == kTrader);
        EXPECT_EQ(IsInterrupted(who), id != kTrader);
    }
    game.JumpTo("Tue 10:05");
    Live(10);
    EXPECT_TRUE(Person(kTimid).m_Sit->m_Active) << "in class";
}

TEST_F(FightsTest, WhoeverSitsThereDazedIsCarriedOffAndSitsUpAgain) {
    CharacterAI& who = Meet(kTimid);
    who.m_Health->Damage({.amount = 1000, .position = who.object->Position()});
    const auto& down = *who.object->Get<Die>();
    const auto& carry = *player->Get<Carry>();
    // The second round picks up a body that has already been carried and laid down once, which
    // must work like the first.
    for (int time = 0; time < 2; ++time) {
        Live(15);
        ASSERT_TRUE(down.IsDazed());
        EXPECT_EQ(FaultsIn(game, kSeaBed), std::vector<std::string>{});
        // The limp body is found by its hips, and the player is set 1.6 m short of them, facing
        // them, at street height. The short walk then brings them within reach.
        const Vec3 hips = who.m_RagdollGenerater->GetHipTrm()->Position();
        Put({hips.x, kStreet.y, hips.z - 1.6f}, 0);
        Walk(0.2f, 0.5f);
        Frames(20);
        Press("Action");
        Frames(10);
        ASSERT_TRUE(carry.IsSomebodyLimp());
        Press("Action");
        EXPECT_FALSE(who.IsAlive());
    }
    Live(15);
    ASSERT_TRUE(down.IsDazed());
    who.object->Get<CharacterRespawner>()->SpawnThere();
    Frames(30);
    EXPECT_EQ(FaultsIn(game, kSeaBed), std::vector<std::string>{});
}

TEST_F(FightsTest, WhoeverIsKnockedOutInClassIsLookedAfterByTheTeacher) {
    game.JumpTo("Mon 10:05");
    Live(10);
    CharacterAI& victim = Person(kTimid);
    Put(victim.object->ToWorld({0, 0, -0.8f}), victim.object->Angles().y);
    victim.m_Health->Damage({.amount = 1000, .position = victim.object->Position()});
    const auto comes = [&] {
        return std::ranges::any_of(
            StudentManager::Instance()->Teachers, [&](const Ref<Object>& teacher) {
                // Being near is not enough, as a teacher may pass within two metres anyway; they
                // must be giving first aid as well.
                return teacher && teacher->Get<FirstAid>() &&
                       Distance(teacher->Position(), victim.object->Position()) < 2;
            });
    };
    for (int i = 0; i < 30 * 12 && !comes(); ++i) Frames(1);
    EXPECT_TRUE(comes());
}

TEST_F(FightsTest, WhoeverHasFledHomeIsBackTheNextMorning) {
    game.JumpTo("Mon 10:05");
    CharacterAI& pupil = Meet(kLivesInAHouse);
    pupil.m_Health->SetHealthAmount(50);
    const Object* home = pupil.m_CharacterStatus->HomePoint.Get();
    // A flight picks its refuge by chance, so it is ended and begun again until it leads home, at
    // most 30 times.
    for (int i = 0; i < 30 && pupil.Agent_Target.Get() != home; ++i) {
        pupil.ResetAim();
        RunawayStart(pupil);
    }
    // Reaching home switches the object off, which ends the loop; 900 steps of 0.1 are the limit.
    for (int i = 0; i < 900 && pupil.object->IsActive(); ++i) game.Advance(0.1f);
    EXPECT_TRUE(pupil.isSleepDiss);
    game.JumpTo("Tue 10:05");
    Live(10);
    EXPECT_TRUE(pupil.object->IsActive());
    EXPECT_TRUE(pupil.m_Sit->m_Active) << "in class";
}

TEST_F(FightsTest, WhoeverRunsAcrossTheTownGetsThereWhereNobodyLooks) {
    CharacterAI& who = Meet(kTimid);
    Put(PointNamed("warp.school").Position(), 0);
    who.MoveWithNavMesh({393, 2, -80}); // among the farms
    RunawayStart(who);
    // Set after RunawayStart, which picks a target of its own. The player waits at the school,
    // away from the runner's start.
    who.Agent_Target = PointNamed("RunawayPoint[1] KoubanNaka");
    for (int second = 0; second < 300 && who.isMoveMode == MoveMode::Runaway; ++second) {
        Live(1, 0.1f);
        if (who.RunawayEndFlag) break;
    }
    EXPECT_TRUE(who.RunawayEndFlag);
}

TEST_F(FightsTest, WhoeverCannotGetHomeGoesOnWithTheirDay) {
    game.JumpTo("Mon 10:05");
    CharacterAI& pupil = Meet(kLivesInAHouse);
    RunawayStart(pupil);
    pupil.Agent_Target = pupil.m_CharacterStatus->HomePoint;
    for (int second = 0; second < 300 && pupil.isMoveMode == MoveMode::Runaway; ++second) {
        // Being set back into the street every second keeps the pupil from ever arriving. The
        // flight has to give up by itself, and the pupil must stay active, unlike one who does
        // reach home.
        pupil.MoveWithNavMesh(kStreet);
        Live(1, 0.1f);
    }
    EXPECT_NE(pupil.isMoveMode, MoveMode::Runaway);
    EXPECT_TRUE(pupil.object->IsActive()) << "vanishes in the street";
}

TEST_F(FightsTest, WhoeverHasRunOffIsStillThereFromAfar) {
    const auto& loners = System().places->HideDistanceCharas;
    const auto found = std::ranges::find_if(loners, [](const Ref<CharacterStatus>& each) {
        return each && each->object->Get<CharacterAI>();
    });
    ASSERT_NE(found, loners.end());
    Object& loner = *(*found)->object;
    const auto isThereFor = [&](Vec3 player) {
        Put(player, 0);
        // One frame more than there are slots, so that the loner's turn to be shown or hidden has
        // come round since the player moved.
        Frames(SystemManager::kFrameSlots + 1);
        return loner.IsActive();
    };
    const Vec3 beside = loner.ToWorld({0, 0, 2});
    ASSERT_GT(Distance(beside, kStreet), 60);
    // Far off the loner is hidden, nearby it is shown. Once it has run off it must stay shown from
    // the very distance that hid it before.
    EXPECT_FALSE(isThereFor(kStreet));
    EXPECT_TRUE(isThereFor(beside));
    RunawayStart(*loner.Get<CharacterAI>());
    EXPECT_TRUE(isThereFor(kStreet));
}

TEST_F(FightsTest, ABlowInClassScattersThoseWhoSeeItUntilItIsQuiet) {
    game.JumpTo("Mon 10:05");
    Live(10);
    CharacterAI& victim = Person(kTimid);
    Put(victim.object->ToWorld({0, 0, -0.8f}), victim.object->Angles().y);
    const Object& teacher = *TeacherAt(victim.object->Position());
    const int before = Seated(0), nextDoor = Seated(1);
    Hit(victim);
    Live(4);
    // Guards the checks around it: with an almost empty class, few people seated after the blow
    // would prove nothing.
    EXPECT_GT(before, 9);
    EXPECT_LE(Seated(0), 2);
    EXPECT_GE(Seated(1), nextDoor - 1) << "hears nothing of it";
    EXPECT_EQ(TeacherAt(player->Position()), &teacher);
    Live(35);
    EXPECT_GE(Seated(0), before - 1) << "the lesson goes on";
}

TEST_F(FightsTest, ATeachersWordEndsAQuarrelInClass) {
    game.JumpTo("Mon 10:05");
    Live(10);
    CharacterAI& victim = Person(kHotTempered);
    Put(victim.object->ToWorld({0, 0, -0.8f}), victim.object->Angles().y);
    const auto& health = *player->Get<Health>();
    // Three seconds lie between the blows, so the teacher can step in after each. The player's
    // untouched health shows that the pupil never got to strike back.
    for (int blow = 0; blow < 3; ++blow) {
        Hit(victim);
        Live(3);
    }
    EXPECT_EQ(health.m_CurrentHealth, health.m_MaxHealth);
    EXPECT_FALSE(victim.isAttacker());
    Live(8);
    EXPECT_TRUE(victim.m_Sit->m_Active);
}

TEST_F(FightsTest, ATeacherWhoIsStruckStaysWithTheClass) {
    game.JumpTo("Mon 10:05");
    Live(10);
    Put(Person(kTimid).object->ToWorld({0, 0, -0.8f}), 0);
    auto& teacher = *TeacherAt(player->Position())->Get<CharacterAI>();
    // This teacher must be one who does not hit back. Only for somebody who would otherwise flee
    // does staying with the class mean anything.
    ASSERT_FALSE(RevengeCheck(teacher));
    Hit(teacher);
    Live(2);
    EXPECT_LE(Seated(0), 2);
    EXPECT_NE(teacher.isMoveMode, MoveMode::Runaway);
    Live(35);
    EXPECT_EQ(TeacherAt(player->Position()), teacher.object.Get());
    EXPECT_GE(Seated(0), 9) << "the lesson goes on";
}

TEST_F(FightsTest, ATeacherWhoIsStruckInABreakTeachesTheNextLesson) {
    game.JumpTo("Mon 10:05");
    Live(10);
    // Noted during the lesson, while the pupil's seat marks the room and the teacher is there to
    // be found.
    const Vec3 classroom = Person(kTimid).object->Position();
    auto& teacher = *TeacherAt(classroom)->Get<CharacterAI>();
    ASSERT_FALSE(RevengeCheck(teacher));
    game.JumpTo("Mon 10:31");
    Live(4);
    ASSERT_FALSE(Teaches(*teacher.object));
    FaceUpTo(teacher);
    // Going by three chances in four, eight tries miss home about once in 65,000 runs. Each blow
    // costs only 1 health, so the teacher is not knocked out on the way.
    for (int i = 0; i < 8 && teacher.Agent_Target != teacher.m_CharacterStatus->HomePoint; ++i) {
        teacher.ResetAim(); // three of four times it is home
        Hit(teacher, 1);
    }
    EXPECT_EQ(teacher.isMoveMode, MoveMode::Runaway);
    Live(60); // the bell rings after half of it
    EXPECT_TRUE(Teaches(*teacher.object));
}

TEST_F(FightsTest, NoPupilTakesOnThePolice) {
    game.JumpTo("Mon 10:05");
    Live(10);
    const CharacterAI& pupil = Person(kHotTempered);
    Put(pupil.object->ToWorld({0, 0, -0.8f}), pupil.object->Angles().y);
    Object& officer = *StudentManager::Instance()->Polices[0];
    player->Get<Health>()->Damage(
        {.amount = 10, .position = player->Position(), .attacker = &officer});
    Live(2);
    // The pupil has noticed who struck the player, so the missing attack is a decision and not
    // mere ignorance.
    EXPECT_EQ(pupil.GetAttacker(), &officer);
    EXPECT_FALSE(pupil.isAttacker());
}

TEST_F(FightsTest, NothingShootsInTheMiddleOfALesson) {
    game.JumpTo("Mon 09:00");
    auto& bag = *System().m_Character->Get<Inventory>();
    const ItemType& pistol = *content.itemTypes->Find("Pistol");
    bag.PickupItem(pistol.m_ID, 1, true, true);
    bag.SetItemCount(pistol, 5, 0);
    // The rounds carry over from place to place. The first shot must not go off and leaves 5; the
    // second does and leaves 4, which shows that the pistol works at all.
    for (const auto& [at, left] : {std::pair{Vec3{103, 0.8f, 96}, 5}, {Vec3{-8, 0, -54}, 4}}) {
        Put(at, -90);
        Frames(30);
        Press("Fire");
        Frames(30);
        EXPECT_EQ(bag.GetItemCount(pistol, true), left) << at.x;
    }
}

TEST_F(FightsTest, ABlowOnTheWayToALessonLetsTheOthersGetThere) {
    game.JumpTo("Mon 09:29");
    Live(8); // four until the bell, and three until everybody has noticed
    CharacterAI& victim = Person(kOnTheWay);
    ASSERT_TRUE(victim.Patrol);
    Put(victim.object->ToWorld({0, 0, -0.8f}), victim.object->Angles().y);
    Hit(victim);
    Live(45);
    // Up to three of the twelve may be missing, the victim among them.
    EXPECT_GE(Seated(2), 9) << "of twelve";
}

} // namespace
