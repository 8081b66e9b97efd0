/*
 * Drives a motorbike through simulated keys and axes and checks how it moves, how its rider gets
 * on and off and what a crash does to both. The fixture lays a wide flat ground, sets the bike on
 * it and stands the player beside it. A test then gets on, gives gas or steers, lets game time
 * pass and reads speed, gear and pose from the bike. Getting on needs the player close by and on
 * foot, since the same key also gets off. The bike stays where a test has driven it, so later
 * steps go by its present position.
 */
#include "Player.h"
#include "characters/RagdollGenerater.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/vehicles/Tyres.h"
#include "props/Props.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"

namespace {

// Far from everything else, on ground of its own.
constexpr Vec3 kField{0, 100, 2200};

class BikesTest : public PlayerTest {
protected:
    // The ground is 2 m thick and its middle lies 1 m below the field, so its top is exactly at
    // the height of kField, on which the bike is set.
    BikesTest() {
        AddBox(kField - Vec3{0, 1, 0}, {4000, 2, 4000});
        bike.SetPose(kField, {});
        Stand({-1.2f, 0, 0});
    }
    Object& AddBox(Vec3 middle, Vec3 size, Vec3 angles = {}) {
        Object& box = game.world.Add("Box", middle);
        box.SetAngles(angles);
        box.Add<BoxCollider>().Size = size;
        return box;
    }
    // The offset runs along the world's axes and does not turn with the bike. The 0.3 seconds let
    // the player settle before a key is pressed.
    void Stand(Vec3 besideBike) {
        controller->SetPosition(bike.Position() + besideBike);
        camera->ImmediatePosition();
        Live(0.3f);
    }
    // A failed check leaves this helper and not the test that called it, which runs on.
    void GetOn() {
        Press("Action");
        Live(0.6f);
        ASSERT_TRUE(Rides());
    }
    bool Rides() const { return player->Get<RideBike>()->m_Active; }
    void Gas(float seconds) { Push("Gas", 1, seconds); }
    Vec3 Ahead() const { return bike.Rotation() * Vec3{0, 0, 1}; }

    Object& bike = *AddProp(game.world.Add("Vehicles"), "Scene/Motorbike");
    BikeControl& control = *bike.Get<BikeControl>();
};

TEST_F(BikesTest, PullsAwayTurnsStopsAndBacks) {
    EXPECT_TRUE(IsPrompted("{Action} Ride the motorbike"));
    GetOn();
    Gas(4);
    EXPECT_GT(control.speed, 60);
    EXPECT_GT(control.engine.currentGear, 1);
    const Tyres& tyres = *bike.Get<Tyres>();
    EXPECT_TRUE(tyres.Rolling->IsPlaying());
    EXPECT_GT(tyres.Rolling->Volume, 0.2f);
    EXPECT_LT(tyres.Sliding->Volume, 0.01f);
    game.input.Press("Nitro");
    game.input.SetAxis("Gas", 1);
    Live(0.5f);
    // The front wheel has to rise while gas and nitro are held together. The gas stays on through
    // the curve below, until it is set to 0.
    EXPECT_GT(control.Wheelie, 5);
    game.input.Release("Nitro");
    Push("Steer", 1, 0.6f);
    // The bike started out along z, so 0.3 in x means that it has turned right by at least some 17
    // degrees.
    EXPECT_GT(Ahead().x, 0.3f) << "to the right";
    EXPECT_LT(control.MotorRotation, -5) << "leans into the curve";
    game.input.SetAxis("Gas", 0);
    // Four seconds are enough both to stop and to start rolling back with the same key held, which
    // the next three checks need.
    Push("Brake", 1, 4);
    EXPECT_TRUE(control.GoesBack());
    EXPECT_TRUE(bike.Below("brakeLightMesh")->IsActive()) << "as long as one pulls back";
    EXPECT_LT(Dot(bike.Get<RigidBody>()->Velocity(), Ahead()), -1);
    // With no key held the bike must come to rest by itself.
    Live(4);
    EXPECT_LT(control.speed, 1);
}

TEST_F(BikesTest, BothHandsStayOnTheBarInBends) {
    for (const char* path : {"Scene/Motorbike", "Car/Motorbike Police"}) {
        Object& ridden = *AddProp(*bike.Parent(), path, kField + Vec3{40, 0, 0});
        controller->SetPosition(ridden.Position() - Vec3{1.2f, 0, 0});
        camera->ImmediatePosition();
        Live(0.3f);
        GetOn();
        auto& rider = *player->Get<Animator>();
        // The bones are read below, so they have to follow the pose even when nobody sees the
        // rider.
        rider.PosesUnseen = true;
        for (const float steer : {0.f, -1.f, 1.f}) {
            game.input.SetAxis("Steer", steer);
            Gas(0.7f);
            // The same point, 7 cm to the side, is taken in the space of the hand and in that of
            // the grip. This also catches a twisted wrist: a hand in the right place but turned
            // half round would be 14 cm off.
            for (const auto& [hand, grip, palm] :
                 {std::tuple{HumanBone::LeftHand, "leftHand", Vec3{-0.07f, 0, 0}},
                  std::tuple{HumanBone::RightHand, "rightHand", Vec3{0.07f, 0, 0}}})
                EXPECT_LT(
                    Distance(rider.Bone(hand)->ToWorld(palm), ridden.Below(grip)->ToWorld(palm)),
                    0.03f)
                    << path << " " << grip << " " << steer;
        }
        game.input.SetAxis("Steer", 0);
        Push("Brake", 1, 1);
        // The rider gets off before the bike is removed, and the next one then appears on the same
        // spot.
        Press("Action");
        Live(0.7f);
        ridden.DestroyNow();
    }
}

TEST_F(BikesTest, AGearboxThatAsksForItIsShiftedByHand) {
    GetOn();
    const RideBike& ride = *player->Get<RideBike>();
    EXPECT_FALSE(ride.Offers("ShiftUp"));
    control.engine.automaticGear = false;
    control.engine.NeutralGear = true;
    EXPECT_TRUE(ride.Offers("ShiftUp"));
    Gas(1);
    EXPECT_LT(control.speed, 1) << "in neutral";
    // Gear 0 stands for two states, which isNeutral tells apart: neutral and the one below it. A
    // change up has to be followed by a pause before the next. Half a second after reaching
    // neutral ShiftUp does nothing, and 0.7 seconds later it gives gear 1. Changes down may follow
    // each other after 0.2 seconds, and so may a change up after one down.
    const struct {
        const char* key;
        int gear;
        bool isNeutral;
        float seconds; // until the next change
    } changes[] = {
        {"ShiftDown", 0, false, 0.2f}, {"ShiftDown", 0, false, 0.2f}, {"ShiftUp", 0, true, 0.5f},
        {"ShiftUp", 0, true, 0.7f},    {"ShiftUp", 1, false, 1.1f},   {"ShiftUp", 2, false, 1.1f},
        {"ShiftDown", 1, false, 0.2f}, {"ShiftDown", 0, true, 0.2f},  {"ShiftUp", 1, false, 0}};
    for (const auto& each : changes) {
        Press(each.key);
        EXPECT_EQ(control.engine.currentGear, each.gear) << each.key;
        EXPECT_EQ(control.engine.NeutralGear, each.isNeutral) << each.key;
        Live(each.seconds);
    }
    Gas(4);
    EXPECT_GT(control.speed, 20);
    // Four seconds of gas would bring an automatic gearbox into a higher gear, but this one has to
    // stay where the hand left it.
    EXPECT_EQ(control.engine.currentGear, 1);
}

TEST_F(BikesTest, OneGetsOnAndOffBesideWallsAndOnSlopes) {
    const struct {
        const char* where;
        Vec3 middle, size, angles; // of what stands there
    } cases[] = {{"in the open", {0, -5, 0}, {1, 1, 1}, {}},
                 {"a wall on the right", {0.9f, 1, 0}, {0.6f, 2, 8}, {}},
                 {"a wall on the left", {-0.9f, 1, 0}, {0.6f, 2, 8}, {}},
                 {"a wall ahead", {0, 1, 1.4f}, {8, 2, 0.4f}, {}},
                 {"on a slope", {0, 0, 0}, {12, 0.4f, 12}, {0, 0, 20}}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.where);
        Object& thing = AddBox(kField + one.middle, one.size, one.angles);
        // The slope is 0.4 m thick and tilted by 20 degrees, so its surface lies about 0.21 m
        // above the field at the middle. Lifted by 0.25 m, the bike starts just above it and not
        // inside.
        bike.SetPose(kField + Vec3{0, one.angles.z > 0 ? 0.25f : 0, 0}, {});
        // Stands on the side that is free: with the wall on the left, at a negative x, the player
        // comes from the right.
        Stand({one.middle.x < 0 ? 0.8f : -0.8f, 0.4f, -0.5f});
        GetOn();
        Live(0.5f);
        // 0.9 allows about 26 degrees, so a bike that leans with the slope passes and one that
        // tips over does not.
        EXPECT_GT(bike.Up().y, 0.9f);
        Press("Action");
        Live(1);
        EXPECT_FALSE(Rides());
        EXPECT_TRUE(controller->m_Grounded);
        EXPECT_LT(Distance(player->Position(), bike.Position()), 2.5f);
        const Vec3 waist = player->Position() + Vec3{0, 1, 0};
        // A small sphere at the waist that touches no ground shows that the player was not let off
        // inside the wall.
        EXPECT_TRUE(game.physics.OverlapSphere(waist, 0.2f, {.mask = Layer::kGround}).empty());
        thing.DestroyNow();
    }
}

TEST_F(BikesTest, StaysOnItsWheelsOverKerbsAndRamps) {
    // The kerbs come every 9 m, from alternate sides and each turned 12 degrees further, and stand
    // out 0.15 m. The fourth lies at 52 m on the right, turned by 36 degrees. Unturned, each would
    // reach 0.1 m past the middle line, so the bike meets their ends and not a clean step.
    for (int i = 0; i < 12; ++i) {
        const float side = i % 2 ? 1.2f : -1.2f;
        AddBox(kField + Vec3{side, 0, 25 + 9.f * float(i)}, {2.6f, 0.3f, 1.5f},
               {0, 12.f * float(i), 0});
    }
    AddBox(kField + Vec3{0, 0, 150}, {8, 0.4f, 10}, {-14, 0, 0});
    GetOn();
    game.input.SetAxis("Gas", 1);
    float highest = 0;
    // Eleven seconds of full gas without steering, checked at each thirtieth so that a short fall
    // or a dip through the ground shows as well.
    for (int i = 0; i < 330; ++i) {
        Live(1 / 30.f);
        ASSERT_GT(bike.Up().y, 0.5f) << i;
        ASSERT_GT(bike.Position().y, kField.y - 0.45f) << i;
        highest = std::max(highest, bike.Position().y - kField.y);
    }
    EXPECT_TRUE(Rides());
    // More than a kerb stands out, so it is the ramp that has to lift the bike.
    EXPECT_GT(highest, 0.4f) << "it jumps";
}

TEST_F(BikesTest, AFastCrashThrowsTheRiderOffWhoPicksTheBikeUpAgain) {
    // The slow crash has to come first. It leaves rider and bike ready for another run, while the
    // fast one leaves the fallen bike that the rest of the test needs.
    for (const bool isFast : {false, true}) {
        SCOPED_TRACE(isFast);
        Object& wall = AddBox(bike.Position() + Ahead() * 120.f, {10, 4, 10}, bike.Angles());
        GetOn();
        game.input.SetAxis("Gas", 1);
        // The wall is 10 m deep and its middle is measured, so 9 m leave about 4 m to its face.
        // The slow run lets go of the gas above 40 km/h.
        for (int i = 0; i < 600 && Distance(bike.Position(), wall.Position()) > 9; ++i) {
            game.input.SetAxis("Gas", isFast || control.speed < 40);
            Live(1 / 30.f);
        }
        Live(0.8f);
        game.input.SetAxis("Gas", 0);
        EXPECT_EQ(Rides(), !isFast);
        wall.DestroyNow();
        // Whoever kept the saddle has to get off, or the key in the next GetOn would do that
        // instead of getting on.
        if (!isFast) Press("Action");
        Live(1);
    }
    EXPECT_TRUE(player->Get<RagdollGenerater>()->isRagDoll);
    EXPECT_TRUE(control.crash);
    Live(8);
    EXPECT_FALSE(player->Get<RagdollGenerater>()->isRagDoll);
    EXPECT_LT(bike.Up().y, 0.7f) << "it lies";
    Stand({-1, 0, 0});
    GetOn();
    Gas(2);
    EXPECT_GT(bike.Up().y, 0.9f);
    EXPECT_GT(control.speed, 20);
}

// Between two steps the wall comes nearer by more than a nose's length, and a low one passes below
// the nose.
TEST_F(BikesTest, NobodyStaysInTheSaddleHoweverFastTheCrash) {
    for (const float height : {4.f, 0.7f, 0.4f}) {
        // Counted and not asserted, so that a failure tells how many of the 24 crashes left the
        // rider seated.
        int sat = 0;
        for (int i = 0; i < 24; ++i) {
            Stand({-1, 0, 0});
            GetOn();
            // The last crash may have ended anywhere, so the bike is brought back with its rider
            // already on it.
            control.PutAt(kField, {});
            // Distance and speed both vary, so that the steps of the physics meet the wall at
            // different depths. Try 9 starts 7.17 m before the wall's middle at 23.2 m/s.
            Object& wall =
                AddBox(kField + Vec3{0, height / 2, 6 + 0.13f * float(i)}, {10, height, 1});
            bike.Get<RigidBody>()->SetVelocity({0, 0, 22 + 1.2f * float(i % 8)});
            Live(1.2f);
            sat += Rides();
            if (Rides()) Press("Action");
            wall.DestroyNow();
            // Gives a thrown rider time to get up before the next try needs them on foot.
            Live(6);
        }
        EXPECT_EQ(sat, 0) << "of 24, before a wall of " << height << " m";
    }
}

} // namespace
