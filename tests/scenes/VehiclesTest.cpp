// The player gets into the town's cars with friends, drives, and gets out again.
#include "Town.h"
#include "actions/Sit.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/controls/Controls.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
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

    bool StandsFree(const Object& who) {
        const Vec3 at = who.Position();
        const Query solid{.mask = Layer::kGround, .ignore = &who};
        return game.physics.OverlapBox(at + Vec3{0, 1.1f, 0}, {0.3f, 0.9f, 0.3f}, {}, solid)
                   .empty() &&
               game.physics.Raycast(at + Vec3{0, 0.5f, 0}, {0, -1, 0}, 1.2f, solid);
    }
};

TEST_F(VehiclesTest, FromTheDriveToTheStreetAndOutAgain) {
    Object& car = Car("CompactCar (White");
    Put(car.ToWorld({1.4f, 0, 0}), 180);
    Press("Action");
    Frames(20);
    ASSERT_TRUE(Drive().m_Active);
    EXPECT_TRUE(System().DriveModeNow());
    game.input.SetAxis("Gas", 1);
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        if (i % 6 == 0) std::printf("%.2f %.2f %.2f  %d  yaw %.0f gas %.2f\n", car.Position().x, car.Position().y, car.Position().z, Drive().CarSpeedInt().value_or(-1), car.Angles().y, car.Get<VehicleController>()->throttle);
    }
    game.input.SetAxis("Gas", 0);
    EXPECT_GT(car.Position().z, -76);
    EXPECT_GT(Drive().CarSpeedInt().value_or(0), 10);
    Press("Action");
    Frames(20);
    EXPECT_FALSE(System().DriveModeNow());
    EXPECT_TRUE(StandsFree(Player()));
    EXPECT_TRUE(System().controls->AreGiven());
}

} // namespace
