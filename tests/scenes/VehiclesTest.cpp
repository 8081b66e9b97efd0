// The player gets into the town's cars with friends, drives, and gets out again.
#include "Town.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/controls/Controls.h"
#include "core/trophies/TrophyManager.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/settings/SettingManager.h"
#include "vehicles/CarHealth.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/fleet/CarManager.h"

#include <random>

namespace {

class VehiclesTest : public TownTest {
protected:
    VehiclesTest() { game.JumpTo("Mon 10:00"); }

    Object& Car(std::string_view name) {
        for (const CarHealth* car : game.world.FindAll<CarHealth>())
            if (car->object->name.find(name) != std::string::npos) return *car->object;
        throw std::runtime_error("no " + std::string(name));
    }
    Object& Player() { return *System().m_Character; }
    DriveVehicle& Drive() { return *Player().Get<DriveVehicle>(); }

    void GetIn(Object& car) {
        Put(car.ToWorld({1.6f, 0, 0}), 0);
        Press("Action");
        Frames(15);
    }
    void GiveGas(int frames, float steer = 0) {
        game.input.SetAxis("Steer", steer);
        game.input.SetAxis("Gas", 1);
        Frames(frames);
        game.input.SetAxis("Steer", 0);
        game.input.SetAxis("Gas", 0);
    }
    Object& BringFriend(int number) {
        Object& mate = *System().ChangeCharacter[size_t(number)];
        mate.Get<CharacterController>()->SetPosition(Player().Position() + Vec3{0, 0, 1});
        DefendStart(*mate.Get<CharacterAI>(), Player(), true);
        return mate;
    }
    // On the ground, and in nothing.
    std::string FaultOf(const Object& who) {
        const Vec3 at = who.Position();
        const Query solid{.mask = Layer::kGround, .ignore = &who};
        for (const Collider* wall :
             game.physics.OverlapBox(at + Vec3{0, 1, 0}, {0.2f, 0.6f, 0.2f}, {}, solid))
            return "stands in " + wall->object->name;
        if (!game.physics.Raycast(at + Vec3{0, 1, 0}, {0, -1, 0}, 4, solid)) return "has no ground";
        return who.Parent() && who.GetAbove<CarHealth>() ? "is still aboard" : "";
    }
};

TEST_F(VehiclesTest, FromHomeOntoTheStreetAndOutAgain) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    ASSERT_TRUE(Drive().m_Active);
    EXPECT_TRUE(System().DriveModeNow());
    GiveGas(30);
    EXPECT_GT(Drive().CarSpeedInt().value_or(0), 10);
    EXPECT_GT(car.Position().z, -79);
    Press("Action");
    Frames(20);
    EXPECT_FALSE(System().DriveModeNow());
    EXPECT_EQ(FaultOf(Player()), "");
    const Vec3 before = Player().Position();
    Walk(1, -1);
    EXPECT_GT(Distance(before, Player().Position()), 1) << "without controls";
}

TEST_F(VehiclesTest, FriendsRideAlongAndGetOutToo) {
    Object& car = Car("Car_SUV");
    Put(car.ToWorld({1.6f, 0, 0}), 0);
    const std::vector<Ref<Object>> friends = {BringFriend(0), BringFriend(2)};
    Frames(10);
    Press("Action");
    Frames(60);
    ASSERT_TRUE(Drive().m_Active);
    for (const Ref<Object>& each : friends) EXPECT_TRUE(each->IsBelow(car)) << each->name;
    GiveGas(45);
    Press("Action");
    Frames(60);
    for (const Ref<Object>& each : friends) EXPECT_EQ(FaultOf(*each), "") << each->name;
}

TEST_F(VehiclesTest, TheLakeEndsADriveAndTheMenuBringsTheCarBack) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    PutVehicle(car, {0, 0, -300}, 180); // off the beach
    Frames(90);
    EXPECT_TRUE(car.Get<CarHealth>()->IsBroken());
    EXPECT_FALSE(Drive().m_Active);
    CarManager::Instance()->ResetMyCars();
    Frames(10);
    EXPECT_LT(Distance(car.Position(), {30.35f, 0, -80.39f}), 0.3f);
    GetIn(car);
    GiveGas(20);
    EXPECT_GT(Drive().CarSpeedInt().value_or(0), 5);
}

TEST_F(VehiclesTest, ACarOnTheSchoolRoofWinsATrophyAndMoney) {
    Object& car = Car("Car_SUV");
    GetIn(car);
    PutVehicle(car, {146, 10.7f, 95.6f}, -90);
    GiveGas(45);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::CarSchoolRoof));
}

// At random places of the town, with two friends.
TEST_F(VehiclesTest, GettingInAndOutWorksAnywhereSlow) {
    std::mt19937 random(7);
    const auto between = [&](float a, float b) {
        return std::uniform_real_distribution<float>(a, b)(random);
    };
    Object& car = Car("CompactCar (White");
    const std::vector<Ref<Object>> friends = {BringFriend(0), BringFriend(2)};
    int tries = 0, alone = 0, badly = 0;
    while (tries < 150) {
        const auto ground =
            game.navigation.Nearest({between(-250, 460), between(0, 12), between(-250, 340)}, 6);
        if (!ground) continue;
        ++tries;
        PutVehicle(car, *ground, between(0, 360));
        Put(car.ToWorld({1.3f, 0.3f, between(-1, 1)}), 0);
        Drive().m_VehicleController = car.Get<VehicleController>();
        Drive().StartAbility();
        Frames(6);
        for (const Ref<Object>& each : friends) {
            each->Get<CharacterController>()->SetPosition(car.ToWorld({-1.6f, 0, 0}));
            Frames(4);
        }
        std::vector<Ref<Object>> aboard = friends;
        std::erase_if(aboard, [&](const Ref<Object>& each) { return !each->IsBelow(car); });
        alone += int(friends.size() - aboard.size());
        GiveGas(int(between(0, 40)), between(-1, 1));
        Drive().StopAbility();
        Frames(20);
        const std::string where = TextOf(ground->x) + ", " + TextOf(ground->y) + ", " +
                                  TextOf(ground->z) + " try " + std::to_string(tries);
        EXPECT_EQ(FaultOf(Player()), "") << where;
        for (const Ref<Object>& each : aboard) badly += !FaultOf(*each).empty();
        ASSERT_TRUE(System().controls->AreGiven() && !System().DriveModeNow()) << where;
    }
    EXPECT_LT(alone, 15) << "friends left behind";
    EXPECT_LT(badly, 3) << "friends"; // who catch up unseen do not know of parked cars
}

} // namespace
