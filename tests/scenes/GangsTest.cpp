// The gangs: who waits where, how their bosses are beaten, and what is left of it.
#include "Brawler.h"
#include "Town.h"
#include "actions/Sit.h"
#include "characters/RagdollGenerater.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "events/gangs/BuildingBreakManager.h"
#include "events/gangs/YakuzaEventManager.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "world/breaking/HouseBreak.h"
#include "world/effects/ParticleRemoverOnActiveFalse.h"
#include "world/lift/EV.h"
#include "world/switches/HideoutView.h"

namespace {

// Shared helpers for the tests below. Visit moves the player and lets the world run, Standing and
// Angry count who is there, and Beat and BeatAll strike people down in the player's name. Standing
// searches afresh at each call, so its counts are only as recent as the last frames run.
class GangsTest : public TownTest {
protected:
    static bool HasWon(Trophy::ID trophy) {
        return TrophyManager::Instance()->MissionCheck(trophy);
    }
    // Those who stand, by a part of their names.
    std::vector<Ref<Object>> Standing(std::string_view name) {
        // The match is on any part of the name, so a short word gathers several groups: "Momogumi"
        // finds the guards, the katana bearers and both bosses, while "Kumityo_" with its
        // underscore leaves out "KumityoMomogumi".
        std::vector<Ref<Object>> found;
        // Only life is checked here, not whether the object is active, so a test that cares about
        // activity has to ask for it itself.
        for (CharacterAI* mind : game.world.FindAll<CharacterAI>(Among::All))
            if (mind->object->name.find(name) != std::string::npos && mind->IsAlive())
                found.emplace_back(mind->object);
        return found;
    }
    int Angry(std::string_view name) {
        return int(std::ranges::count_if(Standing(name), [](const Ref<Object>& one) {
            return one->Get<CharacterAI>()->isAttacker();
        }));
    }
    static void Beat(const Object& foe) {
        // The player is named as attacker, so the blow counts as his, as it would in a real fight.
        foe.Get<Health>()->Damage({.amount = 1000, .attacker = System().m_Character.Get()});
    }
    void BeatAll(std::string_view name) {
        // Standing returns its own list, so striking people down inside the loop cannot disturb
        // the walk over them.
        for (const Ref<Object>& foe : Standing(name)) Beat(*foe);
        // Ten frames, a third of a second, let the world respond to the deaths before the test
        // looks again.
        Frames(10);
    }
    void Visit(Vec3 at, float seconds = 2) {
        Put(at, 0);
        // Healing comes before the frames run, so each visit starts without the wounds of the
        // last, and any loss seen afterwards was suffered during this one.
        System().m_Character->Get<Health>()->Heal(1000);
        // The tests count 30 frames to the second: the default visit of 2 seconds runs 60 frames,
        // one of 0.5 runs 15.
        Frames(int(seconds * 30));
    }
};

// These share the name "Yakuza2_FBX" with the people in the hall but stand there before it is
// visited, so counts of the hall have to allow for them.
constexpr size_t kPatrol = 2;

TEST_F(GangsTest, TheOfficeFillsUpAndItsBossIsAtTheEnd) {
    Frames(60);
    EXPECT_EQ(Standing("Yakuza2_FBX").size(), kPatrol);
    Visit({-24, 0, 160});
    const auto hall = Standing("Yakuza2_FBX");
    EXPECT_EQ(hall.size(), 10 + kPatrol);
    for (const Ref<Object>& member : hall) EXPECT_FALSE(member->Get<CharacterAI>()->isAttacker());
    const auto naps = [](const Ref<Object>& one) {
        return one->Get<Sit>()->isSat && one->GetBelow<ParticleRemoverOnActiveFalse>();
    };
    EXPECT_EQ(std::ranges::count_if(hall, naps), 1) << "in the coffin, with a mark of sleep";
    Visit({-30, 5.1f, 170});
    EXPECT_EQ(Angry("Yakuza2_FBX"), 10);
    // The first kPatrol entries are taken to be the patrol, so indices 2 to 5 are four of the
    // hall's ten; that leaves 6 of the 10 angry.
    for (int i = 0; i < 4; ++i) Beat(*hall[size_t(i) + kPatrol]);
    Frames(10);
    EXPECT_EQ(Angry("Yakuza2_FBX"), 6);
    // Going far away for 25 seconds and coming back shows that the fallen are not replaced: 12
    // stood at first, 4 were beaten, and 6 + 2 remain.
    Visit({82, 0, -60}, 25);
    Visit({-30, 5.1f, 170});
    EXPECT_EQ(Standing("Yakuza2_FBX").size(), 6 + kPatrol) << "who was beaten has had enough";
    BeatAll("Yakuza2_FBX");
    Visit({-25, 9.3f, 170});
    EXPECT_EQ(Standing("Yakuza2_Rouya").size(), 2u);
    Visit({-12, 9.3f, 170});
    ASSERT_EQ(Standing("Kumityo_").size(), 1u);
    EXPECT_FALSE(HasWon(Trophy::ID::Event_Yakuza));
    // Any open message is closed first, so that a mesTime of 0 after the next beating means that
    // no new one was shown.
    System().messages->MessageClose();
    BeatAll("Yakuza2_");
    EXPECT_EQ(System().messages->mesTime, 0) << "told where the boss is, whom one sees";
    BeatAll("Kumityo_");
    EXPECT_TRUE(HasWon(Trophy::ID::Event_Yakuza));
    Visit({82, 0, -60}, 25);
    EXPECT_TRUE(Standing("Yakuza2_Rouya").empty());
    Visit({-12, 9.3f, 170});
    EXPECT_EQ(Standing("Kumityo_").size(), 1u) << "is there again for whoever comes back";

    Visit({82, 0, -60}, 25);
    // Counted again from afar rather than taken as kPatrol, since the patrol was beaten too; the
    // checks below then measure only what the hall adds.
    const size_t others = Standing("Yakuza2_FBX").size();
    Visit({-24, 0, 160});
    EXPECT_EQ(Standing("Yakuza2_FBX").size(), others) << "the hall has enough for today";
    YakuzaEventManager::Instance()->Approach(true);
    Frames(60);
    EXPECT_EQ(Standing("Yakuza2_FBX").size(), others + 10) << "but a car wakes everybody";
}

TEST_F(GangsTest, BareHandsAreEnoughForTheWholeHall) {
    System().clock->JumpBy(At(24)); // it is full from the second day on
    Visit({-24, 0, 160});
    const auto isWon = [&] { return Standing("Yakuza2_FBX").size() <= kPatrol; };
    Troupe hall;
    hall.members = Standing("Yakuza2_FBX");
    // The hall is upstairs at a height of about 5, so whoever stands below 3 belongs to the street
    // and is left out of the fight.
    std::erase_if(hall.members, [](const Ref<Object>& one) { return one->Position().y < 3; });
    EXPECT_EQ(hall.members.size(), 20u);
    Visit({-30, 5.1f, 170}, 0.5f);
    EXPECT_TRUE((Brawler{game}.Beat([&]() -> const Troupe& { return hall; }, isWon, 120)));
}

TEST_F(GangsTest, AFightRestsWhileThePlayerDoesWithoutTheCrowd) {
    const Health& health = *System().m_Character->Get<Health>();
    // Gives the health lost over a stretch of time. It would be negative if health were regained,
    // so the later check for exactly 0 rules out both blows and healing.
    const auto lost = [&](float seconds) {
        const float before = health.m_CurrentHealth;
        Frames(int(30 * seconds));
        return before - health.m_CurrentHealth;
    };
    Visit({-24, 0, 160});
    Visit({-30, 5.1f, 170});
    EXPECT_GT(lost(4), 0);
    System().m_Character->Get<Health>()->Heal(1000);
    Population::Instance()->IsCrowdOff = true;
    lost(1); // a blow may be on its way
    EXPECT_EQ(lost(4), 0);
    Population::Instance()->IsCrowdOff = false;
    EXPECT_GT(lost(6), 0);
}

TEST_F(GangsTest, WhoeverWasKnockedOutGetsUpDownstairsAndMeetsTheBossAgain) {
    Visit({-12, 9.3f, 170});
    const auto boss = Standing("Kumityo_");
    ASSERT_EQ(boss.size(), 1u);
    Object& player = *System().m_Character;
    player.Get<Health>()->InstantDeath();
    Frames(30 * 5);
    Click("down.wake");
    Frames(30);
    const auto& body = *player.Get<RagdollGenerater>();
    // Both feet must be less than half a unit above the player's position, which fails if the
    // ragdoll's limbs stay behind when the body is moved.
    for (const Object* foot : {body.GetFootLTrm(), body.GetFootRTrm()})
        EXPECT_LT(foot->Position().y, player.Position().y + 0.5f);
    Frames(30 * 5);
    EXPECT_FALSE(boss[0]->Get<CharacterAI>()->isAttacker());
    Visit({-12, 9.3f, 170});
    // The reference taken before the knockout is tested first: it has to be the same boss who is
    // still there and angry again, not a newcomer of the same name.
    EXPECT_TRUE(boss[0] && boss[0]->Get<CharacterAI>()->isAttacker());
}

TEST_F(GangsTest, NoRainOfBlowsKeepsABossFromStrikingBack) {
    Visit({-12, 9.3f, 170});
    // The others are removed first, so that the health lost below can be put down to the boss.
    BeatAll("Yakuza2_");
    Troupe boss;
    boss.members = Standing("Kumityo_");
    ASSERT_EQ(boss.members.size(), 1u);
    Health& own = *System().m_Character->Get<Health>();
    own.Heal(1000);
    const auto foes = [&]() -> const Troupe& {
        // Each time the Brawler asks for its foes the boss is healed, so the fight is not cut
        // short by his defeat.
        boss.members[0]->Get<Health>()->Heal(1000);
        return boss;
    };
    // Here the goal is to be hit: the fight counts as won once the player is more than 25 below
    // full health, for instance under 75 of 100.
    const auto isStruckTwice = [&] { return own.m_CurrentHealth < own.m_MaxHealth - 25; };
    EXPECT_TRUE((Brawler{game}.Beat(foes, isStruckTwice, 15)));
}

TEST_F(GangsTest, WhoeverTearsDownTheShopMeetsTheTowersBoss) {
    Visit({-3, 0, 250});
    Ref<HouseBreak> shop;
    for (HouseBreak* each : game.world.FindAll<HouseBreak>(Among::All))
        if (Distance(each->object->Position(), System().cPos) < 20) shop = each;
    ASSERT_TRUE(shop);
    // The shop is broken from where the player stands. The workers are looked for after 5 seconds,
    // the gang and its boss only after 5 more.
    shop->Break(System().cPos);
    Visit({-3, 0, 250}, 5);
    EXPECT_EQ(Standing("sagyouin").size(), 3u);
    Visit({-3, 0, 250}, 5);
    EXPECT_EQ(Standing("Yakuza2_FBX_LOD3Momogumi").size(), 4u);
    ASSERT_EQ(Standing("KumityoMomogumi").size(), 1u);
    EXPECT_GT(Standing("KumityoMomogumi")[0]->Position().y, 70) << "on the roof";
    BeatAll("KumityoMomogumi");
    EXPECT_TRUE(HasWon(Trophy::ID::Event_Momogumi));
    Visit({-3, 0, 250}, 25);
    // Only the boss was beaten, so this also shows that his four guards leave once he has lost and
    // the player has gone.
    EXPECT_TRUE(Standing("Momogumi").empty());

    // The workers of the first time are cleared away, so that any found after the second break
    // would have to be new.
    BeatAll("sagyouin");
    shop->object->Call("HouseBroke"); // another day
    Visit({-3, 0, 250}, 8);
    EXPECT_TRUE(Standing("sagyouin").empty()) << "the shop is nobody's any more";
    EXPECT_TRUE(Standing("Momogumi").empty());
}

TEST_F(GangsTest, WhoeverGetsUpAtTheTowerHasTimeToReachTheLift) {
    // Brings the gang out directly, without the shop having to be torn down first.
    BuildingBreakManager::Instance()->MomogumiVisible();
    Visit({-32, 0, 238}, 20);
    EXPECT_GE(Standing("LOD3Momogumi").size(), 4u);
    Health& own = *System().m_Character->Get<Health>();
    own.InstantDeath();
    Frames(30 * 5);
    Click("down.wake");
    Frames(30 * 15);
    // Full health 15 seconds after waking means that nobody has hit the player in that time; the
    // guards are expected only after another 15.
    EXPECT_EQ(own.m_CurrentHealth, own.m_MaxHealth);
    EXPECT_EQ(Standing("KumityoMomogumi").size(), 1u) << "waits upstairs";
    Frames(30 * 15);
    EXPECT_GE(Standing("LOD3Momogumi").size(), 4u) << "and then they are back";
}

TEST_F(GangsTest, NoBlowCarriesTheBossOffHisRoof) {
    BuildingBreakManager::Instance()->MomogumiVisible();
    Visit({-36, 77, 258}, 3);
    const auto boss = Standing("KumityoMomogumi");
    ASSERT_EQ(boss.size(), 1u);
    auto& body = *boss[0]->Get<RagdollGenerater>();
    for (const Vec3 way : {Vec3{-12, 5, 0}, {12, 8, 0}, {0, 5, -16}, {3, 12, 8}}) {
        // He is put back on the roof before every throw, so each direction is tried from the same
        // spot and the throws do not add up.
        boss[0]->Get<CharacterController>()->SetPosition({-32, 77, 250});
        Frames(30);
        body.RagdollON(3);
        body.Throw(way);
        Frames(30 * 6);
        // He starts at 77, so after six seconds to fly and land, anything above 76 means that he
        // is still up there.
        EXPECT_GT(boss[0]->Position().y, 76) << way.x << " " << way.z;
    }
}

TEST_F(GangsTest, TheBossStaysOnHisRoofAndSparesWhoeverIsInTheLift) {
    EV& lift = *game.world.FindFirst<EV>();
    lift.GotoStart(*lift.evDoors.back());
    BuildingBreakManager::Instance()->MomogumiVisible();
    Frames(30 * 16); // the player is far away
    const auto boss = Standing("KumityoMomogumi");
    ASSERT_EQ(boss.size(), 1u);
    EXPECT_NEAR(boss[0]->Position().y, PointNamed("KumityouMomoPoints").Position().y, 0.5f);
    // The place is given in the lift's own coordinates, just above its floor, so it holds wherever
    // the lift has stopped.
    Visit(lift.object->ToWorld({0, 0.1f, -0.3f}), 12);
    EXPECT_TRUE(IsPlayerIn("TowerLift"));
    const Health& own = *System().m_Character->Get<Health>();
    EXPECT_EQ(own.m_CurrentHealth, own.m_MaxHealth);
}

TEST_F(GangsTest, WhoeverIsLeftInTheHideoutFindsOut) {
    Visit({290, 60.6f, 522});
    // Kept before the switch, because m_Character refers to somebody else afterwards.
    const Ref<Object> left = System().m_Character;
    System().ChangeSelectCharacter(System().m_CharaNum == 1 ? 2 : 1, true);
    Frames(90);
    // The hideout's floor is at 60.6, so below 40 the one left behind is clearly no longer in it.
    EXPECT_LT(left->Position().y, 40);
}

TEST_F(GangsTest, TheTowersGangGoesHomeInTheNight) {
    BuildingBreakManager& gang = *BuildingBreakManager::Instance();
    gang.MomogumiVisible();
    Frames(30 * 4);
    EXPECT_EQ(Standing("KumityoMomogumi").size(), 1u);
    const Object& sniper = *Standing("LOD3Momogumi")[0];
    Visit(Level(sniper.Position()) + Vec3{0, 0, 55}, 1);
    EXPECT_TRUE(sniper.Get<CharacterAI>()->Mesh->IsActive()) << "shoots, and cannot be seen";
    System().clock->JumpBy(At(24));
    Frames(60);
    EXPECT_TRUE(Standing("Momogumi").empty());
    EXPECT_FALSE(gang.MomogumiShowed);
}

TEST_F(GangsTest, AFriendComesAlongIntoTheHideoutAndOutAgain) {
    constexpr Vec3 kYard{286, 27.3f, 503.4f}, kHall{290, 60.6f, 522};
    Visit(kYard);
    const Ref<Object> companion = System().ChangeCharacter[2];
    DefendStart(*companion->Get<CharacterAI>(), *System().m_Character, true);
    // Yard and hall differ by 33.3 in height alone, so being within 5 of each place shows that the
    // companion has changed levels both ways.
    for (const Vec3 place : {kYard, kHall, kYard}) {
        Visit(place, 4);
        EXPECT_LT(Distance(companion->Position(), place), 5);
    }
}

TEST_F(GangsTest, WhoeverRunsUpToTheRocketMenGetsThem) {
    // Half a second is enough for the gunners to appear; the player is then put 5.5 nearer and
    // turned, with no frames in between for them to use.
    Visit({279, 60.6f, 522}, 0.5f);
    Put({273.5f, 60.6f, 522}, -90);
    Troupe gunners;
    gunners.members = Standing("LOD3Momogumi");
    ASSERT_EQ(gunners.members.size(), 2u);
    EXPECT_TRUE((Brawler{game}.Beat([&]() -> const Troupe& { return gunners; },
                                    [&] { return Standing("LOD3Momogumi").empty(); }, 15)));
    EXPECT_GT(System().m_Character->Get<Health>()->m_CurrentHealth, 50);
}

TEST_F(GangsTest, EachRoomOfTheHideoutHasItsSurprise) {
    // The second round finds the hideout already beaten once and CharacterEnemy switched off; the
    // rooms must fill and empty just as before.
    for (int visit = 0; visit < 2; ++visit) {
        SCOPED_TRACE(visit);
        Population::Instance()->CharacterEnemy->SetActive(visit == 0); // one need not come in
        System().music->FollowFight(true);
        Visit({290, 60.6f, 522});
        EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::MomogumiInside);
        // The entrance hall is empty at first: the gang appears room by room as the player goes
        // on.
        EXPECT_TRUE(Standing("Momogumi").empty());
        Visit({303, 60.6f, 522});
        ASSERT_EQ(Standing("sagyouin2").size(), 3u);
        EXPECT_TRUE(Standing("sagyouin2")[0]->IsActive());
        Visit({273, 60.6f, 510});
        EXPECT_EQ(Standing("MomogumiKatana").size(), 2u);
        Visit({273, 60.6f, 533});
        ASSERT_EQ(Standing("KumityoMomogumiSP").size(), 1u);
        EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::MomogumiInsideBoss);
        BeatAll("KumityoMomogumiSP");
        EXPECT_TRUE(HasWon(Trophy::ID::MomogumiInside));
        EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::MomogumiInside);
        Frames(50);
        // The reward is announced only after the first victory, so on the second round there is
        // nothing to click away.
        if (visit == 0) Click("done"); // is told of the reward
        // Time must be running at its normal rate again, or the visits that follow would not play
        // out as counted.
        EXPECT_EQ(game.time.Scale, 1);
        Visit({82, 0, -60});
        EXPECT_TRUE(Standing("sagyouin2").empty());
        EXPECT_TRUE(Standing("Momogumi").empty());
    }
}

TEST_F(GangsTest, WhoeverComesToHelpTheGrandBossStandsInNobody) {
    System().ChangeSelectCharacter(2, true); // a small child, whom they let pass
    Visit({273, 60.6f, 531}, 35);
    const std::vector<Ref<Object>> helpers = Standing("MomogumiKatana");
    // Two stand there from the start, as the test above shows, so more than two means that help
    // has come.
    ASSERT_GT(helpers.size(), 2u);
    // With j below i each pair is compared once and nobody with himself: three helpers give three
    // pairs.
    for (size_t i = 0; i < helpers.size(); ++i)
        for (size_t j = 0; j < i; ++j)
            EXPECT_GT(Distance(helpers[i]->Position(), helpers[j]->Position()), 0.5f);
}

TEST_F(GangsTest, WhoeverFliesAgainstTheHideoutSeesACloud) {
    Visit({286, 27.3f, 503.4f});
    const Object& cloud = *game.world.FindFirst<HideoutView>()->Outside;
    // Measured while the player is still outside, since the cloud is switched off once he is in
    // the hideout.
    const Bounds puffs = cloud.Get<MeshRenderer>()->WorldBounds();
    for (const Vec3 above : {Vec3{255.1f, 80, 500.1f}, {290, 80, 522}, {324.9f, 80, 544.9f}}) {
        // From a height of 80 the ray reaches down to 0, so it meets the first ground below the
        // point, which should be the hideout's top.
        const auto hit = game.physics.Raycast(above, {0, -1, 0}, 80, {.mask = Layer::kGround});
        ASSERT_TRUE(hit);
        EXPECT_TRUE(puffs.Has(hit->point)) << hit->point.y;
        // The cloud has to cover the point that was hit yet rise less than 0.4 above it: with
        // ground at 70 its top must lie between 70 and 70.4.
        EXPECT_LT(puffs.hi.y, hit->point.y + 0.4f) << "nobody lands within it";
    }
    Visit({290, 60.6f, 522});
    EXPECT_FALSE(cloud.IsActive()) << "it would fill the rooms";
}

} // namespace
