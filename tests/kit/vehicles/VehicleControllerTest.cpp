/*
 * Drives real cars over flat ground, slopes, kerbs and into a dead end, and checks how they move.
 * The tests set throttle, steer and brake by hand, except for one that goes through VehicleInput,
 * and let the world run in between. Speeds are in metres a second; times 3.6 they are kilometres
 * an hour.
 */
#include "engine/input/Input.h"
#include "kit/vehicles/VehicleInput.h"
#include "kit/vehicles/Yard.h"

using VehicleControllerTest = Yard;

TEST_F(VehicleControllerTest, DrivesBrakesAndTurnsWhereItIsSteered) {
    VehicleController& car = AddCar("Car/CompactCar (White");
    car.throttle = 1;
    Live(3);
    EXPECT_GT(car.Speed() * 3.6f, 50);
    // Without steering it must keep straight, or the check of the curve below would prove little.
    EXPECT_NEAR(car.object->Position().x, 0, 0.1f);
    car.steer = 0.5f;
    Live(1);
    EXPECT_GT(car.object->Position().x, 0.5f);
    car.steer = 0;
    car.throttle = -1; // brakes before it goes backwards
    Live(2.5f);
    EXPECT_NEAR(car.Speed(), 0, 5);
    Live(2);
    EXPECT_LT(car.Speed(), -5);
    car.throttle = 0;
    // The brake has to bring it to a full stop from reverse as well.
    car.brake = 1;
    Live(3);
    EXPECT_NEAR(car.Speed(), 0, 0.05f);
}

TEST_F(VehicleControllerTest, AKeyTurnsTheSteeringWheelSoftly) {
    VehicleController& car = AddCar("Car/CompactCar (White");
    auto& hands = *car.object->Get<VehicleInput>();
    hands.SetEnabled(true);
    game.input.SetAxis("Gas", 1);
    game.input.SetAxis("Steer", 1);
    Live(0.1f);
    EXPECT_EQ(car.throttle, 1);
    // The gas follows the key at once, but the wheel takes about half a second to full lock: some
    // 0.2 after 0.1 s.
    EXPECT_NEAR(car.steer, 0.2f, 0.05f);
    Live(0.5f);
    EXPECT_EQ(car.steer, 1);
    // Hands off must also clear what was last set, or the car would drive on by itself.
    hands.SetEnabled(false);
    EXPECT_EQ(car.steer, 0);
    EXPECT_EQ(car.throttle, 0);
}

TEST_F(VehicleControllerTest, StandsStillOnASlope) {
    AddBox("Slope", {0, 1, 50}, {20, 1, 60}, {-15, 0, 0});
    // Both stand askew on a slope of 15 degrees, one switched on and one off, as neither may
    // creep.
    VehicleController& on = AddCar("Car/SedanCar (2)", {-4, 3, 50}, 40);
    VehicleController& off = AddCar("Car/SedanCar (2)", {4, 3, 50}, 40);
    off.SetEnabled(false);
    // They drop onto the slope and settle first; only then are their places noted.
    Live(2);
    const Vec3 was[] = {on.object->Position(), off.object->Position()};
    Live(10);
    EXPECT_LT(Distance(on.object->Position(), was[0]), 0.02f);
    EXPECT_LT(Distance(off.object->Position(), was[1]), 0.02f);
}

TEST_F(VehicleControllerTest, TheSportsCarShows230OnAKilometre) {
    VehicleController& car = AddCar("Car/Car_SportsCar1");
    car.throttle = 1;
    float most = 0;
    for (; car.object->Position().z < 1000; Live(0.1f)) most = std::max(most, car.Speed());
    EXPECT_GT(most * 3.6f, 231);
}

TEST_F(VehicleControllerTest, KerbsDoNotTipItOver) {
    // A kerb 15 cm high with its near edge at z = 27. It is 200 m wide, so cars that come at a
    // slant meet it too.
    AddBox("Pavement", {0, 0.075f, 30}, {200, 0.15f, 6});
    for (const char* path : {"Car/Car_SportsCar1", "Car/SyoubouCar (1)"})
        for (const float yaw : {0.f, 45.f, 75.f})
            for (const float speed : {4.f, 14.f, 28.f}) {
                VehicleController& car = AddCar(path, {-20 * std::sin(Rad(yaw)), 0, 10}, yaw);
                car.object->Get<RigidBody>()->SetVelocity(car.object->Forward() * speed);
                // With full gas the limit holds the car at its first speed until it gets to the
                // kerb.
                car.speedLimit = speed;
                car.throttle = 1;
                float lowest = 1;
                for (float t = 0; t < 6; t += 0.1f) {
                    Live(0.1f);
                    lowest = std::min(lowest, car.object->Up().y);
                }
                // Above 0.9 means that it never leaned by more than about 26 degrees.
                EXPECT_GT(lowest, 0.9f) << path << ' ' << yaw << ' ' << speed;
                EXPECT_GT(car.Speed(), speed * 0.7f) << path << ' ' << yaw << ' ' << speed;
                car.object->DestroyNow();
            }
}

TEST_F(VehicleControllerTest, GetsOutOfAGateThatLeadsNowhereByGasAndSteeringAlone) {
    // The opening is 2.2 m wide and the house stands 1.35 m behind it, so a car that noses in
    // cannot drive on or turn.
    AddBox("Left", {-3.1f, 0.6f, 2}, {4, 1.2f, 0.3f});
    AddBox("Right", {3.1f, 0.6f, 2}, {4, 1.2f, 0.3f});
    AddBox("House", {0, 3, 4}, {12, 6, 1});
    for (const char* path : {"Car/CompactCar (White", "Car/Car_SportsCar1"}) {
        SCOPED_TRACE(path);
        VehicleController& car = AddCar(path, {0, 0, -2});
        Live(0.2f);
        car.throttle = 1;
        Live(3);
        const Vec3 gate = car.object->Position();
        // The gas stays down and no reverse is asked for, so the car has to free itself. The
        // farthest distance counts, as it may come near again within the ten seconds.
        car.steer = 1;
        float away = 0;
        for (int i = 0; i < 100; ++i)
            Live(0.1f), away = std::max(away, Distance(car.object->Position(), gate));
        EXPECT_GT(away, 10);
        car.object->DestroyNow();
    }
}

TEST_F(VehicleControllerTest, ComesBackFromItsRoofAndFromBelowTheWorld) {
    VehicleController& car = AddCar("Car/Car_SUV", {0, 1, 0});
    const Object& object = *car.object;
    // Upside down, with a roll of 180 degrees.
    car.object->SetRotation(Turned({0, 30, 180}));
    Live(5);
    EXPECT_GT(object.Up().y, 0.99f);
    // Far below the ground it must be put back on top at about the same place, not at the start.
    car.object->SetPosition({30, -40, 0});
    Live(4);
    EXPECT_NEAR(object.Position().y, 0, 0.1f);
    EXPECT_NEAR(object.Position().x, 30, 1);
    // Too high is caught as well, and quickly: within 0.2 s it is down to about 300 m.
    car.object->SetPosition({30, 900, 0});
    Live(0.2f);
    EXPECT_LE(object.Position().y, 301);
}
