/*
 * Checks how objects turn, scale and follow their parents, taking vectors as equal within a
 * thousandth. Angles are degrees in world terms, and must read back as they were set even below a
 * turned or mirrored parent. The last test counts how often a watcher hears of moves made by the
 * parent of what it watches.
 */
#include "engine/Game.h"
#include "engine/objects/World.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_LT(Distance(a, b), 1e-3f) << a.x << ' ' << a.y << ' ' << a.z;
}

TEST(Pose, AnglesApplyZThenXThenYAndReadBackPositive) {
    Game game;
    Object& o = game.world.Add("o");
    o.SetAngles({0, 90, 0});
    ExpectNear(o.Forward(), {1, 0, 0});
    // At x 90 the turns about y and z fall together, so reading back has to settle on z 0 to give
    // these numbers. The 350 must not come back as -10.
    for (const Vec3 angles : {Vec3{20, 200, 300}, Vec3{350, 10, 0}, Vec3{90, 40, 0}}) {
        o.SetAngles(angles);
        ExpectNear(o.Angles(), angles);
    }
    const Mat4 m = Euler({30, 40, 50});
    o.SetAngles({30, 40, 50});
    ExpectNear(o.Up(), m[1].Xyz());
}

TEST(Pose, NewParentKeepsWhatIsAsked) {
    Game game;
    Object& parent = game.world.Add("parent", {1, 0, 0}, {0, 90, 0});
    parent.SetLocalScale({2, 2, 2});
    Object& child = game.world.Add("child", {3, 0, 0}, {0, 30, 0});
    child.SetParent(&parent);
    ExpectNear(child.Position(), {3, 0, 0});
    ExpectNear(child.Angles(), {0, 30, 0});
    ExpectNear(child.WorldScale(), {1, 1, 1});
    // The child lies 2 units along +x from the parent, which is the parent's forward at yaw 90.
    // The parent's scale of 2 halves that to 1 along local z.
    ExpectNear(child.LocalPosition(), {0, 0, 1});
    parent.SetPosition({1, 5, 0});
    ExpectNear(child.Position(), {3, 5, 0});
    child.SetParent(nullptr, Keep::Local);
    ExpectNear(child.Position(), {0, 0, 1});
    EXPECT_THROW(parent.SetParent(&parent.AddChild("below")), std::logic_error);
}

// Below a mirrored or stretched parent, what an object reads must be how it looks.
TEST(Pose, ScaleMayDifferPerAxisAndBeNegative) {
    Game game;
    for (const Vec3 scale : {Vec3{-1, 1, 1}, {-2, 2, -2}, {1, -1, 1}, {-1, -1, -1}}) {
        Object& parent = game.world.Add("parent", {1, 2, 3}, {10, 50, 0});
        parent.SetLocalScale(scale);
        Object& child = game.world.Add("child", {4, 0, 0}, {20, 130, 40});
        const Mat4 before = child.Matrix();
        child.SetParent(&parent);
        for (size_t i = 0; i < 4; ++i) ExpectNear(child.Matrix()[i].Xyz(), before[i].Xyz());
        ExpectNear(child.Angles(), {20, 130, 40});
        child.SetLocalScale({1, 1, 1});
        child.SetAngles({30, 200, 70});
        ExpectNear(child.Angles(), {30, 200, 70});
        // The matrix carries the parent's scale, the directions do not: with {-2, 2, -2} the z
        // axis is drawn backwards at double length, while Forward still follows the angles.
        ExpectNear(child.Matrix()[2].Xyz(), child.Forward() * scale.z);
        ExpectNear(child.Matrix()[0].Xyz(), child.Right() * scale.x);
        parent.DestroyNow();
    }
}

TEST(Pose, WatchersAreToldOfEveryMoveOnce) {
    Game game;
    Object& parent = game.world.Add("parent");
    Object& child = parent.AddChild("child");
    child.Watch(Watcher::Physics);
    const auto told = [&] {
        int count = 0;
        game.world.TakeMoved(Watcher::Physics, [&](Object&) { ++count; });
        return count;
    };
    // Beginning to watch counts as a first move. TakeMoved uses up what it tells, so asking again
    // gives 0.
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(told(), 0);
    parent.SetPosition({1, 0, 0});
    parent.SetPosition({2, 0, 0});
    EXPECT_EQ(told(), 1);
    parent.SetPosition({3, 0, 0});
    EXPECT_EQ(told(), 1);

    parent.SetPosition({4, 0, 0});
    // The last function holds the child back, so it is not told now. The next move must not make
    // it count twice.
    game.world.TakeMoved(
        Watcher::Physics, [](Object&) { FAIL() << "it was to wait"; }, [](Id) { return true; });
    parent.SetPosition({5, 0, 0});
    EXPECT_EQ(told(), 1);

    parent.SetActive(false);
    parent.SetPosition({6, 0, 0});
    // Moves of an inactive object wait, and are told as one when it is active again.
    EXPECT_EQ(told(), 0);
    parent.SetActive(true);
    EXPECT_EQ(told(), 1);
    parent.SetPosition({7, 0, 0});
    EXPECT_EQ(told(), 1);
}

} // namespace
