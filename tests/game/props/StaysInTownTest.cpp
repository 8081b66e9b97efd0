/*
 * Drops a bag into the same water twice, first as deep water and then as water one cannot swim in,
 * and compares the heights at which it comes to rest.
 */
#include "props/pickups/StaysInTown.h"

#include "OpenField.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "props/pickups/LetLie.h"
#include "world/water/Water.h"

TEST_F(OpenField, WhatIsDroppedIntoDeepWaterFloatsAndLiesInAPuddle) {
    constexpr float kSurface = 3;
    Object& pond = game.world.Add("Pond", {0, 1.5f, 0});
    pond.SetLayer(Layer::Water);
    pond.Add<BoxCollider>([](BoxCollider& box) {
        box.Size = {10, kSurface, 10};
        box.SetTrigger(true);
    });
    Water& water = pond.Add<Water>();
    water.FogHeight = kSurface;
    const auto drop = [&](float x) {
        Object& bag = game.world.Add("Bag", {x, 6, 0});
        bag.Add<BoxCollider>().Size = Vec3{0.2f};
        LetLie(bag);
        bag.Add<StaysInTown>();
        Live(6);
        return bag.Position().y;
    };
    EXPECT_NEAR(drop(0), kSurface, 0.01f);
    water.DontSwim = true;
    // Dropped three metres aside, clear of the first bag. Its box is 0.2 high, so lying on the
    // ground its middle is near 0.1.
    EXPECT_LT(drop(3), 0.2f);
}
