// The night saucer and the invasions, from the first notice to the wreck.
#include "events/invaders/Invaders.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/hud/Battles.h"
#include "core/menus/Menus.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/invaders/Shield.h"
#include "events/invaders/UFOManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/invaders/UFO_AI.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"

namespace {

// Blows are dealt straight to the health of a foe in the player's name, so no test depends on aim
// or reach. FightUntil repeats them to the end of an invasion, and CallForInvasion starts one
// through the menu.
class InvadersTest : public TownTest {
protected:
    static bool HasWon(Trophy::ID trophy) {
        return TrophyManager::Instance()->MissionCheck(trophy);
    }
    static void Hit(Object& foe, float amount) {
        foe.Get<Health>()->Damage({.amount = amount, .attacker = System().m_Character.Get()});
    }
    // Strikes whoever is there, and never falls; false: that takes too long.
    bool FightUntil(Trophy::ID trophy, int seconds) {
        const UFOMissionManager& invasion = *UFOMissionManager::Instance();
        // Each pass is one second of 30 frames, after which the player is healed and whoever still
        // lives takes 10. Once the seconds are used up the answer is false, even if the trophy
        // came in the last of them.
        for (; seconds > 0 && !HasWon(trophy); --seconds) {
            Frames(30);
            System().m_Character->Get<Health>()->Heal(1000);
            const auto all = invasion.cast.members; // grows meanwhile
            for (const Ref<Object>& enemy : all)
                if (enemy && enemy->Get<Health>()->IsAlive()) Hit(*enemy, 10);
        }
        return seconds > 0;
    }
    void CallForInvasion(const char* number) {
        // Goes the way of a player: the list of trophies, the tile of that invasion, then the
        // first answer.
        System().menus->ShowTrophies();
        Frames(2);
        Click(std::string("invasion") + number);
        Click("answer1");
    }
};

TEST_F(InvadersTest, TheNightSaucerMindsNobodyUntilItIsHit) {
    // The clock counts seconds from midnight: 20.1 hours are 72360, or 20:06. The 3.1 further
    // below is 03:06, when the saucers have to be gone.
    game.clock.Seconds = 20.1 * 3600;
    Frames(60);
    const UFOManager& night = *UFOManager::Instance();
    ASSERT_FALSE(night.cast.members.empty());
    Object& saucer = *night.cast.members[0];
    const Vec3 at = saucer.Position();
    Frames(300);
    EXPECT_GT(Distance(saucer.Position(), at), 20) << "it flies about";
    Frames(30 * 60);
    EXPECT_GT(Length(Level(saucer.Position() - at)), 60) << "is on its way to another quarter";
    EXPECT_FALSE(TrophyManager::Instance()->UFOmission1Running);
    // A single point of damage is enough to turn it from wandering to fighting; the mission must
    // not be running before it.
    Hit(saucer, 1);
    // Measured along the ground, as the saucer may hang high above the player.
    const auto away = [&] { return Length(Level(saucer.Position() - System().cPos)); };
    // Looks once a second for up to 90 seconds and stops as soon as it is within 12 m.
    for (int second = 0; second < 90 && away() > 12; ++second) Frames(30);
    EXPECT_LT(away(), 12) << "it comes for the player";
    EXPECT_TRUE(TrophyManager::Instance()->UFOmission1Running);
    Hit(saucer, 1000);
    Frames(60);
    EXPECT_TRUE(HasWon(Trophy::ID::Event_UFO));
    EXPECT_FALSE(TrophyManager::Instance()->UFOmission1Running);
    Frames(30 * 8);
    EXPECT_TRUE(game.world.FindAll<UFO_AI>().empty()) << "the small ones lose heart";
    game.clock.Seconds = 3.1 * 3600;
    Frames(60);
    EXPECT_TRUE(night.cast.members.empty());
}

TEST_F(InvadersTest, TheNightSaucerFliesEvenlyAtSixtyPicturesASecond) {
    game.clock.Seconds = 20.1 * 3600;
    Frames(60);
    const Object& saucer = *UFOManager::Instance()->cast.members.at(0);
    // Starting values that the first step replaces: 1 m in one picture would be 60 m a second.
    float least = 1, most = 0; // metres
    for (int i = 0; i < 60; ++i) {
        const Vec3 last = saucer.Position();
        // Frames counts 30 to the second, this is half of such a step. A saucer moved only at
        // every other picture would have ways of 0 in between, and least would show it.
        game.Advance(1 / 60.f);
        const float way = Distance(saucer.Position(), last);
        least = std::min(least, way), most = std::max(most, way);
    }
    EXPECT_GT(most, 0);
    // If the longest way is 0.1 m, the shortest has to be more than 0.09.
    EXPECT_GT(least, 0.9f * most);
}

TEST_F(InvadersTest, TheBallShowsThatItCannotBeHurtYet) {
    UFOMissionManager::Instance()->EventStart(2);
    Frames(60);
    Object& ball = *UFOMissionManager::Instance()->cast.members[0];
    Hit(ball, 10);
    EXPECT_TRUE(Shield::Protects(ball));
    EXPECT_EQ(System().messages->messtr.back(), Localize::FindKey("invaders.ball"));
    // The protection hangs on this flag alone: the shield is gone at once, with no frame in
    // between.
    ball.Get<Health>()->m_Muteki = false;
    EXPECT_FALSE(Shield::Protects(ball));
}

TEST_F(InvadersTest, AnInvasionDuringTheNightSaucersFightHasItsOwnMusic) {
    game.clock.Seconds = 20.1 * 3600;
    Frames(60);
    Hit(*UFOManager::Instance()->cast.members[0], 1);
    Frames(30);
    // Makes sure that the saucer's own fight is on and heard, or the change of music below would
    // prove little.
    ASSERT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::BattleUFO);
    UFOMissionManager::Instance()->EventStart(2);
    Frames(30);
    EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::BattleUFOmissionA);
    Frames(60);
    ASSERT_FALSE(UFOManager::Instance()->cast.members.empty()) << "another saucer";
    // Without an invasion such a hit starts the saucer's own fight and its music; here both must
    // stay as they are.
    Hit(*UFOManager::Instance()->cast.members[0], 1);
    Frames(60);
    EXPECT_TRUE(UFOMissionManager::Instance()->IsRunning()) << "a stray shot ends nothing";
    EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::BattleUFOmissionA);
}

TEST_F(InvadersTest, TheNightSaucerComesDownToFistsBetweenHousesToo) {
    Put({88, 0, -58.9f}, 0);
    game.clock.Seconds = 20.1 * 3600;
    Frames(60);
    Object& saucer = *UFOManager::Instance()->cast.members[0];
    // About 10 m from the player along the ground, with 6 in x and 8.1 in z.
    saucer.SetPosition({82, 20, -67}); // over a roof
    Hit(saucer, 1);
    float lowest = 99;
    for (int i = 0; i < 900; ++i) {
        // Healed at every frame, so the player lasts the 900 frames, which are 30 seconds.
        System().m_Character->Get<Health>()->Heal(1000);
        // The lowest point is kept, since the saucer has to come down at some moment and not just
        // at the end.
        Frames(1), lowest = std::min(lowest, saucer.Position().y);
    }
    EXPECT_LT(lowest, 1);
}

TEST_F(InvadersTest, ATiredSaucerComesDownAlsoIfSomebodyRunsUnderIt) {
    Put({122, 0, 250}, 0); // the sports field
    Object& saucer =
        AddInvader(*game.world.FindFirst<UFOManager>()->object, EnemyType::NightUFO, {122, 5, 256});
    // Chasing is its one mode, so it has nothing else to change to. The array is static so that it
    // outlasts whatever still refers to it through waves.
    static constexpr Waves kAfterPlayer[] = {{.mode = FlightMode::Chase, .speed = 5}};
    saucer.Get<UFO_AI>()->waves = kAfterPlayer;
    float lowest = 99;
    game.input.SetAxis("Vertical", 1);
    for (int i = 0; i < 450 && lowest > 1; ++i) {
        const Vec3 way = saucer.Position() - System().cPos;
        // Turns the run towards the saucer at each frame. The angle is counted from z towards x:
        // one that is 3 off in x and 3 in z gives 45 degrees.
        System().cameras->m_CameraController->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
        System().m_Character->Get<Health>()->Heal(1000);
        Frames(1), lowest = std::min(lowest, saucer.Position().y);
    }
    EXPECT_LT(lowest, 1);
}

TEST_F(InvadersTest, NothingShootsAtASmallChildAndWhatFliesComesDownAllTheSame) {
    constexpr int kBoy = 2;
    // Comes before Put, which then places the boy and not the one played before.
    System().ChangeSelectCharacter(kBoy, true);
    Put({122, 0, 250}, 0); // the sports field
    const Object& saucer = AddInvader(game.world.Add("Foes"), EnemyType::UFOminiA, {122, 5, 262});
    for (int second = 0; second < 20 && saucer.Position().y > 1; ++second) Frames(30);
    EXPECT_LT(saucer.Position().y, 1) << "hands never reach it";
    const Health& player = *System().m_Character->Get<Health>();
    // There is no healing in this test, unlike in those above, so a single shot that hit would
    // show.
    EXPECT_EQ(player.m_CurrentHealth, player.m_MaxHealth);
}

TEST_F(InvadersTest, WhomTheOctopusRushesAtTumblesAndDoesNotFly) {
    constexpr Vec3 kField{122, 0, 250};
    Put(kField, 0);
    AddInvader(game.world.Add("Foes"), EnemyType::TakoBoss, kField + Vec3{0, 0, 5});
    const auto& ragdoll = *System().m_Character->Get<RagdollGenerater>();
    float highest = 0;
    for (int i = 0; i < 900; ++i) {
        System().m_Character->Get<Health>()->Heal(1000);
        Frames(1);
        // Counts only while the body is limp. If that never happens, highest stays 0 and the first
        // check below fails; the second sets the limit for how high a tumble may go.
        if (ragdoll.isRagDoll) highest = std::max(highest, ragdoll.GetHipTrm()->Position().y);
    }
    EXPECT_GT(highest, 0.5f) << "it never bowled anybody over";
    EXPECT_LT(highest, 2.5f);
}

TEST_F(InvadersTest, NobodyGetsUpAmongOctopusesWhoHaveComeAfterThem) {
    UFOMissionManager& invasion = *UFOMissionManager::Instance();
    invasion.EventStart(2);
    const Vec3 police{92, 0, -139.5f}; // where one gets up after a fight in these streets
    Put(police + Vec3{0, 0, 3}, 0);
    // Stands on the very spot where the player would get up, and joins the invasion so that it
    // counts as one of its foes.
    invasion.Join(AddInvader(*invasion.object, EnemyType::TakoZako, police));
    Frames(2);
    System().m_Character->Get<Health>()->InstantDeath();
    Frames(30 * 5);
    Click("down.wake");
    Frames(5);
    // The usual place is 3 m from where the player fell, so more than 40 means that another one
    // was chosen.
    EXPECT_GT(Distance(System().m_Character->Position(), police), 40);
}

TEST_F(InvadersTest, PassersByRunFromTheBattleAndBlameNoStrayShot) {
    constexpr Vec3 kStreet{82, 0, -60};
    Put(kStreet, 0);
    Frames(30);
    Object& octopus =
        AddInvader(game.world.Add("Foes"), EnemyType::TakoBoss, kStreet + Vec3{0, 0, 8});
    // Enters the octopus as a foe in a battle, though no invasion has been started.
    Battles::Instance()->Seek(*UFOMissionManager::Instance(), {octopus});
    std::vector<CharacterAI*> passers;
    for (CharacterAI* mind : game.world.FindAll<CharacterAI>())
        if (mind->object->name.find("Crowd") != std::string::npos && passers.size() < 2)
            passers.push_back(mind);
    ASSERT_EQ(passers.size(), 2u);
    passers[0]->object->Get<CharacterController>()->SetPosition(kStreet + Vec3{3, 0, -3});
    Hit(*passers[0]->object, 5);
    // Checked without a frame in between: the blow itself makes them run. It came from the player,
    // yet the octopus gets the blame.
    EXPECT_EQ(passers[0]->isMoveMode, MoveMode::Runaway);
    EXPECT_EQ(passers[0]->GetAttacker(), &octopus);
    // This one is not hit at all and has to notice the battle by itself, within 300 frames or 10
    // seconds.
    passers[1]->object->Get<CharacterController>()->SetPosition(kStreet + Vec3{-3, 0, -3});
    for (int i = 0; i < 300 && passers[1]->isMoveMode != MoveMode::Runaway; ++i) Frames(1);
    EXPECT_EQ(passers[1]->GetAttacker(), &octopus);
}

TEST_F(InvadersTest, AGreenTyreHelpsAgainstThemAndIsNoFoe) {
    constexpr Vec3 kField{122, 0, 250};
    Put(kField, 0);
    UFOMissionManager& invasion = *UFOMissionManager::Instance();
    invasion.EventStart(2); // elsewhere
    Object& small =
        AddInvader(*invasion.object, EnemyType::Robo_KabochaMini, kField + Vec3{0, 0, 6});
    invasion.Join(small);
    // Starts 6 m behind the player while the small one is 6 m ahead, so it has to get past the
    // player without harm. It does not join the invasion. The Ref turns empty once the tyre is
    // gone, which the last line checks.
    const Ref<Object> tyre =
        AddInvader(*invasion.object, EnemyType::Robo_TireAttackEnemy, kField - Vec3{0, 0, 6});
    const Health& player = *System().m_Character->Get<Health>();
    const float before = player.m_CurrentHealth;
    // Sets the tyre off. Nothing in this test strikes the small one, so its end has to come from
    // the tyre.
    Hit(*tyre, 1000);
    for (int second = 0; second < 30 && small.Get<Health>()->IsAlive(); ++second) Frames(30);
    EXPECT_FALSE(small.Get<Health>()->IsAlive());
    EXPECT_EQ(player.m_CurrentHealth, before);
    EXPECT_EQ(std::ranges::count(Battles::Instance()->EnemyObjs, tyre), 0) << "marked on the map";
    invasion.End();
    Frames(30 * 5);
    EXPECT_FALSE(tyre);
}

TEST_F(InvadersTest, BothInvasionsAreOverWhenTheirBossIsDown) {
    // Both are played in the same game, so the second also shows that the first has left nothing
    // behind.
    for (const auto& [number, trophy] :
         {std::pair{"1", Trophy::ID::UFOmissionStage1}, {"2", Trophy::ID::UFOmissionStage2}}) {
        SCOPED_TRACE(number);
        CallForInvasion(number);
        EXPECT_TRUE(FightUntil(trophy, 240));
        Frames(30 * 2);
        const UFOMissionManager& invasion = *UFOMissionManager::Instance();
        // Two seconds after the win, whoever is left must still be listed among the enemies; the
        // 12 seconds after that are for those to go too.
        for (const Ref<Object>& left : invasion.cast.members)
            EXPECT_TRUE(!left || std::ranges::count(invasion.Enemies, left)) << left->name;
        Frames(30 * 12);
        EXPECT_FALSE(invasion.IsRunning());
        EXPECT_TRUE(invasion.cast.members.empty());
    }
}

TEST_F(InvadersTest, AStrayShotAtTheNightSaucerEndsNoMission) {
    game.clock.Seconds = 20.1 * 3600;
    CallForInvasion("1");
    Frames(60);
    Hit(*UFOManager::Instance()->cast.members.at(0), 1);
    Frames(60);
    EXPECT_TRUE(UFOMissionManager::Instance()->IsRunning());
    EXPECT_FALSE(UFOManager::Instance()->cast.members.empty());
    // The hit from before is not lost: once the invasion is over, the saucer's own fight starts
    // without another blow.
    UFOMissionManager::Instance()->End();
    Frames(60);
    EXPECT_TRUE(TrophyManager::Instance()->UFOmission1Running) << "now there is time for it";
}

TEST_F(InvadersTest, WhoeverGoesUpToASmallSaucerGetsIt) {
    Put({122, 0, 250}, 0);
    UFOMissionManager& invasion = *UFOMissionManager::Instance();
    invasion.EventStart(1);
    // Looks through the members anew at each call, as the list changes while the invasion goes on
    // and a place in it would not stay good.
    const auto small = [&] {
        return std::ranges::find_if(invasion.cast.members, [](const Ref<Object>& one) {
            return one->name.starts_with("UFOmini");
        });
    };
    while (small() == invasion.cast.members.end()) Frames(30);
    const Object& saucer = **small();
    const auto away = [&] { return Level(System().cPos - saucer.Position()); };
    for (int second = 0; second < 20 && Length(away()) > 5; ++second) Frames(30);
    // Three metres from the saucer on the side where the player already is, and down on the
    // ground: with the saucer at 10, 4, 0 and the player at 20, 0, 0 this gives 13, 0, 0.
    Put(saucer.Position() + Normalize(away()) * 3 - Vec3{0, saucer.Position().y, 0},
        saucer.Angles().y + 180);
    Walk(1);
    EXPECT_LT(Length(away()), 1.5f) << "it keeps away";
    float lowest = 9;
    // The player just stands there for 300 frames, so the saucer has to come down by itself.
    for (int i = 0; i < 300; ++i) Frames(1), lowest = std::min(lowest, saucer.Position().y);
    EXPECT_LT(lowest, 1) << "hands never reach it";
}

} // namespace
