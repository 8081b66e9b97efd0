// What comes with a siren once an officer is down.
#include "Town.h"
#include "characters/RagdollGenerater.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/CarHealth.h"
#include "vehicles/InReach.h"
#include "vehicles/Siren.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/police/AgentPolice.h"

namespace {

// Calls patrol cars after the player and follows each chase from the siren to the car's
// disappearance. Most tests either report an officer's fall to the PoliceManager or send the first
// car alone from the police box, run frames, and then read sirens, targets and distances. The
// fixture's references are taken once, so they stay with the same player and the same first car
// throughout a test.
class PoliceChaseTest : public TownTest {
protected:
    Object& player = *System().m_Character;
    PoliceManager& police = *PoliceManager::Instance();
    // Uses police, so it has to be declared after it. The cars are made ready before the first is
    // taken from the list.
    Object& car = [this]() -> Object& {
        police.GetPatoCarsReady();
        return *police.PatoCars[0];
    }();

    void SendFromPoliceBox() {
        car.Get<AgentPolice>()->SendAfter(player, &PointNamed("SpawnPointKoban[0]"));
    }
    // At the side of them, in front and behind many a house.
    void ParkCarsInTheStreets() {
        // Each spot lies 1.7 beside a line that StreetSpots drives along, such as -75.7 and -72.3
        // around -74, so the cars narrow the street on alternating sides without closing it.
        constexpr Vec3 kParked[] = {{40, 0, -75.7f},   {85, 0, -72.3f},  {130, 0, -75.7f},
                                    {195, 0, -72.3f},  {40, 0, -131.7f}, {130, 0, -128.3f},
                                    {190, 0, -131.7f}, {40, 0, -202.3f}, {150, 0, -205.7f}};
        size_t next = 0;
        for (const CarHealth* each : game.world.FindAll<CarHealth>())
            if (each->object->Get<VehicleController>() && next < std::size(kParked))
                PutVehicle(*each->object, kParked[next++], 90);
        // Fails if the town has fewer than nine such vehicles. An ASSERT leaves only this helper,
        // so the calling test still runs on.
        ASSERT_EQ(next, std::size(kParked));
    }
    // Every car has to be out, sounding and after the player. It is not the opposite of IsQuiet:
    // with one siren on and another off, both are false.
    bool IsChased() const {
        return std::ranges::all_of(police.PatoCars, [&](const Ref<Object>& each) {
            return each->IsActive() && each->Get<Siren>()->IsOn() &&
                   each->Get<AgentController>()->target == &player;
        });
    }
    bool IsQuiet() const {
        return std::ranges::none_of(police.PatoCars, [](const Ref<Object>& each) {
            return each->IsActive() && each->Get<Siren>()->IsOn();
        });
    }
    void CalmOfficers() {
        for (CharacterAI* each : game.world.FindAll<CharacterAI>())
            if (each->GetAttacker() == &player) each->ResetAim();
    }
    bool IsDown() const { return player.Get<RagdollGenerater>()->isRagDoll; }
    float Away() const { return Distance(car.Position(), player.Position()); }
};

TEST_F(PoliceChaseTest, EndsAsPeopleExpectAndCanBeginAgain) {
    const Vec3 street{60, 0.2f, -16}, lake{780, 24, 1490};
    auto& health = *player.Get<Health>();
    // Each entry is one way for a chase to end. They run in this order within one test, so each
    // also has to leave the town fit for the next chase.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the police are calm", [&] { CalmOfficers(); }},
        {"hours are skipped", [&] { game.JumpTo("Mon 15:00"); }},
        {"the player is far away for long", [&] { Put(lake, 0), Frames(30 * 21); }},
        {"the player is down", [&] { health.SetHealthAmount(0), health.Die({}, {}, &car); }},
        {"the cars are wrecks",
         [&] {
             for (const Ref<Object>& each : police.PatoCars) {
                 each->Get<CarHealth>()->isEnemyRobot = true; // also if nobody looks
                 each->Get<CarHealth>()->Damage({.amount = 1e4f, .attacker = &player});
             }
         }},
    };
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        // The round in which the player goes down leaves no health, so each round begins by
        // filling it up.
        health.SetHealthAmount(health.m_MaxHealth);
        Put(street, 0);
        // Five rounds in one test would otherwise use up the number of calls the police answer in
        // a day.
        police.ResetPoliceMaxCnt();
        police.PoliceDie(&player);
        Frames(30);
        EXPECT_TRUE(IsChased());
        end();
        Frames(10);
        EXPECT_TRUE(IsQuiet());
        // Far from the cars for 930 frames, 31 seconds: with the chase over, they have to be gone
        // and not just silent.
        Put(lake, 0);
        Frames(30 * 31);
        for (const Ref<Object>& each : police.PatoCars) EXPECT_FALSE(each->IsActive());
    }
}

TEST_F(PoliceChaseTest, IsGoneTheNextMorningThoughThePlayerLooks) {
    Put({60, 0.2f, -16}, 0);
    police.PoliceDie(&player);
    Frames(30 * 9);
    ASSERT_TRUE(IsChased());
    // The car has to be near, or its going could be put down to distance instead of the clock.
    ASSERT_LT(Away(), 30);
    auto& health = *car.Get<CarHealth>();
    // Down to a fifth, so that full health at the end shows the car was repaired between its two
    // outings.
    health.SetHealthAmount(health.m_MaxHealth * 0.2f);
    System().clock->JumpBy(At(22));
    Frames(2);
    for (const Ref<Object>& each : police.PatoCars) EXPECT_FALSE(each->IsActive());
    EXPECT_FALSE(car.Get<AgentPolice>()->Officer);
    police.PoliceDie(&player);
    Frames(30);
    EXPECT_TRUE(IsChased()) << "they come again";
    EXPECT_EQ(health.m_CurrentHealth, health.m_MaxHealth) << "still smoking";
}

TEST_F(PoliceChaseTest, ThePlayerHearsWhenItIsOver) {
    Put({100, 0.2f, -130}, -90);
    const auto& lines = System().messages->messtr;
    // Looked up by key, so the comparison holds in whichever language the texts are loaded.
    const std::string over = Localize::FindKey("police.over");
    const Battles& battles = *Battles::Instance();
    SendFromPoliceBox();
    Frames(60);
    // The last line is streamed only when the check fails, and then the list cannot be empty.
    EXPECT_TRUE(lines.empty() || lines.back() != over) << lines.back();
    EXPECT_EQ(battles.BattleCnt, 1);
    EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::Battle1);
    car.Get<AgentPolice>()->GiveUp();
    Frames(60);
    EXPECT_EQ(battles.BattleCnt, 0);
    // Has to stop the test here, as back() on an empty list is undefined.
    ASSERT_FALSE(lines.empty());
    EXPECT_EQ(lines.back(), over);
}

TEST_F(PoliceChaseTest, WhoeverHitsACarOnItsWayHomeIsChased) {
    Put({100, 0.2f, -130}, -90); // looks at it
    SendFromPoliceBox();
    Frames(30);
    car.Get<AgentPolice>()->GiveUp();
    Frames(10);
    EXPECT_TRUE(IsQuiet());
    car.Get<CarHealth>()->Damage({.amount = 1, .attacker = &player});
    Frames(10);
    // Asks this car alone, since IsChased wants every patrol car and only this one was sent.
    EXPECT_EQ(car.Get<AgentController>()->target, &player);
    EXPECT_TRUE(car.Get<Siren>()->IsOn());
}

TEST_F(PoliceChaseTest, ABumpKnocksOverAndHurtsNobody) {
    Put({100, 0.2f, -130}, 90);
    const float health = player.Get<Health>()->m_CurrentHealth;
    SendFromPoliceBox();
    bool hasFallen = false;
    // Looks every 3 frames for at most 300, ten seconds, and stops at the first fall, so that a
    // player who gets up again is not missed.
    for (int i = 0; i < 100 && !hasFallen; ++i) Frames(3), hasFallen = IsDown();
    EXPECT_TRUE(hasFallen);
    Frames(60);
    // A bump may cost a little, but less than ten points.
    EXPECT_GT(player.Get<Health>()->m_CurrentHealth, health - 10);
}

TEST_F(PoliceChaseTest, NobodyTakesTheCarFromItsOfficer) {
    SendFromPoliceBox();
    for (const Vec3 place : {Vec3{0, 0, 4.5f}, Vec3{1.3f, 0, 0}}) { // before its nose, at its door
        Put(car.ToWorld(place), 0);
        EXPECT_FALSE(NearestInReach<VehicleController>(player));
    }
}

using PoliceChaseSlow = PoliceChaseTest;

// Every 25 metres of the quarter's streets.
std::vector<Vec3> StreetSpots() {
    std::vector<Vec3> spots;
    for (const float z : {-16.f, -74.f, -130.f, -204.f})
        for (float x = 20; x < 238; x += 25) spots.push_back({x, 0.2f, z});
    // The long cross street goes down to -205, the other two to -105. That makes 36 spots along
    // and 19 across, 55 trips in all.
    for (const float x : {62.f, 110.f, 172.f})
        for (float z = -5; z > (x == 62 ? -220 : -125); z -= 25) spots.push_back({x, 0.2f, z});
    return spots;
}

// Runs under its own suite name on the same fixture, so a filter can leave this long test out.
TEST_F(PoliceChaseSlow, ACarFromThePoliceBoxReachesEveryStreetOfTheQuarter) {
    ParkCarsInTheStreets();
    std::string failed;
    for (const Vec3 spot : StreetSpots()) {
        car.Get<AgentPolice>()->Hide();
        // The last trip may have ended with the player knocked over. Waits up to 600 frames for
        // them to stand before they are put elsewhere.
        for (int i = 0; i < 60 && IsDown(); ++i) Frames(10);
        Put(spot, 0);
        // Dents from earlier trips must not add up and stop the car on a later one.
        car.Get<CarHealth>()->Heal(1000);
        SendFromPoliceBox();
        float stuck = 0, longest = 0, seconds = 0;
        Vec3 at = car.Position();
        for (; seconds < 90 && Away() > 4 && !IsDown(); seconds += 0.1f) {
            Frames(3);
            // Measures time without getting more than 2 away from the last mark, so circling on
            // the spot counts as stuck too. At 0.5 a step the distance is 2 after four steps,
            // still stuck at 0.4 seconds, and 2.5 after the fifth, which resets the count and
            // moves the mark.
            stuck = Distance(car.Position(), at) > 2 ? 0 : stuck + 0.1f;
            if (stuck == 0) at = car.Position();
            longest = std::max(longest, stuck);
        }
        // A car that arrives still fails if it once stood for over ten seconds. Spots are gathered
        // instead of stopping at the first, so one run names them all.
        if (seconds >= 90 || longest > 10)
            failed += " (" + std::to_string(int(spot.x)) + ", " + std::to_string(int(spot.z)) + ")";
    }
    EXPECT_EQ(failed, "");
}

} // namespace
