/*
 * Puts torque, gravity or a moving body on joints and checks angles, heights and gaps once things
 * have settled. A joint without ConnectedTo holds its body to a fixed place in the world; the limb
 * test sets it, so that two bones hang in a chain from a chest. Whether a joint holds is seen by
 * taking its anchor from the body's own space into the world and measuring how far it is from
 * where it belongs.
 */
#include "engine/physics/Joint.h"

#include "Yard.h"

namespace {

class Joints : public Yard {};

// A door of a metre on a post; it is pushed, then pulled, and turns the other way than it is pushed
// at first only as far as it may.
TEST_F(Joints, DoorTurnsWithinItsLimits) {
    RigidBody& door = AddCrate("door", {0, 5, 0}, {1, 2, 0.05f});
    door.SetGravity(false);
    HingeJoint& hinge = door.object->Add<HingeJoint>([](HingeJoint& h) {
        h.Anchor = {-0.5f, 0, 0};
        h.Axis = {0, 1, 0};
        h.HasLimits = true;
        h.Lowest = -30;
        h.Highest = 90;
    });
    const auto settle = [&](float torque) {
        for (int i = 0; i < 200; ++i) {
            door.AddTorque({0, torque, 0});
            Steps(1);
        }
        // The post must stay where it was: half a metre beside the door's first place at (0, 5,
        // 0).
        ExpectNear(door.Position() + door.Rotation() * Vec3{-0.5f, 0, 0}, {-0.5f, 5, 0}, 0.02f);
        // Wrapped, so that 330 degrees count as -30, the lower limit.
        return WrappedAngle(AnglesOf(door.Rotation()).y);
    };
    EXPECT_NEAR(settle(0.2f), 90, 4);
    EXPECT_NEAR(settle(-0.2f), -30, 4);
    hinge.Destroy();
    door.SetVelocity({3, 0, 0});
    Steps(50);
    EXPECT_GT(door.Position().x, 1) << "it has come off";
}

TEST_F(Joints, TwistHasALimitToEachSide) {
    RigidBody& wheel = AddCrate("wheel", {0, 5, 0});
    wheel.SetGravity(false);
    wheel.object->Add<ConeTwistJoint>([](ConeTwistJoint& joint) {
        joint.LowTwist = -10;
        joint.HighTwist = 50;
    });
    for (const float torque : {0.5f, -0.5f}) {
        for (int i = 0; i < 200; ++i) {
            wheel.AddTorque({torque, 0, 0});
            Steps(1);
        }
        // The second torque starts from 50 degrees and has to bring the wheel all the way back to
        // -10.
        EXPECT_NEAR(AnglesOf(wheel.Rotation()).x, torque > 0 ? 50 : -10, 4);
    }
}

// A lever of a kilogram, whose middle is half a metre from the joint.
TEST_F(Joints, StrongOnesHoldUpWhatTheyCan) {
    // Gravity turns the lever with about 9.81 * 0.5 = 4.9. A strength of 20 holds it level at 5; a
    // strength of 2 gives way, and the middle hangs half a metre lower.
    for (const auto& [strength, height] : {std::pair{20.f, 5.f}, {2.f, 4.5f}}) {
        RigidBody& lever = AddCrate("lever", {0, 5, 0}, {1, 0.1f, 0.1f});
        lever.object->Add<ConeTwistJoint>([&](ConeTwistJoint& joint) {
            joint.Anchor = {-0.5f, 0, 0};
            joint.Swing1 = joint.Swing2 = 100;
            joint.Strength = strength;
        });
        Steps(400);
        EXPECT_NEAR(lever.Position().y, height, 0.2f);
        lever.object->DestroyNow();
    }
}

// An arm of two bones hangs from a body that is kinematic at first and then falls.
TEST_F(Joints, LimbsHoldTogetherAndComeToRest) {
    RigidBody& chest = AddCrate("chest", {0, 3, 0}, {0.3f, 0.4f, 0.2f});
    chest.SetKinematic(true);
    RigidBody* above = &chest;
    std::vector<RigidBody*> bones;
    for (int i = 0; i < 2; ++i) {
        // 0.35 is 0.2 + 0.15 and 0.3 is 0.15 + 0.15, so the anchors start out together at 0.2 from
        // the chest and 0.15 from the first bone, where gap() looks for them.
        Object& bone = above->object->AddChild("bone", {i ? 0.3f : 0.35f, 0, 0});
        bone.Add<CapsuleCollider>([](CapsuleCollider& c) {
            c.Radius = 0.05f;
            c.Height = 0.28f;
            c.Axis = 0;
        });
        RigidBody& body = bone.Add<RigidBody>();
        bone.Add<ConeTwistJoint>([&](ConeTwistJoint& joint) {
            joint.ConnectedTo = above;
            joint.Anchor = {-0.15f, 0, 0};
            joint.Swing1 = joint.Swing2 = i ? 10 : 80;
        });
        bones.push_back(above = &body);
    }
    const auto gap = [&](const RigidBody& a, float x, const RigidBody& b) {
        return Distance(a.Position() + a.Rotation() * Vec3{x, 0, 0},
                        b.Position() + b.Rotation() * Vec3{-0.15f, 0, 0});
    };
    Steps(150);
    EXPECT_LT(bones[1]->Position().y, 2.75f) << "the arm hangs down";
    // The second joint swings by 10 degrees at most; 4 more are allowed for give.
    EXPECT_LT(AngleBetween(bones[0]->Rotation(), bones[1]->Rotation()), 14);
    EXPECT_LT(gap(chest, 0.2f, *bones[0]), 0.02f);
    for (int i = 1; i <= 50; ++i) {
        chest.MovePosition({i * 0.02f, 3, 0});
        Steps(1);
    }
    EXPECT_LT(gap(chest, 0.2f, *bones[0]), 0.05f) << "it is pulled along";

    chest.SetKinematic(false);
    Steps(400);
    EXPECT_LT(bones[1]->Position().y, 0.5f);
    EXPECT_LT(gap(chest, 0.2f, *bones[0]), 0.02f);
    EXPECT_LT(gap(*bones[0], 0.15f, *bones[1]), 0.02f);
    EXPECT_TRUE(chest.IsSleeping());

    chest.object->SetPosition({0, 4, 0});
    // Only the body goes, its object stays, so the second bone is still below the lifted chest in
    // the hierarchy but must not follow it up.
    bones[0]->Destroy();
    Steps(100);
    EXPECT_LT(bones[1]->Position().y, 0.5f) << "what it hung from is gone";
}

} // namespace
