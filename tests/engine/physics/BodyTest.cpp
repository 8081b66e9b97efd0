/*
 * Drives rigid bodies through a small world and checks where they end up and how fast they are.
 * Most tests place crates and boxes with the helpers of Yard, change something, run steps of 0.02
 * s and compare the outcome with numbers that follow from the setup. Two ways of moving things are
 * told apart throughout: writing the object's pose, and the body's own Move calls. The object's
 * pose may also lie between two steps, whereas the body's position is the exact one. The last test
 * builds a new Game for each run and wants results that are equal to the bit.
 */
#include "Yard.h"

#include "engine/Log.h"
#include "engine/physics/CollisionMesh.h"

namespace {

class Body : public Yard {};

TEST_F(Body, FrozenAxesHoldBackWrittenVelocities) {
    RigidBody& crate = AddCrate("crate", {0.1f, 3.3f, 0.7f});
    crate.object->SetAngles({0, 30, 0});
    const Quat rotation = crate.object->LocalRotation();
    crate.SetConstraints(Freeze::PositionX | Freeze::PositionY | Freeze::Rotation);
    // 112 is 16 + 32 + 64, so Freeze::Rotation stands for three bits at once.
    EXPECT_EQ(crate.Constraints(), 2 | 4 | 112);
    for (int i = 0; i < 100; ++i) {
        crate.SetVelocity({5, 5, 1});
        crate.SetAngularVelocity({3, 3, 3});
        Steps(1);
    }
    EXPECT_EQ(crate.Velocity(), (Vec3{0, 0, 1}));
    // Only z is free: 100 steps of 0.02 s at a speed of 1 add 2 to the 0.7 it began with.
    ExpectNear(crate.Position(), {0.1f, 3.3f, 2.7f}, 1e-3f);
    // The object may be shown between two steps, so its pose has to be made exact before it is
    // compared bit by bit.
    game.physics.ShowExact();
    EXPECT_EQ(crate.object->LocalRotation().Xyz(), rotation.Xyz()) << "to the bit";
}

TEST_F(Body, ForcesMoveByTheirMode) {
    game.physics.SetGravity({});
    // Speeds after one step of 0.02 s with a mass of 4. Force gives 10 / 4 * 0.02 = 0.05,
    // Acceleration leaves out the mass and gives 0.2, Impulse leaves out the time and gives 2.5,
    // VelocityChange leaves out both and gives 10.
    const struct {
        Push push;
        float speed;
    } kCases[] = {{Push::Force, 10 / 4.f * 0.02f},
                  {Push::Acceleration, 10 * 0.02f},
                  {Push::Impulse, 10 / 4.f},
                  {Push::VelocityChange, 10}};
    for (const auto& [push, speed] : kCases) {
        RigidBody& crate = AddCrate("crate", {0, 10, 0});
        crate.SetMass(4);
        crate.SetDrag(0, 0);
        crate.AddForce({10, 0, 0}, push);
        Steps(1);
        EXPECT_NEAR(crate.Velocity().x, speed, 1e-4f);
        Steps(3);
        EXPECT_NEAR(crate.Velocity().x, speed, 1e-4f) << "it only lasts a step";
        crate.object->DestroyNow();
    }
}

TEST_F(Body, ExplosionThrowsWhatIsNearUpAndAway) {
    RigidBody& near = AddCrate("near", {2, 0.5f, 0});
    RigidBody& far = AddCrate("far", {12, 0.5f, 0});
    // The centre is as high as the crates, so a straight push would only go sideways; the upward
    // part comes from the argument 2. At a distance of 12, far stands outside the radius of 10.
    for (RigidBody* crate : {&near, &far})
        crate->AddExplosion(10, {0, 0.5f, 0}, 10, 2, Push::Impulse);
    EXPECT_GT(near.Velocity().x, 1);
    EXPECT_GT(near.Velocity().y, 1);
    EXPECT_EQ(far.Velocity(), Vec3{});
}

TEST_F(Body, PoseWrittenByTheGameIsATeleport) {
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    AddCrate("top", {0, 1.5f, 0});
    Steps(20);
    crate.SetVelocity({0, 0, 2});
    crate.object->SetPosition({30, 8, 0});
    ExpectNear(crate.Position(), {30, 8, 0}, 1e-5f);
    // The crate's top is now at 8.5 and the ray ends at 20 - 11.6 = 8.4, so it hits only if the
    // collider has moved along without a step in between.
    EXPECT_TRUE(game.physics.Raycast({30, 20, 0}, {0, -1, 0}, 11.6f)) << "at once";
    Steps(1);
    // The teleport keeps the velocity: z is still 2, and one step of gravity adds 9.81 * 0.02,
    // about 0.2, downwards.
    ExpectNear(crate.Velocity(), {0, -0.2f, 2}, 0.05f);
    Steps(40);
    EXPECT_NEAR(game.world.Find("top")->Position().y, 0.5f, 0.02f) << "it falls where it stood";
}

TEST_F(Body, TurningAFigureEachFrameDoesNotHoldItUp) {
    RigidBody& figure = AddCrate("figure", {0, 0.5f, 0});
    figure.SetGravity(false);
    figure.SetConstraints(Freeze::Rotation);
    figure.SetDrag(0, 0);
    figure.SetVelocity({0, 0, 3});
    for (int i = 0; i < 60; ++i) {
        game.Advance(1 / 60.f);
        // Only the rotation is written here. If the shown position, which lags behind the body,
        // were written back with it, the figure would lose some way in each frame and miss the 3
        // metres of this one second. The tolerance of 0.07 is little more than the 0.06 it covers
        // in a step.
        figure.object->SetAngles({0, float(i), 0});
    }
    EXPECT_NEAR(figure.Position().z, 3, 0.07f);
    Steps(1);
    EXPECT_NEAR(figure.object->Angles().y, 59, 0.01f);
}

TEST_F(Body, FramesBetweenStepsAreSmooth) {
    RigidBody& crate = AddCrate("crate", {0, 50, 0});
    crate.SetGravity(false);
    crate.SetDrag(0, 0);
    crate.SetVelocity({6, 0, 0});
    float before = 0;
    for (int i = 0; i < 120; ++i) {
        game.Advance(1 / 60.f);
        const float now = crate.object->Position().x;
        // At a speed of 6 a frame of 1/60 s is worth 0.1, but a step of 0.02 s is worth 0.12.
        // Without smoothing, the object would move by 0.12 in most frames and not at all in
        // others. The first frames are left out because the even pace has to set in.
        if (i > 3) {
            EXPECT_NEAR(now - before, 0.1f, 1e-3f) << i;
        }
        before = now;
    }
    // The price of smoothness: what is shown trails the body's real place.
    EXPECT_GT(crate.Position().x, before);
}

TEST_F(Body, KinematicBodiesPushWhenMovedAndNotWhenPlaced) {
    RigidBody& pusher = AddCrate("pusher", {0, 0.5f, 0});
    pusher.SetKinematic(true);
    RigidBody& crate = AddCrate("crate", {1.5f, 0.5f, 0});
    for (int i = 1; i <= 100; ++i) {
        pusher.MovePosition({i * 0.03f, 0.5f, 0});
        Steps(1);
    }
    EXPECT_NEAR(pusher.Position().x, 3, 1e-4f);
    // The pusher ends at 3 and each box reaches 0.5 to its side, so the crate's centre must be at
    // 4 or beyond, less a slight overlap of 0.03.
    EXPECT_GE(crate.Position().x, 3.97f);
    EXPECT_LT(crate.Position().x, 4.6f);
    Steps(100);
    // Places the pusher 0.9 from the crate, which makes them overlap by 0.1. The jump happens
    // within one step, so if it were taken for a movement it would hand the crate a huge speed;
    // only the overlap may press it away.
    pusher.object->SetPosition({crate.Position().x - 0.9f, 0.5f, 0});
    Steps(1);
    EXPECT_LT(Length(crate.Velocity()), 2) << "it must not hit like a bullet";
}

TEST_F(Body, MovedByHandADoorPushesAndALiftCarries) {
    Object& door = game.world.Add("door", {0, 1, 0});
    door.Add<BoxCollider>([](BoxCollider& panel) {
        // Moves the panel half its width aside, so that one edge lies on the object's origin and
        // turning the object swings it like a door.
        panel.Center = {0.5f, 0, 0};
        panel.Size = {1, 2, 0.05f};
    });
    Object& figure = game.world.Add("figure", {0.4f, 1, -0.4f});
    figure.Add<CapsuleCollider>().Radius = 0.25f;
    RigidBody& body = figure.Add<RigidBody>();
    body.SetConstraints(Freeze::Rotation);
    Object& lift = AddBox("lift", {20, 0.1f, 0}, {3, 0.2f, 3});
    RigidBody& crate = AddCrate("crate", {20, 0.7f, 0});
    Steps(10);
    for (int i = 1; i <= 90; ++i) {
        game.Advance(1 / 60.f);
        door.SetAngles({0, float(i), 0});
        lift.SetPosition({20 + i * 0.01f, 0.1f + i * 0.02f, 0});
    }
    // In the door's own space the panel lies around z = 0, and the sign of z tells the side. Panel
    // and capsule just touch at 0.025 + 0.25 = 0.275, so 0.24 allows for a little sinking in. The
    // figure began at -0.4 and has to stay negative.
    const Vec3 from = door.ToLocal(body.Position());
    EXPECT_GT(std::abs(from.z), 0.24f) << "the figure is not in the door";
    EXPECT_LT(from.z, 0) << "nor has it passed through";
    Steps(30);
    // 0.6 is half the lift's thickness, 0.1, and half the crate, 0.5.
    ExpectNear(crate.Position(), lift.Position() + Vec3{0, 0.6f, 0}, 0.1f);
}

// Riders below a platform that rises, drifts and turns, moved by hand or as a kinematic body.
TEST_F(Body, RidersKeepTheirPlace) {
    // Frames of 0.02 s fall together with the steps, those of 1/60 s do not; the rider must keep
    // its seat either way.
    for (const bool isBody : {false, true})
        for (const float frame : {0.02f, 1 / 60.f}) {
            Object& lift = game.world.Add("lift", {0, 0.1f, 0});
            lift.AddChild("deck").Add<BoxCollider>().Size = {6, 0.2f, 6};
            if (isBody) lift.Add<RigidBody>().SetKinematic(true);
            Object& rider = lift.AddChild("rider", {2, 0.5f, 0});
            rider.Add<BoxCollider>().Size = {0.8f};
            RigidBody& body = rider.Add<RigidBody>();
            for (int i = 0; i < 30; ++i) game.Advance(0.02f);
            // Taken in the lift's own space after the rider has settled, as that is the place it
            // has to keep.
            const Vec3 seat = lift.ToLocal(body.Position());
            for (int i = 1; i <= 500; ++i) {
                const float t = float(i) * frame;
                const Vec3 to{3 * t, 0.1f + 1.5f * t, std::sin(t)};
                const Quat turn = Turned({0, 17 * t, 0});
                if (isBody) {
                    lift.Get<RigidBody>()->MovePosition(to);
                    lift.Get<RigidBody>()->MoveRotation(turn);
                } else {
                    lift.SetPose(to, turn);
                }
                game.Advance(frame);
                // Queries see moved objects at once, so asking here, also between two steps, must
                // not shift the rider. The ray is a metre long and far above everything at the
                // start.
                if (i % 3) game.physics.Raycast({0, 99, 0}, {0, -1, 0}, 1); // only looks around
            }
            // In the rounds with frames of 0.02 s the lift has by now gone 30 metres, risen 15 and
            // turned by 170 degrees, yet the rider may be off by 2 millimetres at most.
            ExpectNear(rider.LocalPosition(), seat, 2e-3f);
            lift.DestroyNow();
        }
}

TEST_F(Body, BodiesBelowAMovingBodyStayOnTheirOwn) {
    RigidBody& cart = AddCrate("cart", {0, 0.5f, 0});
    Object& loose = cart.object->AddChild("loose", {0, 0, 5});
    loose.Add<BoxCollider>();
    loose.Add<RigidBody>();
    Steps(200);
    cart.SetVelocity({3, 0, 0});
    Steps(10);
    game.physics.ShowExact();
    EXPECT_GT(cart.object->Position().x, 0.2f);
    // With a body of its own, loose does not follow its parent: its place in the world stays while
    // its local position changes.
    ExpectNear(loose.Position(), {0, 0.5f, 5}, 0.02f);
}

TEST_F(Body, FrictionDecidesWhoStaysOnASlope) {
    const struct {
        float friction;
        bool isUpright, stays;
    } kCases[] = {{0, true, false}, {10, true, true}, {0, false, false}, {10, false, true}};
    int lane = 0;
    for (const auto& [friction, isUpright, stays] : kCases) {
        const float z = float(++lane) * 10;
        AddBox("slope", {0, 10, z}, {40, 1, 4}).SetAngles({0, 0, 30});
        Object& figure = game.world.Add("figure", {0, 11.8f, z});
        figure.Add<CapsuleCollider>().SetFriction(friction);
        if (!isUpright) figure.SetAngles({90, 0, 0});
        // Without this a lying capsule, whose axis runs across the slope, would roll down whatever
        // its friction.
        figure.Add<RigidBody>().SetConstraints(Freeze::Rotation);
        Steps(20);
        const Vec3 start = figure.Get<RigidBody>()->Position();
        Steps(100);
        const float slid = Distance(start, figure.Get<RigidBody>()->Position());
        // Without friction the pull along 30 degrees is 9.81 / 2, which makes nearly 10 metres in
        // these 2 seconds even from rest, so 3 is passed by far.
        EXPECT_TRUE(stays ? slid < 0.02f : slid > 3) << friction << ' ' << slid;
    }
}

TEST_F(Body, OnlyFastBodiesAreHeldByThinWalls) {
    AddBox("wall", {10, 1, 0}, {0.1f, 2, 20});
    for (const bool isFast : {false, true}) {
        Object& ball = game.world.Add("ball", {0, 1, isFast ? 3.f : -3.f});
        ball.Add<SphereCollider>().Radius = 0.04f;
        RigidBody& body = ball.Add<RigidBody>();
        body.SetFast(isFast);
        // 41 is 0.82 metres a step. Without drag, steps 12 and 13 end at 9.84 and 10.66, before
        // and behind a wall that reaches from 9.95 to 10.05, so a body looked at only after each
        // step never touches it.
        body.SetVelocity({41, 0, 0});
        Steps(20);
        EXPECT_EQ(body.Position().x < 10, isFast);
    }
}

TEST_F(Body, WhatIsPressedIntoAMeshOfGroundComesUpAgain) {
    const auto land = std::make_shared<CollisionMesh>(
        std::vector<Vec3>{{-5, 3, -5}, {-5, 3, 5}, {5, 3, 5}, {5, 3, -5}},
        std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
    game.world.Add("land").Add<MeshCollider>([&](MeshCollider& mesh) { mesh.Mesh = land; });
    RigidBody& crate = AddCrate("crate", {2, 2.9f, 2}, Vec3{0.4f});
    Object& arm = game.world.Add("arm", {-2, 2.97f, -2}, {0, 0, 90});
    arm.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
        capsule.Radius = 0.05f;
        capsule.Height = 0.3f;
    });
    const RigidBody& limb = arm.Add<RigidBody>();
    Steps(50);
    // Both began with their centres below the sheet at 3 and have to come out on its upper side:
    // the crate by half its edge, 0.2, the lying arm by its radius, 0.05.
    EXPECT_NEAR(crate.Position().y, 3.2f, 0.02f);
    EXPECT_NEAR(limb.Position().y, 3.05f, 0.02f);
}

TEST_F(Body, CollidersMayChangeWhileItMoves) {
    RigidBody& crate = AddCrate("crate", {0, 20, 0});
    crate.SetDrag(0, 0);
    crate.SetVelocity({1, 0, 0});
    Steps(10);
    Object& arm = crate.object->AddChild("arm", {0, -1, 0});
    arm.Add<SphereCollider>();
    crate.object->Get<BoxCollider>()->Size = {0.5f};
    crate.object->Get<BoxCollider>()->Refresh();
    // New shapes must not cost the body its motion: x is still 1, and 10 steps of gravity make
    // 9.81 * 0.2 = 1.96 downwards.
    EXPECT_NEAR(crate.Velocity().x, 1, 0.01f);
    EXPECT_NEAR(crate.Velocity().y, -1.96f, 0.03f);
    Steps(10);
    arm.SetLocalPosition({0, -2, 0}); // as an animation does
    Steps(1);
    const auto hit = game.physics.Raycast(crate.Position() + Vec3{0, -6, 0}, {0, 1, 0}, 20);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider->object, &arm);
    // The ray comes from below and meets the moved arm first: 2 below the crate, and a radius of
    // 0.5 further down.
    EXPECT_NEAR(hit->point.y, crate.Position().y - 2.5f, 0.02f);
    crate.SetDetectCollisions(false);
    Steps(150);
    EXPECT_LT(crate.Position().y, -10) << "it falls through the ground";
}

TEST_F(Body, NonsenseStaysWithItsBody) {
    RigidBody& broken = AddCrate("broken", {0, 0.5f, 0});
    RigidBody& sound = AddCrate("sound", {0.2f, 1.5f, 0});
    Steps(2);
    ForgetLog();
    // The two bad values together may cost just one error. The other crate rests on this one, so a
    // NaN that got into the simulation would spread to it through their contact.
    broken.SetVelocity({NAN, 0, 0});
    broken.AddForce({0, INFINITY, 0});
    Steps(20);
    EXPECT_EQ(LogTotal().errors, 1);
    ExpectNear(broken.Position(), {0, 0.5f, 0});
    ExpectNear(sound.Position(), {0.2f, 1.5f, 0});
}

TEST_F(Body, FeelsWhatIsPutIntoIt) {
    for (const bool isAsleep : {false, true}) {
        RigidBody& crate = AddCrate("crate", {0, 10, 0});
        crate.SetGravity(false);
        Steps(5);
        if (isAsleep) crate.Sleep();
        // Its top at 9.6 reaches 0.1 into the crate, whose underside is at 9.5. With gravity off
        // nothing else can lift the crate, and a sleeping one has to wake for it.
        Object& shelf = AddBox("shelf", {0, 9.1f, 0});
        Steps(10);
        EXPECT_GT(crate.Position().y, 10.03f) << isAsleep;
        shelf.DestroyNow();
        crate.object->DestroyNow();
    }
}

TEST_F(Body, FallsThroughWhatItIsToIgnore) {
    for (const bool hasTwoParts : {false, true})
        for (const bool byLayer : {false, true}) {
            Object& table = AddBox("table", {0, 2, 0}, {3, 1, 3});
            table.SetLayer(7);
            RigidBody& crate = AddCrate("crate", {0, 3, 0});
            if (hasTwoParts) crate.object->AddChild("handle", {0.6f, 0, 0}).Add<BoxCollider>();
            Steps(30);
            EXPECT_NEAR(crate.Position().y, 3, 0.02f);
            // Comes only after the crate has settled at 3 on the table's top of 2.5, so a contact
            // that already exists has to be given up too.
            if (byLayer)
                game.physics.IgnoreLayers(0, 7);
            else
                for (Collider* part : crate.object->GetAllBelow<Collider>())
                    game.physics.IgnorePair(*part, *table.Get<Collider>());
            Steps(60);
            EXPECT_NEAR(crate.Position().y, 0.5f, 0.02f) << hasTwoParts << byLayer;
            // The setting belongs to the physics and outlives the objects, so it is taken back;
            // otherwise the crate of a later round would never rest on its table.
            game.physics.IgnoreLayers(0, 7, false);
            table.DestroyNow();
            crate.object->DestroyNow();
        }
}

TEST_F(Body, CopiesFallByThemselves) {
    Object& original = *AddCrate("crate", {0, 5, 0}).object;
    original.AddChild("part", {0, 1, 0}).Add<SphereCollider>();
    Steps(5);
    Object& copy = game.world.Copy(original, {.position = Vec3{5, 5, 0}});
    // The part in the copy has to belong to the copy's body. If it still pointed to the
    // original's, it would be left without one by the next line.
    EXPECT_EQ(copy.Child("part")->Get<Collider>()->Body(), copy.Get<RigidBody>());
    original.DestroyNow();
    Steps(200);
    EXPECT_LT(copy.Position().y, 1);
    EXPECT_GT(copy.Position().y, 0.4f);
}

TEST_F(Body, RemovedGroundLetsSleepersFall) {
    Object& table = AddBox("table", {0, 1, 0}, {3, 2, 3});
    RigidBody& crate = AddCrate("crate", {0, 2.5f, 0});
    Steps(5);
    crate.Sleep();
    Steps(5);
    // The crate was put to sleep on the table, so taking the collider away has to wake it, or it
    // would hang in the air at 2.5.
    table.Get<Collider>()->SetEnabled(false);
    Steps(60);
    EXPECT_NEAR(crate.Position().y, 0.5f, 0.02f);
}

// 400 squares of a metre.
std::shared_ptr<CollisionMesh> Floor() {
    std::vector<Vec3> points;
    std::vector<uint32_t> corners;
    for (uint32_t z = 0; z <= 20; ++z)
        for (uint32_t x = 0; x <= 20; ++x) {
            points.push_back({float(x), 0, float(z)});
            if (x == 20 || z == 20) continue;
            // Points lie in rows of 21, and the last row and column only close the squares before
            // them. The first square has a = 0, b = 1, c = 21, d = 22 and is split along b and c;
            // both triangles run the same way round, so they face the same side.
            const uint32_t a = z * 21 + x, b = a + 1, c = a + 21, d = c + 1;
            corners.insert(corners.end(), {a, c, b, b, c, d});
        }
    return std::make_shared<CollisionMesh>(std::move(points), std::move(corners));
}

TEST_F(Body, SlidingOverAMeshDoesNotTripOverItsEdges) {
    const auto mesh = Floor();
    for (const float side : {1.f, -1.f}) { // as it is, and mirrored
        Object& floor = game.world.Add("floor", {-5 * side, 3, -5});
        floor.SetLocalScale({side, 1, 1});
        floor.Add<MeshCollider>([&](MeshCollider& m) { m.Mesh = mesh; }).SetFriction(0);
        RigidBody& ball = game.world.Add("capsule", {0, 4.01f, 0}).Add<RigidBody>();
        ball.object->Add<CapsuleCollider>();
        ball.SetConstraints(Freeze::Rotation);
        Steps(20);
        ball.SetVelocity({4 * side, 0, 1});
        for (int i = 0; i < 100; ++i) {
            Steps(1);
            // The capsule rides at 4, one metre above the floor. In 100 steps it goes 8 metres
            // along x and crosses an edge between squares at each metre; an edge that acted as a
            // wall would lift it or slow it down.
            ASSERT_NEAR(ball.Position().y, 4, 0.03f) << side << ' ' << i;
        }
        ExpectNear(ball.Velocity(), {4 * side, 0, 1}, 0.2f);
        floor.DestroyNow();
        ball.object->DestroyNow();
    }
}

TEST_F(Body, TossedThingsStayOnAMesh) {
    game.world.Add("floor", {-10, 3, -10}).Add<MeshCollider>([](MeshCollider& m) {
        m.Mesh = Floor();
    });
    std::vector<RigidBody*> tins;
    for (int i = 0; i < 200; ++i) {
        const Vec3 at{float(i % 20) * 0.7f - 7, 4, float(i / 20) * 1.2f - 5};
        RigidBody& tin = AddCrate("tin", at, {0.1f, 0.15f, 0.1f});
        tin.SetFast(true);
        tin.SetMass(0.15f);
        // Speeds are worked out from the index and not drawn by chance, so each run throws the
        // tins alike.
        tin.SetVelocity({std::sin(float(i)) * 3, 2, std::cos(float(i)) * 3});
        tin.SetAngularVelocity({float(i % 11) - 5, float(i % 5) * 2, float(i % 3) * 4});
        tins.push_back(&tin);
    }
    Steps(300);
    // Half the thinnest side of a tin is 0.05, so one that lies on the floor has its centre at
    // 3.05 or higher; below 3.04 it has sunk in or fallen through.
    EXPECT_EQ(
        std::ranges::count_if(tins, [](const RigidBody* tin) { return tin->Position().y < 3.04f; }),
        0);
}

// Crates fall onto a turning lift that carries one of them, a pusher shoves them about, a feeler
// hangs on each, and the game looks around between frames or does not.
std::vector<Vec3> PlacesAfter(int steps, float frame, bool looksAround) {
    Game game;
    const auto add = [&](Vec3 at, Vec3 size) -> Object& {
        Object& object = game.world.Add("box", at);
        object.Add<BoxCollider>().Size = size;
        return object;
    };
    // Sets the lift's next pose once a step and not once a frame, so its path depends on the
    // number of steps alone.
    struct Driver : ComponentOf<Driver> {
        int step = 0;
        void Step() override {
            const float t = float(++step) * 0.02f;
            object->Get<RigidBody>()->MovePosition({std::sin(t), 0.3f + std::sin(t * 0.7f), 0});
            object->Get<RigidBody>()->MoveRotation(Turned({0, t * 30, 0}));
        }
    };
    add({0, -1, 0}, {100, 1, 100});
    Object& lift = add({0, 0.3f, 0}, {4, 0.2f, 4});
    lift.Add<RigidBody>().SetKinematic(true);
    lift.Add<Driver>();
    std::vector<RigidBody*> crates;
    for (int i = 0; i < 30; ++i) {
        Object& crate = add({float(i % 3) * 0.4f, 1 + float(i) * 1.1f, 0}, {1});
        crate.AddChild("feeler", {0, 1, 0}).Add<SphereCollider>().SetTrigger(true);
        crates.push_back(&crate.Add<RigidBody>());
        if (i == 0) crate.SetParent(&lift);
    }
    game.physics.Raycast({}, {1, 0, 0}, 1); // everything takes its place
    // Counts steps, since the same time takes more of the shorter frames: eight of 0.0125 s make
    // five steps. No frame here is longer than a step, so none can run past the wanted number.
    while (lift.Get<Driver>()->step < steps) {
        game.Advance(frame);
        if (looksAround) game.physics.Raycast({-9, 1, 0}, {1, 0, 0}, 20, {.triggers = true});
    }
    std::vector<Vec3> places;
    // The body's place and not the object's, which would depend on how the last frame fell between
    // two steps.
    for (const RigidBody* crate : crates) places.push_back(crate->Position());
    return places;
}

TEST(Physics, RunsEndAlikeToTheBit) {
    const std::vector<Vec3> first = PlacesAfter(300, 0.02f, false);
    // The top crate starts at 1 + 29 * 1.1 = 32.9. Below 15 the tower has collapsed, so the runs
    // compare a long chain of collisions and not a stack at rest.
    EXPECT_LT(first[29].y, 15) << "the tower has fallen";
    EXPECT_TRUE(first == PlacesAfter(300, 0.02f, false)) << "again";
    EXPECT_TRUE(first == PlacesAfter(300, 0.02f, true)) << "looking around";
    EXPECT_TRUE(first == PlacesAfter(300, 0.0125f, false)) << "other frames";
    EXPECT_TRUE(first == PlacesAfter(300, 0.0125f, true)) << "both";
}

} // namespace
