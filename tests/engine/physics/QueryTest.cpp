/*
 * Places colliders in a world and asks rays, casts and overlaps what they meet, in which order,
 * how far away and with which normal. Names() turns a result into a line of object names, so one
 * comparison covers both what was found and in what order. Some tests move, switch off or remove a
 * collider and ask again without a step in between, because queries have to see such changes at
 * once. Others check that scaled, turned and mirrored objects are met where they stand.
 */
#include "Yard.h"

#include "engine/physics/CollisionMesh.h"

namespace {

class Queries : public Yard {
protected:
    static std::string Names(const std::vector<RayHit>& hits) {
        std::string names;
        for (const RayHit& hit : hits) names += hit.collider->object->name + " ";
        return names;
    }
    static std::string Names(const std::vector<Collider*>& found) {
        std::string names;
        for (const Collider* one : found) names += one->object->name + " ";
        return names;
    }
};

TEST_F(Queries, NothingIsHitFromWithin) {
    AddBox("box", {0, 2, 0}, {2});
    game.world.Add("ball", {0, 2, 0}).Add<SphereCollider>().Radius = 1;
    game.world.Add("pill", {0, 2, 0}).Add<CapsuleCollider>().Radius = 0.9f;
    AddBox("wall", {8, 2, 0}, {2});
    const Vec3 from{0.3f, 2.2f, 0.1f};
    EXPECT_EQ(Names(game.physics.RaycastAll(from, {2, 0, 0}, 20)), "wall ");
    // The start lies within box, ball and pill, so only the wall counts, whose near side is at 7:
    // 7 - 0.3 = 6.7. The direction has a length of 2, yet the distance comes in metres. The sphere
    // below touches its radius of 0.4 earlier, at 6.3.
    EXPECT_NEAR(game.physics.Raycast(from, {2, 0, 0}, 20)->distance, 6.7f, 1e-3f);
    EXPECT_EQ(Names(game.physics.SphereCastAll(from, 0.4f, {1, 0, 0}, 20)), "wall ");
    EXPECT_NEAR(game.physics.SphereCast(from, 0.4f, {1, 0, 0}, 20)->distance, 6.3f, 0.01f);
    // Ends at 6.9, just short of the wall.
    EXPECT_FALSE(game.physics.Linecast(from, {6.9f, 2, 0}));
}

TEST_F(Queries, FindByLayerKindAndOwner) {
    AddBox("near", {2, 1, 0});
    AddBox("zone", {4, 1, 0}).Get<Collider>()->SetTrigger(true);
    AddBox("glass", {6, 1, 0}).SetLayer(4);
    Object& figure = *AddCrate("figure", {8, 1, 0}).object;
    figure.AddChild("arm", {0, 0, 1}).Add<SphereCollider>();
    const Vec3 from{0, 1, 0}, right{1, 0, 0};
    const auto all = [&](const Query& query) {
        return Names(game.physics.RaycastAll(from, right, 20, query));
    };
    EXPECT_EQ(all({}), "near glass figure ");
    // Triggers are left out unless they are asked for, and hits come sorted by distance.
    EXPECT_EQ(all({.triggers = true}), "near zone glass figure ");
    EXPECT_EQ(all({.mask = 1u << 4}), "glass ");
    EXPECT_EQ(all({.ignore = &figure}), "near glass ");
    EXPECT_EQ(Names(game.physics.OverlapSphere({8, 1, 0.5f}, 0.6f)), "figure arm ");
    EXPECT_EQ(Names(game.physics.OverlapBox({3, 1, 0}, {1.2f, 1, 1}, {}, {.triggers = true})),
              "near zone ");
    // The turn swings the ends of this thin box to about (2.15, 1.85) and (3.85, 0.15) in x and z.
    // The second lies in "zone", which is a trigger and not asked for; turned the other way, the
    // box would reach "near".
    EXPECT_EQ(Names(game.physics.OverlapBox({3, 1, 1}, {1.2f, 0.2f, 0.2f}, Turned({0, 45, 0}))),
              "");
}

TEST_F(Queries, ChangesCountAtOnce) {
    Object& box = AddBox("box", {5, 1, 0});
    const auto sees = [&](float height = 1) {
        return bool(game.physics.Raycast({0, height, 0}, {1, 0, 0}, 20));
    };
    EXPECT_TRUE(sees());
    box.SetPosition({5, 8, 0});
    EXPECT_FALSE(sees());
    box.SetPosition({5, 1, 0});
    box.Get<Collider>()->SetEnabled(false);
    EXPECT_FALSE(sees());
    box.Get<Collider>()->SetEnabled(true);
    EXPECT_TRUE(sees());
    for (const float rise : {0.1f, 0.f}) { // as little as a lift in a frame, and back
        box.SetPosition({5, 1 + rise, 0});
        // The box ends at 1.5 and a ray at 1.55 passes over it; raised by 0.1 it ends at 1.6 and
        // is hit. So even a shift this small must not be left for later.
        EXPECT_EQ(sees(1.55f), rise > 0);
    }
    box.Get<Collider>()->Destroy();
    EXPECT_FALSE(sees());
}

// However often things come and go, each is found where it is.
TEST_F(Queries, NothingIsLostAmongMany) {
    constexpr int kWide = 25, kRounds = 5;
    std::vector<Object*> boxes(kWide * kWide);
    for (int round = 0; round < kRounds; ++round) {
        for (int i = 0; i < std::ssize(boxes); ++i) {
            Object*& box = boxes[size_t(i)];
            // The first round fills all the places. Each later one replaces every fifth box, in
            // round 1 those with the numbers 1, 6, 11 and so on, and keeps the others.
            if (box && i % kRounds != round) continue;
            if (box) box->DestroyNow();
            const Vec3 at{float(i % kWide) * 3, float(1 + (i * 7 + round) % 11),
                          float(i / kWide) * 3};
            box = &AddBox("box", at);
        }
        Steps(80);
        for (const Object* box : boxes) {
            const Vec3 at = box->Position();
            const auto hit = game.physics.Raycast({at.x, 20, at.z}, {0, -1, 0}, 40);
            // Boxes a metre wide stand 3 metres apart, so a ray straight down can meet no other
            // box than the one it looks for.
            ASSERT_TRUE(hit && hit->collider->object == box) << "at " << at.x << ", " << at.z;
            EXPECT_EQ(game.physics.OverlapSphere(at, 0.1f).size(), 1u);
        }
    }
}

// Uneven scale, shapes of every kind, each seen from above.
TEST_F(Queries, ShapesHaveTheirSizeInTheWorld) {
    Object& parent = game.world.Add("parent", {10, 0, 0}, {0, 90, 0});
    parent.SetLocalScale({2, 3, 1});
    Object& o = parent.AddChild("child");
    const auto top = [&] {
        return game.physics.Raycast(o.ToWorld({0, 0, 0}) + Vec3{0, 20, 0}, {0, -1, 0}, 50)->point.y;
    };
    const auto tetra = std::make_shared<CollisionMesh>(
        std::vector<Vec3>{{-1, 0, -1}, {1, 0, -1}, {0, 0, 1}, {0, 1, 0}},
        std::vector<uint32_t>{0, 1, 2, 0, 3, 1, 1, 3, 2, 2, 3, 0});
    o.Add<BoxCollider>().Center = {0, 1, 0};
    // The scale acts on the centre as well as on the size: (1 + 0.5) * 3 = 4.5.
    EXPECT_NEAR(top(), 4.5f, 1e-3f);
    // The parent is turned by 90 degrees, so the width of 2 along its x lies along z in the world.
    ExpectNear(o.Get<Collider>()->Bounds().Size(), {1, 3, 2}, 1e-3f);
    ExpectNear(o.Get<Collider>()->ClosestPoint({10, 10, 0.5f}), {10, 4.5f, 0.5f}, 1e-3f);
    o.Get<Collider>()->Destroy();
    o.Add<SphereCollider>().Radius = 1;
    // A sphere stays round under uneven scale and takes the largest of the three, here 3, sideways
    // as well: the closest point below is at 10 + 3 = 13.
    EXPECT_NEAR(top(), 3, 1e-3f);
    ExpectNear(o.Get<Collider>()->ClosestPoint({20, 0, 0}), {13, 0, 0}, 1e-3f);
    o.Get<Collider>()->Destroy();
    o.Add<CapsuleCollider>().Height = 4;
    // The height goes by the scale along y: 4 * 3 = 12, half of it above the centre.
    EXPECT_NEAR(top(), 6, 1e-3f);
    o.Get<Collider>()->Destroy();
    MeshCollider& mesh = o.Add<MeshCollider>();
    mesh.Mesh = tetra;
    mesh.Refresh();
    EXPECT_NEAR(top(), 3, 1e-2f);
    mesh.Convex = true;
    mesh.Refresh();
    EXPECT_NEAR(top(), 3, 1e-2f);
}

// A slope of 45 degrees, stretched and mirrored: whoever walks there goes by the normal.
TEST_F(Queries, NormalsFitTheScaledMesh) {
    const auto slope = std::make_shared<CollisionMesh>(
        std::vector<Vec3>{{-1, 0, -1}, {1, 2, -1}, {-1, 0, 1}, {1, 2, 1}},
        std::vector<uint32_t>{0, 2, 1, 1, 2, 3});
    // A normal goes by the inverse of the scale: (-1, 1, 0) under a height of 3 becomes (-1, 1/3,
    // 0), which points along (-3, 1, 0). Mirroring turns the order of the corners round, but the
    // normal still has to point up.
    const std::pair<Vec3, Vec3> cases[] = {{{1, 1, 1}, {-1, 1, 0}},
                                           {{1, 3, 1}, {-3, 1, 0}},
                                           {{-1, 1, 1}, {1, 1, 0}},
                                           {{2, 1, -1}, {-1, 2, 0}}};
    for (const auto& [scale, normal] : cases) {
        Object& object = game.world.Add("slope", {0, 5, 0}, {0, 90, 0});
        object.SetLocalScale(scale);
        object.Add<MeshCollider>([&](MeshCollider& m) { m.Mesh = slope; });
        const Vec3 expected = object.Rotation() * Normalize(normal);
        const auto ray = game.physics.Raycast({0.1f, 20, 0.2f}, {0, -1, 0}, 50);
        const auto ball = game.physics.SphereCast({0.1f, 20, 0.2f}, 0.2f, {0, -1, 0}, 50);
        EXPECT_EQ(ray->collider->object, &object) << "it is seen from above";
        ExpectNear(ray->normal, expected);
        ExpectNear(ball->normal, expected);
        object.DestroyNow();
    }
}

TEST_F(Queries, CollidersStandWhereMirroredObjectsLook) {
    for (const bool isBody : {false, true}) {
        Object& figure = game.world.Add("figure", {3, 5, 0}, {0, 30, 0});
        figure.SetLocalScale({-1, 1, 1});
        if (isBody) figure.Add<RigidBody>();
        Object& shoulder = figure.AddChild("shoulder", {1, 0, 0}, {50, 0, 0});
        shoulder.SetLocalScale({1, -1, 1});
        Object& arm = shoulder.AddChild("arm", {1, 0, 0}, {0, 20, 40});
        arm.Add<BoxCollider>().Size = {2, 0.1f, 0.1f};
        // Asked near the arm's end, at 0.9 of 1, because at its centre a wrong rotation would go
        // unnoticed. The box reaches only 0.05 to its sides and the sphere measures 0.02, so place
        // and turn must both be right.
        EXPECT_EQ(Names(game.physics.OverlapSphere(arm.ToWorld({0.9f, 0, 0}), 0.02f)), "arm ");
        figure.DestroyNow();
    }
}

TEST_F(Queries, LargeGroundIsHitExactly) {
    AddBox("plain", {0, 9, 0}, {2000, 1, 2000});
    const auto hit = game.physics.Raycast({321, 30, 123}, {0.3f, -1, 0.2f}, 100);
    ASSERT_TRUE(hit);
    // The top is at 9 + 0.5. On a face 2000 metres wide a loss of precision would show in a
    // tolerance of a tenth of a millimetre.
    EXPECT_NEAR(hit->point.y, 9.5f, 1e-4f);
    ExpectNear(hit->normal, {0, 1, 0}, 1e-5f);
}

} // namespace
