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
        ExpectNear(door.Position() + door.Rotation() * Vec3{-0.5f, 0, 0}, {-0.5f, 5, 0}, 0.02f);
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
        EXPECT_NEAR(AnglesOf(wheel.Rotation()).x, torque > 0 ? 50 : -10, 4);
    }
}

// An arm of two bones hangs from a body that is kinematic at first and then falls.
TEST_F(Joints, LimbsHoldTogetherAndComeToRest) {
    RigidBody& chest = AddCrate("chest", {0, 3, 0}, {0.3f, 0.4f, 0.2f});
    chest.SetKinematic(true);
    RigidBody* above = &chest;
    std::vector<RigidBody*> bones;
    for (int i = 0; i < 2; ++i) {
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
    bones[0]->Destroy();
    Steps(100);
    EXPECT_LT(bones[1]->Position().y, 0.5f) << "what it hung from is gone";
}

struct Limb {
    size_t above;    // the limb that it hangs on
    Vec3 joint, end; // of a figure that stands with its arms out
    float radius, mass, swing;
};

constexpr Limb kLimbs[] = {
    {0, {0, 0.95f, 0}, {0, 1.1f, 0}, 0.12f, 12, 0},             // hips
    {0, {0, 1.1f, 0}, {0, 1.42f, 0}, 0.13f, 18, 30},            // chest
    {1, {0, 1.45f, 0}, {0, 1.7f, 0}, 0.1f, 4, 40},              // head
    {1, {0.18f, 1.4f, 0}, {0.45f, 1.4f, 0}, 0.045f, 2, 80},     // arms
    {3, {0.45f, 1.4f, 0}, {0.72f, 1.4f, 0}, 0.04f, 1.5f, 60},   //
    {1, {-0.18f, 1.4f, 0}, {-0.45f, 1.4f, 0}, 0.045f, 2, 80},   //
    {5, {-0.45f, 1.4f, 0}, {-0.72f, 1.4f, 0}, 0.04f, 1.5f, 60}, //
    {0, {0.1f, 0.92f, 0}, {0.1f, 0.5f, 0}, 0.07f, 6, 60},       // legs
    {7, {0.1f, 0.5f, 0}, {0.1f, 0.05f, 0}, 0.05f, 4, 60},       //
    {0, {-0.1f, 0.92f, 0}, {-0.1f, 0.5f, 0}, 0.07f, 6, 60},     //
    {9, {-0.1f, 0.5f, 0}, {-0.1f, 0.05f, 0}, 0.05f, 4, 60},     //
};

struct Ragdoll {
    std::vector<RigidBody*> bones;
    Ragdoll(World& world, Vec3 at, Vec3 angles) {
        Object& figure = world.Add("figure");
        for (const Limb& limb : kLimbs) {
            const Vec3 middle = (limb.joint + limb.end) / 2, way = limb.end - limb.joint;
            Object& bone = bones.empty() ? figure : bones[limb.above]->object->AddChild("bone");
            bone.SetPosition(middle);
            bone.SetLayer(9);
            bone.Add<CapsuleCollider>([&](CapsuleCollider& capsule) {
                capsule.Axis = way.x ? 0 : 1;
                capsule.Height = Length(way);
                capsule.Radius = limb.radius;
            });
            bones.push_back(
                &bone.Add<RigidBody>([&](RigidBody& body) { body.SetMass(limb.mass); }));
            if (!limb.swing) continue;
            bone.Add<ConeTwistJoint>([&](ConeTwistJoint& joint) {
                joint.ConnectedTo = bones[limb.above];
                joint.Anchor = limb.joint - middle;
                joint.Axis = way;
                joint.Swing1 = joint.Swing2 = limb.swing;
            });
        }
        figure.SetPose(at, Turned(angles));
    }
    float Gap(size_t i) const { // between a limb and what it hangs on
        const auto place = [&](size_t bone) {
            const Vec3 middle = (kLimbs[bone].joint + kLimbs[bone].end) / 2;
            return bones[bone]->Position() + bones[bone]->Rotation() * (kLimbs[i].joint - middle);
        };
        return Distance(place(i), place(kLimbs[i].above));
    }
    bool IsAsleep() const {
        return std::ranges::all_of(bones, [](auto* bone) { return bone->IsSleeping(); });
    }
};

// Standing, upside down, and half in the ground.
TEST_F(Joints, WholeBodiesFallAndComeToRest) {
    game.physics.IgnoreLayers(9, 9);
    for (const auto& [height, angles] :
         {std::pair{1.1f, Vec3{10, 30, 0}}, {2.5f, {170, 0, 20}}, {0.8f, {0, 0, 0}}}) {
        const Ragdoll body(game.world, {0, height, 0}, angles);
        int steps = 0;
        float fastest = 0, widest = 0;
        for (; !body.IsAsleep() && steps < 500; ++steps) {
            Steps(1);
            for (size_t i = 0; i < body.bones.size(); ++i) {
                fastest = std::max(fastest, Length(body.bones[i]->Velocity()));
                widest = std::max(widest, body.Gap(i));
            }
        }
        EXPECT_LT(steps, 400) << "it sleeps after 8 seconds";
        EXPECT_LT(fastest, 9);
        EXPECT_LT(widest, 0.1f);
        for (const RigidBody* bone : body.bones) {
            EXPECT_LT(bone->Position().y, 0.45f) << "it lies";
            EXPECT_GT(bone->Position().y, 0.02f);
        }
        body.bones[0]->object->DestroyNow();
    }
}

} // namespace
