#include "kit/vehicles/Yard.h"

using VehicleControllerTest = Yard;

TEST_F(VehicleControllerTest, DrivesBrakesAndTurnsWhereItIsSteered) {
    VehicleController& car = AddCar("Car/CompactCar (White");
    car.throttle = 1;
    Live(3);
    EXPECT_GT(car.Speed() * 3.6f, 50);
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
    car.brake = 1;
    Live(3);
    EXPECT_NEAR(car.Speed(), 0, 0.05f);
}

TEST_F(VehicleControllerTest, StandsStillOnASlope) {
    AddBox("Slope", {0, 1, 50}, {20, 1, 60}, {-15, 0, 0});
    VehicleController& on = AddCar("Car/SedanCar (2)", {-4, 3, 50}, 40);
    VehicleController& off = AddCar("Car/SedanCar (2)", {4, 3, 50}, 40);
    off.SetEnabled(false);
    Live(2);
    const Vec3 was[] = {on.object->Position(), off.object->Position()};
    Live(10);
    EXPECT_LT(Distance(on.object->Position(), was[0]), 0.02f);
    EXPECT_LT(Distance(off.object->Position(), was[1]), 0.02f);
}
