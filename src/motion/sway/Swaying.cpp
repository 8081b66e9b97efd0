/*
 * Turns chains of bones into swaying ones. A table gives each fabric its forces and ranges;
 * LetSway puts a YureBone with these on each bone that bears the sway name, then a YureManager on
 * the root to move them. Hair takes a longer path: balls are set along the body first, then the
 * chains are made, and at last the strands in front are stiffened. The order matters, because the
 * manager gathers bones and balls when it is created.
 */
#include "motion/sway/Swaying.h"

#include "art/shapes/Strand.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "motion/chains/Draping.h"
#include "motion/sway/YureCollider.h"
#include "motion/sway/YureManager.h"

namespace {

struct Manner {
    Fabric fabric;
    float stiffness, drag, weight, windage; // forces
    float radius, range;                    // metres
    bool isWorn;
};
constexpr Manner kManners[] = {
    {Fabric::Hair, 0.004f, 0.1f, 0.002f, 0, 0.045f, 18, true},
    {Fabric::Tongue, 0.002f, 0.3f, 0.0005f, 0, 0.005f, 8, true},
    {Fabric::Kite, 0.004f, 0.12f, 0.0002f, 0.0006f, 0.03f, 40, false},
    {Fabric::Flag, 0.0012f, 0.1f, 0.0005f, 0.0032f, 0.05f, 80, false},
    {Fabric::Banner, 0.003f, 0.08f, 0.003f, 0.0004f, 0.05f, 45, false},
    {Fabric::Pennants, 0.001f, 0.06f, 0.003f, 0.004f, 0, 50, false},
};

// In measures of an adult, from the bone; one on either side unless it lies in the middle.
struct Ball {
    HumanBone bone;
    Vec3 at;
    float radius;
};
constexpr Ball kBody[] = {
    {HumanBone::Head, {0, 0.09f, 0}, 0.13f},
    {HumanBone::Chest, {0.075f, 0.12f, 0}, 0.105f},
    {HumanBone::Chest, {0.17f, 0.15f, 0}, 0.06f},
    {HumanBone::Chest, {0.06f, -0.02f, 0}, 0.11f},
    {HumanBone::Spine, {0, -0.04f, 0}, 0.13f},
    {HumanBone::LeftUpperArm, {-0.03f, 0, 0}, 0.03f},
    {HumanBone::LeftUpperArm, {-0.11f, 0, 0}, 0.03f},
    {HumanBone::LeftUpperArm, {-0.19f, 0, 0}, 0.03f},
    {HumanBone::LeftUpperArm, {-0.26f, 0, 0}, 0.03f},
    {HumanBone::LeftUpperLeg, {-0.001f, -0.02f, 0}, 0.04f},
    {HumanBone::LeftUpperLeg, {-0.001f, -0.12f, 0}, 0.04f},
    {HumanBone::LeftUpperLeg, {-0.001f, -0.22f, 0}, 0.04f},
    {HumanBone::LeftUpperLeg, {-0.001f, -0.32f, 0}, 0.04f},
    {HumanBone::LeftUpperLeg, {-0.001f, -0.41f, 0}, 0.035f},
};

// Counts on each right bone following its left one directly in HumanBone: the bool adds 1 for an
// arm or a leg, and 0 for bones that have no twin here.
HumanBone OnTheRight(HumanBone bone) {
    const bool isOneOfTwo = bone == HumanBone::LeftUpperArm || bone == HumanBone::LeftUpperLeg;
    return HumanBone(int(bone) + isOneOfTwo);
}

// What hangs in front is stiffer, or the wind of a run would pull it through the shoulder.
constexpr float kInFront = 6;

void AddBall(Object& bone, Vec3 at, float radius) {
    bone.AddChild("sway_ball", at).Add<YureCollider>().radius = radius;
}

// The object must have a child, since its first one becomes the tip. The rotation it has now is
// kept as its rest, so this has to run while the bones are still in their rest pose.
void AddBone(Object& object, const Manner& manner) {
    object.Add<YureBone>([&](YureBone& bone) {
        bone.child = *object.Children().front();
        bone.localRotation = object.LocalRotation();
        bone.radius = manner.radius;
        bone.stiffnessForce = manner.stiffness;
        bone.dragForce = manner.drag;
        bone.springForce = {0, -manner.weight, 0};
        bone.TouchPlayer = manner.fabric == Fabric::Kite;
    });
}

} // namespace

YureManager& LetSway(Object& root, Fabric fabric) {
    // Each fabric needs a row in the table: the result of the search is used without a check for
    // the end.
    const Manner& manner = *std::ranges::find(kManners, fabric, &Manner::fabric);
    root.ForEach([&](Object& each) {
        if (each.name == art::kSwayBone) AddBone(each, manner);
    });
    return root.Add<YureManager>([&](YureManager& manager) {
        manager.isRendered = root.GetBelow<SkinnedMeshRenderer>(Among::All);
        manager.Range = manner.range;
        manager.Windage = manner.windage;
        manager.isPlayer = manner.isWorn;
        manager.isKite = fabric == Fabric::Kite;
    });
}

static void LetHairSway(Object& figure) {
    // Without sway bones the figure gets no balls either, and its animator is not asked for.
    if (!figure.Below(art::kSwayBone)) return;
    const Animator& body = *figure.Get<Animator>();
    for (const Ball& ball : kBody) {
        // Offsets and radii both scale with the body: at a BodySize of 0.5 the head's ball of 0.13
        // shrinks to 0.065.
        const Vec3 at = ball.at * body.BodySize;
        AddBall(*body.Bone(ball.bone), at, ball.radius * body.BodySize);
        // An offset of exactly 0 marks a ball in the middle. It would otherwise be laid twice on
        // the same spot.
        if (at.x != 0)
            AddBall(*body.Bone(OnTheRight(ball.bone)), at * Vec3{-1, 1, 1},
                    ball.radius * body.BodySize);
    }
    LetSway(*figure.Child("root"), Fabric::Hair);
    // The tip decides, in the figure's own space, where z above 0 is the front: 0.004 becomes
    // 0.024 there. It works after the bones are made because each step reads the force afresh.
    for (YureBone* bone : figure.GetAllBelow<YureBone>(Among::All))
        if (figure.ToLocal(bone->child->Position()).z > 0) bone->stiffnessForce *= kInFront;
}

// All of it lies below the bones' root, and so goes with them to another body.
void LetFigureSway(Object& figure) {
    LetHairSway(figure);
    LetClothesSway(figure);
}
