/*
 * Tries small components that move, turn, scale or recolour an object, each on a fresh prop in
 * front of a camera. A test adds the component, lets time or frames pass and reads the result from
 * the prop itself. Some components work only with something to draw, so their tests first give the
 * prop a mesh and a material.
 */
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "game/Centre.h"
#include "world/movers/AnimatedUVs.h"
#include "world/movers/BillBoard.h"
#include "world/movers/CharaMove.h"
#include "world/movers/CollisionChange.h"
#include "world/movers/FollowTarget.h"
#include "world/movers/IsRenderEnableON.h"
#include "world/movers/LaserPulse.h"
#include "world/movers/MaterialAnimation.h"
#include "world/movers/ObjectMovePoint.h"

namespace {

class Movers : public CentreTest {
protected:
    Movers() { eye.Add<Camera>(); }

    // A single triangle is enough to be seen. The material is made anew on each call, so no other
    // test shares it.
    void GiveLooks() {
        const auto mesh = std::make_shared<MeshData>();
        mesh->vertices.resize(3);
        mesh->vertices[1].pos = {1, 0, 0};
        mesh->vertices[2].pos = {0, 1, 0};
        mesh->lists[MeshData::Both] = {0, 1, 2};
        MeshRenderer& renderer = prop.Add<MeshRenderer>();
        renderer.SetMesh(mesh);
        renderer.SetMaterial(std::make_shared<Material>("Plain"));
    }
    float Yaw() const { return WrappedAngle(prop.Angles().y); }

    Object& eye = game.world.Add("Camera", {0, 0, -10});
    Object& prop = game.world.Add("Prop");
};

} // namespace

TEST_F(Movers, APropTurnsAsFastAtEveryFrameRate) {
    const AnimeRotate& turn = prop.Add<AnimeRotate>([](AnimeRotate& made) { made.plus = false; });
    Live(1, 0.1f);
    EXPECT_NEAR(Yaw(), -91, 0.1f);
    Live(4, 0.005f);
    // Five seconds at 91 degrees a second make -455. On its way round the angle was put back once
    // by 359.9, which leaves -95.1.
    EXPECT_NEAR(turn.Kaiten, -455 + 359.9f, 0.5f);
}

TEST_F(Movers, ASoftSwingSlowsDownAndTurnsAtItsEnds) {
    AnimeRotate& swing = prop.Add<AnimeRotate>();
    swing.reverse = swing.ReverseSoft = true;
    swing.RotateV = 45;
    swing.Kaiten = 200; // it went right round until now
    float lowest = 0, highest = 0;
    for (int i = 0; i < 300; ++i) {
        Frames(1);
        lowest = std::min(lowest, Yaw());
        highest = std::max(highest, Yaw());
        const float out = std::abs(Yaw());
        // Full speed up to 36 degrees, then less in proportion over the last 9: at 40.5 it is 4.5
        // / 9 * 130 = 65. It does not fall below 10, since a speed that went down to 0 would never
        // reach the end.
        EXPECT_NEAR(swing.TimeNum, out < 36 ? 130 : std::max((45 - out) / 9 * 130, 10.f), 0.1f);
    }
    EXPECT_NEAR(lowest, -45, 0.01f);
    EXPECT_NEAR(highest, 45, 0.01f);
}

TEST_F(Movers, WhatNobodySeesStandsStill) {
    GiveLooks();
    AnimeRotate& turn = prop.Add<AnimeRotate>();
    prop.Add<IsRenderEnableON>([&](IsRenderEnableON& sight) { sight.mAnimeRotate = turn; });
    prop.Add<AnimatedUVs>();
    const auto now = [&] {
        return Vec2{Yaw(), prop.Get<MeshRenderer>()->OwnMaterial()->Color("_MainTexOffset").y};
    };
    // Seen in the middle round only, so both the stopping and the starting again are tried.
    for (const bool looks : {false, true, false}) {
        eye.SetAngles({0, looks ? 0.f : 180.f, 0});
        // Lets the components notice the new view before the first values are taken.
        Frames(2);
        const Vec2 before = now();
        Frames(5);
        EXPECT_EQ(now().x != before.x, looks);
        EXPECT_EQ(now().y != before.y, looks);
    }
}

TEST_F(Movers, ABillboardFacesTheCameraAndStaysUpright) {
    GiveLooks();
    prop.Add<BillBoard>();
    eye.SetPosition({10, 5, 0});
    eye.LookAt({});
    Frames(2);
    // The camera is 5 higher, but the direction has no part in y, so the prop turns without
    // tilting.
    EXPECT_LT(Distance(prop.Forward(), {1, 0, 0}), 0.001f);
}

TEST_F(Movers, ARouteEndsAtItsLastPointUnlessItLoops) {
    ObjectMovePoint& route = prop.Add<ObjectMovePoint>();
    route.MovePoints = {game.world.Add("A", {4, 0, 0}), game.world.Add("B", {4, 0, 4})};
    route.speed = 2;
    Live(3);
    // Three seconds at speed 2 are 6 metres: 4 to the first point and 2 on towards the second.
    EXPECT_LT(Distance(prop.Position(), {4, 0, 2}), 0.1f);
    Live(2);
    EXPECT_LT(Distance(prop.Position(), {4, 0, 4}), 0.001f);
    EXPECT_FALSE(route.IsEnabled());

    route.Loop = route.LookAtNextPoint = true;
    route.TurnRadius = 0.5f;
    route.MoveStart();
    // Eleven metres from the second point: 4 back to the first, 4 to the second again and 3 of the
    // next way back, which ends at z = 1 facing -z.
    Live(5.5f);
    EXPECT_LT(Distance(prop.Position(), {4, 0, 1}), 0.2f);
    EXPECT_LT(prop.Forward().z, -0.99f);
}

TEST_F(Movers, ALaserPulsesBetweenItsWidths) {
    GiveLooks();
    prop.Add<LaserPulse>();
    // Both start beyond the expected widths, so the first frame replaces them.
    float least = 1, most = 0;
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        least = std::min(least, prop.LocalScale().x);
        most = std::max(most, prop.LocalScale().x);
    }
    EXPECT_NEAR(least, 0.3f, 0.02f);
    EXPECT_NEAR(most, 0.7f, 0.02f);
}

TEST_F(Movers, ARainbowGoesFromRedOverGreenToBlue) {
    const auto material = std::make_shared<Material>("Rainbow");
    MaterialAnimation& rainbow = prop.Add<MaterialAnimation>();
    rainbow._material = material;
    // One round takes 9 seconds, so each of the three colours comes 3 seconds after the one
    // before.
    rainbow.Spd = 1 / 9.f;
    Frames(1);
    for (const Vec3 colour : {Vec3{1, 0.15f, 0.15f}, {0.15f, 1, 0.15f}, {0.15f, 0.15f, 1}}) {
        EXPECT_LT(Distance(material->Color("_Color").Xyz(), colour), 0.02f);
        Live(3);
    }
    // With its material gone the component switches itself off.
    rainbow._material = nullptr;
    Frames(1);
    EXPECT_FALSE(rainbow.IsEnabled());
}

TEST_F(Movers, ACreatureHopsAndSquashesOnlyNearThePlayer) {
    game.world.Add("Ground", {0, -1, 0}).Add<BoxCollider>([](auto& box) { box.Size = {9, 1, 9}; });
    prop.Add<BoxCollider>();
    prop.Add<RigidBody>().SetConstraints(Freeze::Rotation);
    CharaMove& move = prop.Add<CharaMove>();
    move.AutoJump = move.JellyAnime = true;
    move.JumpForce = 150;
    for (const bool isNear : {true, false, true}) {
        // The limit lies between 17 and 18. The third round shows that the creature starts again
        // when the player returns.
        player.SetPosition({isNear ? 17.f : 18.f, 0, 0});
        Live(2);
        float highest = 0, flattest = 1;
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            highest = std::max(highest, prop.Position().y);
            flattest = std::min(flattest, prop.LocalScale().y);
        }
        EXPECT_EQ(highest > 0.3f, isNear);
        EXPECT_EQ(flattest < 0.7f, isNear);
    }
    // The creature is about to be destroyed, so it is watched through a reference that turns
    // false, and the prop must not be used after that.
    const Ref<Object> creature = prop;
    move.DistantDestroy = true;
    player.SetPosition({18, 0, 0});
    Live(1);
    EXPECT_FALSE(creature);
}

TEST_F(Movers, AFollowerKeepsOverTheCameraOrThePlayer) {
    FollowTarget& follower = prop.Add<FollowTarget>();
    player.SetPosition({5, 0, 5});
    Frames(5);
    // By default it keeps to the camera at z = -10, one metre ahead and 1.4 above, although the
    // player is elsewhere.
    EXPECT_LT(Distance(prop.Position(), {0, 1.4f, -9}), 0.001f);
    follower.mTargetType = FollowTarget::targetType::Player;
    Frames(5);
    EXPECT_LT(Distance(prop.Position(), {5, 3, 5}), 0.001f);
}

TEST_F(Movers, ABodyThatIsPickedUpAgainIsWatchedForTheWholeTime) {
    const RigidBody& body = prop.Add<RigidBody>();
    CollisionChange& change = prop.Add<CollisionChange>();
    Live(2);
    change.ChangeDetection(true);
    Live(2);
    // Four seconds after the start but only two after the second call. The body is let go between
    // 2 and 3.1 seconds after that call, so the time must have begun anew.
    EXPECT_TRUE(body.IsFast());
    Live(1.1f);
    EXPECT_FALSE(body.IsFast());
}
