/*
 * Drives or parks real cars in front of a following camera and checks where the camera stands and
 * looks. Each test makes its own eye through AddView and gives it a target; then the world runs
 * for a while, as the view needs time to settle. Most checks compare directions by their dot
 * product, 1 being the same way and -1 the opposite.
 */
#include "kit/vehicles/VehicleCameraController.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "kit/vehicles/Yard.h"

class VehicleCameraTest : public Yard {
protected:
    VehicleCameraController& AddView() {
        Object& eye = game.world.Add("Eye");
        eye.Add<Camera>();
        return eye.Add<VehicleCameraController>();
    }
};

TEST_F(VehicleCameraTest, NeverHasAWallBeforeTheCarAndLooksIntoTheCurve) {
    // Houses 8 m deep stand every 12 m, so gaps of 4 m open on both sides of a lane 6 m wide. The
    // bridge hangs across it with its underside at 4.5 m.
    for (int i = -8; i < 8; ++i) // a street of narrow houses with gaps
        for (const float x : {-4.f, 4.f}) AddBox("House", {x, 3, 12 * float(i)}, {2, 6, 8});
    AddBox("Bridge", {0, 5, 40}, {20, 1, 6});
    VehicleController& car = AddCar("Car/CompactCar (White", {0, 0, -80});
    auto& view = AddView();
    view.target = car.object;
    for (const int mode : {VehicleCameraController::SmoothFollow, VehicleCameraController::Orbit,
                           VehicleCameraController::OrbitFar}) {
        view.mode = mode;
        // Each mode drives the same six seconds from the same place.
        car.PutAt({0, 0, -80}, {});
        for (int i = 0; i < 150; ++i) {
            car.throttle = 0.8f;
            Live(0.04f);
            // A line from 2 m above the car to the eye, leaving out the car itself. Whatever it
            // hits would hide the car from the player.
            const auto wall =
                game.physics.Linecast(car.object->Position() + Vec3{0, 2, 0},
                                      view.object->Position(), {.ignore = car.object.Get()});
            EXPECT_FALSE(wall) << mode << ' ' << i;
        }
    }
    view.mode = VehicleCameraController::SmoothFollow;
    // Beyond the last house, so only the curve moves the view.
    car.PutAt({0, 0, 200}, {});
    car.steer = 0.7f;
    Live(2);
    // ToLocal takes a point, so the direction is added to the car's place first. A positive x is
    // to the right, where the car is steered.
    const Vec3 way = car.object->ToLocal(car.object->Position() + view.object->Forward());
    EXPECT_GT(way.x, 0.05f);
}

TEST_F(VehicleCameraTest, ShowsWhatIsBehindACarThatBacksUp) {
    VehicleController& car = AddCar("Car/CompactCar (White");
    auto& view = AddView();
    view.target = car.object;
    const auto looksAhead = [&] { return Dot(view.object->Forward(), car.object->Forward()); };
    car.throttle = -1;
    // A short move backwards must not turn the view; only when it goes on does the camera swing
    // round, and it swings back when the car drives forward again.
    Live(0.3f);
    EXPECT_GT(looksAhead(), 0.9f) << "it only leaves a wall";
    Live(2.5f);
    EXPECT_LT(looksAhead(), -0.9f);
    car.throttle = 1;
    Live(2.5f);
    EXPECT_GT(looksAhead(), 0.9f);
}

TEST_F(VehicleCameraTest, LooksDownAtACarThatIsParkedBeforeAHouse) {
    // The front of the house is at z = -3, close behind the car, where a far camera would want to
    // stand.
    AddBox("House", {0, 2, -6}, {14, 4, 6});
    VehicleController& car = AddCar("Car/CompactCar (White");
    auto& view = AddView();
    view.target = car.object;
    view.mode = VehicleCameraController::OrbitFar;
    Live(4);
    // From the eye to a point 1 m above the car; 0.95 lets the view miss it by about 18 degrees.
    const Vec3 sight = car.object->Position() + Vec3{0, 1, 0} - view.object->Position();
    EXPECT_GT(Dot(Normalize(sight), view.object->Forward()), 0.95f);
}

TEST_F(VehicleCameraTest, EachPressShowsAParkedCarAnew) {
    for (const char* kind : {"Car/CompactCar (White", "Car/Car_SportsCar1", "Car/Car_SUV"}) {
        auto& view = AddView();
        view.target = AddCar(kind).object;
        std::vector<Vec3> seenFrom;
        // After three seconds in each mode the eye must stand more than 1.5 m from where it stood
        // in every earlier one, otherwise a press would seem to do nothing.
        for (int i = 0; i < VehicleCameraController::ModeCount; ++i) {
            Live(3);
            for (const Vec3 other : seenFrom)
                EXPECT_GT(Distance(view.object->Position(), other), 1.5f)
                    << kind << ' ' << view.mode;
            seenFrom.push_back(view.object->Position());
            view.NextCameraMode();
        }
        view.target->Destroy();
        view.object->Destroy();
    }
}

TEST_F(VehicleCameraTest, GoesThroughItsFourModes) {
    auto& view = AddView();
    // The view begins in mode 1, so four presses lead through 2, 3 and 0 back to it. Switched off,
    // it ignores the press.
    for (const int next : {2, 3, 0, 1}) {
        view.NextCameraMode();
        EXPECT_EQ(view.mode, next);
    }
    view.SetEnabled(false);
    view.NextCameraMode();
    EXPECT_EQ(view.mode, 1);
}

TEST_F(VehicleCameraTest, LooksWhereThePlayerDoesUntilTheCarDrivesOn) {
    VehicleController& car = AddCar("Car/CompactCar (White");
    auto& view = AddView();
    view.target = car.object;
    const auto looksAhead = [&] { return Dot(view.object->Forward(), car.object->Forward()); };
    for (const int mode :
         {VehicleCameraController::SmoothFollow, VehicleCameraController::Attached}) {
        view.mode = mode;
        Live(0.5f);
        // The mouse turns the view for 0.2 s and is then let go. While the car stands, the view
        // has to stay more than 60 degrees off for four seconds; driving on brings it back.
        game.input.SetAxis("Mouse X", 10); // degrees a frame
        Live(0.2f);
        game.input.SetAxis("Mouse X", 0);
        Live(4);
        EXPECT_LT(looksAhead(), 0.5f) << mode;
        car.throttle = 1;
        Live(4);
        EXPECT_GT(looksAhead(), 0.9f) << mode;
        car.throttle = 0;
        // Back to the start and without gas, so the second mode begins like the first.
        car.PutAt({}, {});
    }
}
