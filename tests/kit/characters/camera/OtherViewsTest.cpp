// Views that do not follow: at a fixed target, and behind a head.
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "kit/characters/camera/CameraLookAtTargetFreeze.h"
#include "kit/characters/camera/CameraRotate.h"

#include <gtest/gtest.h>

namespace {

// Checks that the view closes in smoothly on a place beside its target while facing the target
// itself, not the place.
TEST(CameraLookAtTargetFreeze, GlidesToItsPlaceAndKeepsLooking) {
    Game game;
    Object& target = game.world.Add("counter", {4, 1, 0});
    Object& eye = game.world.Add("camera", {0, 3, -5});
    auto& view = eye.Add<CameraLookAtTargetFreeze>();
    view.target = target;
    view.Zoom_offset = {0, 0.8f, -0.5f};
    view.speed = 0.8f;
    const Vec3 place = target.Position() + view.Zoom_offset;
    const float start = Distance(eye.Position(), place);
    for (int i = 0; i < 50; ++i) game.Advance(0.02f);
    // Fifty steps of 0.02 s make one second. At speed 0.8 the way left shrinks to exp(-0.8) of its
    // start, here from about 6.14 units to 2.76, a share of 0.449.
    EXPECT_NEAR(Distance(eye.Position(), place) / start, std::exp(-0.8f), 0.01f);
    EXPECT_GT(Dot(eye.Forward(), Normalize(target.Position() - eye.Position())), 0.999f);
}

TEST(CameraRotate, LookGoesRoundTheParentWithoutTilting) {
    Game game;
    Object& head = game.world.Add("head", {10, 1, 5});
    Object& eye = head.AddChild("camera", {0, 2, -3});
    eye.LookAt(head.Position());
    eye.Add<CameraRotate>().Zrotate = false;
    const Vec3 before = eye.Position();
    // One frame without mouse input shows that the component takes up the view as it finds it
    // instead of jumping.
    game.Advance(0.02f);
    EXPECT_EQ(eye.Position(), before);
    game.input.SetAxis("Mouse X", 3);
    game.input.SetAxis("Mouse Y", 0.4f);
    for (int i = 0; i < 30; ++i) game.Advance(0.02f);
    EXPECT_NEAR(Distance(eye.Position(), head.Position()), Distance(before, head.Position()),
                0.01f);
    // It starts at x 10, straight behind the head, and stays about 3.6 away, so x below 8 takes a
    // swing of at least 33 degrees.
    EXPECT_LT(eye.Position().x, 8) << "a quarter round";
    EXPECT_GT(Dot(eye.Forward(), Normalize(head.Position() - eye.Position())), 0.999f);
    EXPECT_NEAR(eye.Right().y, 0, 0.01f);
}

TEST(CameraRotate, GoesRoundATippedRiderAsHighAboveTheDeck) {
    Game game;
    Object& rider = game.world.Add("rider", {10, 1, 5});
    rider.SetRotation(Turned({40, 0, 0}));
    Object& eye = rider.AddChild("camera", {0, 2, -1.25f});
    eye.Add<CameraRotate>();
    game.input.SetAxis("Mouse X", 3);
    for (int i = 0; i < 120; ++i) {
        game.Advance(0.02f);
        // Height is measured in the rider's own axes. Going round the world's upright instead
        // would make this 2 rise and fall, as the rider is tipped by 40 degrees.
        ASSERT_NEAR(eye.LocalPosition().y, 2, 0.01f) << "step " << i;
    }
}

TEST(CameraRotate, NeitherLooksUpFromBelowTheKneesNorStandsOnItsHead) {
    for (const bool onTheSpot : {false, true}) {
        Game game;
        Object& rider = game.world.Add("rider", {10, 1, 5});
        Object& eye = rider.AddChild("camera", {0, 2, -3});
        eye.LookAt(rider.Position());
        eye.Add<CameraRotate>().OnTheSpot = onTheSpot;
        const Vec3 before = eye.Position();
        // Each way is held for 200 steps, or 4 s, and the second begins where the first ended, so
        // the view is pressed against both limits.
        for (const float way : {-2.f, 2.f}) {
            game.input.SetAxis("Mouse Y", way);
            for (int i = 0; i < 200; ++i) {
                game.Advance(0.02f);
                ASSERT_GT(eye.LocalPosition().y, 0.45f) << "step " << i << " of " << way;
                ASSERT_GT(eye.Up().y, -0.05f) << "step " << i << " of " << way;
            }
        }
        // Compares two truths: on the spot the eye may only turn and stays within 0.01, otherwise
        // it must have travelled.
        EXPECT_EQ(Distance(before, eye.Position()) < 0.01f, onTheSpot);
    }
}

} // namespace
