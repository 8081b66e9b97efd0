/*
 * Fits a figure with the colliders, bodies and joints that RagdollGenerater later copies to
 * whoever topples. Two tables describe the middle and the left side, and the right side is derived
 * from them by mirroring. MakeRagdollTemplate first goes through the shapes, giving each bone it
 * finds a collider and a mass, then through the joints. Bones that the figure lacks are passed
 * over.
 */
#include "characters/RagdollTemplate.h"

#include "characters/RagdollBones.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"

namespace {

using Bones = RagdollBones;
// A capsule's form is handed on as its axis, so the other two are negative and cannot be mistaken
// for one.
constexpr int kAlongX = 0, kAlongY = 1, kBall = -1, kBox = -2; // the first two are capsules

// Measures of the middle and left limbs of somebody 1.72 m tall who stands with the arms out.
struct Shape {
    int limb;
    float weight; // share of the whole
    int form;
    // How size is read depends on the form: a ball takes x as its diameter, a box all three as
    // edges, a capsule the longer of x and y as height and z as diameter. The row of KneeL thus
    // gives a height of 0.5 and a radius of 0.05.
    Vec3 center, size;
};
constexpr Shape kShapes[] = {
    {Bones::Head, 0.07f, kBall, {0, 0.11f, -0.005f}, Vec3{0.345f}},
    {Bones::Spine, 0.31f, kBox, {0, 0.19f, 0}, {0.3f, 0.36f, 0.19f}},
    {Bones::Hips, 0.19f, kBox, {}, {0.29f, 0.2f, 0.2f}},
    {Bones::ArmL, 0.03f, kAlongX, {-0.13f, 0, 0}, {0.33f, 0.09f, 0.09f}},
    {Bones::Arm2L, 0.025f, kAlongX, {-0.18f, 0, 0}, {0.4f, 0.075f, 0.075f}},
    {Bones::LegL, 0.105f, kAlongY, {0, -0.21f, 0}, {0.15f, 0.5f, 0.15f}},
    {Bones::KneeL, 0.06f, kAlongY, {0, -0.2f, 0}, {0.1f, 0.5f, 0.1f}},
};

// A limb twists about its axis, which itself swings: about the second axis, and across both.
struct Reach {
    int limb;
    Vec3 axis, swingAxis;
    float lowTwist, highTwist, swing1, swing2;
    float strength; // newton metres for each kilogram of the whole, to lie at ease
    Vec3 rest{};
};
constexpr Reach kReaches[] = {
    {Bones::Head, {0, 1, 0}, {1, 0, 0}, -50, 50, 35, 25, 0.03f},
    {Bones::Spine, {1, 0, 0}, {0, 0, 1}, -12, 45, 20, 25, 0.6f},
    {Bones::ArmL, {1, 0, 0}, {0, 0, 1}, -40, 40, 80, 70, 0.03f, {0, 25, 40}},
    {Bones::Arm2L, {0, 1, 0}, {1, 0, 0}, -30, 105, 8, 5, 0.015f, {0, 30, 0}},
    {Bones::LegL, {1, 0, 0}, {0, 0, 1}, -105, 20, 30, 20, 0.45f},
    {Bones::KneeL, {1, 0, 0}, {0, 0, 1}, -12, 120, 4, 4, 0.35f, {12, 0, 0}},
};

Object* BoneOf(const Animator& animator, int limb) {
    return animator.Bone(Bones::kLimbs[size_t(limb)].bone);
}
// Rests on the order of the limbs: those of the middle come before ArmL, and each right limb
// follows its left one at the distance kToTwin.
bool HasTwin(int limb) { return limb >= Bones::ArmL; }
constexpr int kToTwin = Bones::ArmR - Bones::ArmL;

// As an axis of turning looks in a mirror.
Vec3 Mirrored(Vec3 axis) { return {axis.x, -axis.y, -axis.z}; }

void AddCollider(Object& bone, const Shape& shape, Vec3 center) {
    if (shape.form == kBall) {
        bone.Add<SphereCollider>([&](SphereCollider& ball) {
            ball.Center = center;
            ball.Radius = shape.size.x / 2;
        });
    } else if (shape.form == kBox) {
        bone.Add<BoxCollider>([&](BoxCollider& box) {
            box.Center = center;
            box.Size = shape.size;
        });
    } else {
        bone.Add<CapsuleCollider>([&](CapsuleCollider& capsule) {
            capsule.Center = center;
            capsule.Axis = shape.form;
            capsule.Height = std::max(shape.size.x, shape.size.y);
            capsule.Radius = shape.size.z / 2;
        });
    }
}

// Limits are the same on both sides, because the axes are mirrored instead. ConnectedTo is left
// unset: RagdollGenerater::AddJoint fills in the body of whoever topples.
void AddJoint(Object& bone, const Reach& reach, bool isRight, float weight) {
    const auto turned = [&](Vec3 axis) { return isRight ? Mirrored(axis) : axis; };
    bone.Add<ConeTwistJoint>([&](ConeTwistJoint& joint) {
        joint.Axis = turned(reach.axis);
        joint.SwingAxis = turned(reach.swingAxis);
        joint.LowTwist = reach.lowTwist;
        joint.HighTwist = reach.highTwist;
        joint.Swing1 = reach.swing1;
        joint.Swing2 = reach.swing2;
        // For a figure of 60 kilograms the spine gets 0.6 * 60 = 36 newton metres.
        joint.Strength = reach.strength * weight;
        // A left arm's rest of {0, 25, 40} becomes {0, -25, -40} on the right.
        joint.Rest = Turned(turned(reach.rest));
    });
}

} // namespace

// The figure must have an Animator, which is followed unchecked.
void MakeRagdollTemplate(Object& figure, float weight) {
    const Animator& animator = *figure.Get<Animator>();
    for (const Shape& shape : kShapes)
        for (const bool isRight : {false, true}) {
            if (isRight && !HasTwin(shape.limb)) continue;
            Object* bone = BoneOf(animator, shape.limb + isRight * kToTwin);
            if (!bone) continue;
            AddCollider(
                *bone, shape,
                {isRight ? -shape.center.x : shape.center.x, shape.center.y, shape.center.z});
            // With 60 kilograms in all, a row with the share 0.105 weighs 6.3 on either side.
            bone->Add<RigidBody>().SetMass(shape.weight * weight);
        }
    for (const Reach& reach : kReaches)
        for (const bool isRight : {false, true}) {
            if (isRight && !HasTwin(reach.limb)) continue;
            if (Object* bone = BoneOf(animator, reach.limb + isRight * kToTwin))
                AddJoint(*bone, reach, isRight, weight);
        }
}
