/*
 * Turns the wheel with a finger led around its middle and checks the share it reports, its way
 * back after release and that its hub is dead.
 */
#include "kit/touch/SteeringWheel.h"

#include "math/Vec.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

class SteeringWheelTest : public testing::Test {
protected:
    SteeringWheelTest() { wheel.Lay({{0, 0}, {150, 150}}); }
    // With y growing downwards, 0 degrees gives (75, 15) and 90 gives (135, 75).
    static Vec2 At(float degrees, float fromMiddle = 60) { // clockwise from the top
        const float turn = degrees * kPi / 180;
        return Vec2{75, 75} + Vec2{std::sin(turn), -std::cos(turn)} * fromMiddle;
    }

    float steer = 0;
    SteeringWheel wheel{{}, [this](float share) { steer = share; }};
};

TEST_F(SteeringWheelTest, ThreeQuartersOfATurnSteerAllTheWayAndItGoesBackInAQuarterSecond) {
    wheel.Hold(At(0));
    // Small steps add up past half a turn: 135 of 270 degrees is 0.5, and anything beyond 270
    // stays at 1.
    for (float degrees = 0; degrees <= 135; degrees += 15) wheel.Drag(At(degrees));
    EXPECT_NEAR(steer, 0.5f, 0.01f);
    for (float degrees = 135; degrees <= 540; degrees += 15) wheel.Drag(At(degrees));
    EXPECT_EQ(steer, 1);
    wheel.Update(1);
    EXPECT_EQ(steer, 1) << "is held";
    wheel.Release(true);
    wheel.Update(0.135f);
    EXPECT_NEAR(steer, 0.5f, 0.01f);
    wheel.Update(0.14f);
    EXPECT_EQ(steer, 0);
}

TEST_F(SteeringWheelTest, NobodyTurnsItByItsHub) {
    wheel.Hold(At(0));
    // A drag across the hub must not count later either, when the finger comes out at 90 degrees.
    wheel.Drag(At(90, 18));
    wheel.Drag(At(90));
    EXPECT_EQ(steer, 0);
}

} // namespace
