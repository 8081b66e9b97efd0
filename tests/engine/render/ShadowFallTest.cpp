/*
 * Checks which towers count for the shadows in view, by where the light throws their shadow and
 * not by where they stand.
 */
#include "engine/render/ShadowFall.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"

namespace {

struct ShadowFallTest : testing::Test {
    Game game;
    Camera& camera = game.world.Add("camera", {0, 1.6f, 0}).Add<Camera>(); // looks north

    ShadowFall Under(Vec3 light, std::vector<Light*> lamps = {}) {
        Object& sun = game.world.Add("sun");
        // The vector is the way the light travels, so {0, -1, 1} comes from the south and throws
        // shadows north.
        sun.SetRotation(Facing(Normalize(light)));
        return {camera, &sun.Add<Light>(), lamps};
    }
    static Bounds Tower(float x, float z) { return {{x - 2, 0, z - 2}, {x + 2, 20, z + 2}}; }
};

} // namespace

TEST_F(ShadowFallTest, OnlyWhatThrowsItsShadowIntoTheViewCounts) {
    const ShadowFall fromSouth = Under({0, -1, 1}), fromNorth = Under({0, -1, -1}),
                     fromWest = Under({1, -1, 0});
    EXPECT_TRUE(fromSouth.MayBeSeen(Tower(0, 30)));
    // At 45 degrees a tower of 20 throws a shadow of 20: from -10 it reaches past 10, before the
    // camera, but from -60 it ends near -38.
    EXPECT_TRUE(fromSouth.MayBeSeen(Tower(0, -10))) << "it falls over the camera";
    EXPECT_FALSE(fromSouth.MayBeSeen(Tower(0, -60))) << "it ends behind the camera";
    EXPECT_FALSE(fromNorth.MayBeSeen(Tower(0, -10)));
    EXPECT_TRUE(fromWest.MayBeSeen(Tower(-30, 30)));
    EXPECT_FALSE(fromWest.MayBeSeen(Tower(30, 30)));
}

TEST_F(ShadowFallTest, LampsWithShadowsHaveWhatStandsAroundThem) {
    Light& lamp = game.world.Add("lamp", {0, 3, -12}).Add<Light>();
    lamp.Shines = Light::Kind::Spot;
    // The same tower and sun direction were ruled out above; only the lamp beside the tower makes
    // it count.
    EXPECT_TRUE(Under({0, -1, -1}, {&lamp}).MayBeSeen(Tower(0, -10)));
}
