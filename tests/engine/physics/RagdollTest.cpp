// A figure of eleven limbs that falls, as those do who have lost their footing.
#include "engine/physics/Joint.h"

#include "Yard.h"

namespace {

class RagdollTest : public Yard {};

struct Limb {
    // Index into this same table, and into bones as well, since one bone is made for each entry in
    // this order. It has to name an earlier entry, because the constructor looks the parent up
    // while bones is still being filled; the hips, which come first, name themselves.
    size_t above;    // the limb that it hangs on
    Vec3 joint, end; // of a figure that stands with its arms out
    // A swing of 0 means that no joint is made, which is so for the hips alone.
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
            // The hips are the figure itself and each other bone is a child of the one it hangs
            // on, so moving, copying or destroying the figure takes them all along.
            Object& bone = bones.empty() ? figure : bones[limb.above]->object->AddChild("bone");
            bone.SetPosition(middle);
            bone.SetLayer(9);
            bone.Add<CapsuleCollider>([&](CapsuleCollider& capsule) {
                // Arms run along x and all else along y; a limb at a slant would get a capsule
                // that does not fit it.
                capsule.Axis = way.x ? 0 : 1;
                capsule.Height = Length(way);
                capsule.Radius = limb.radius;
            });
            bones.push_back(
                &bone.Add<RigidBody>([&](RigidBody& body) { body.SetMass(limb.mass); }));
            if (!limb.swing) continue;
            bone.Add<ConeTwistJoint>([&](ConeTwistJoint& joint) {
                joint.ConnectedTo = bones[limb.above];
                // The anchor counts from the body's middle: for the chest, 1.1 - 1.26 = -0.16 in
                // height.
                joint.Anchor = limb.joint - middle;
                joint.Axis = way;
                joint.Swing1 = joint.Swing2 = limb.swing;
            });
        }
        figure.SetPose(at, Turned(angles));
    }
    // Takes the joint of limb i from the table, as seen from the middle of each of the two bones,
    // and carries it along with each bone's present pose. While the joint holds, both places
    // agree; for the hips both are the same bone, which gives 0.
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
TEST_F(RagdollTest, FallsAndComesToRest) {
    // Neighbours overlap at their joints, as hips and chest do at 1.1, and would push each other
    // apart.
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
        // The loop gives up at 500 steps, so a figure that never sleeps fails here instead of
        // running on.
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

TEST_F(RagdollTest, CopyHangsTogetherByItself) {
    const Ragdoll body(game.world, {0, 1.1f, 0}, {10, 0, 0});
    Steps(5);
    Object& original = *body.bones[0]->object;
    Object& copy = game.world.Copy(original, {.position = Vec3{5, 1.1f, 0}});
    original.DestroyNow();
    Steps(150);
    const std::vector<Joint*> joints = copy.GetAllBelow<Joint>();
    EXPECT_EQ(joints.size(), std::size(kLimbs) - 1);
    for (const Joint* joint : joints) {
        const Object& other = *joint->ConnectedTo->object;
        // The chest hangs on the copy's root, so IsBelow has to hold for the root itself too.
        EXPECT_TRUE(other.IsBelow(copy));
        EXPECT_LT(Distance(joint->object->Position(), other.Position()), 0.5f);
    }
    EXPECT_LT(copy.Position().y, 0.4f);
}

} // namespace
