/*
 * Stands a copy of the test figure on boxes, lets the game run and measures where soles, palms and
 * gaze end up once CharacterIK or LookAtIK has bent the bones over the clip. The IKTest fixture
 * supplies figure, ground and camera and reckons the points of contact from the bones. LookTest
 * builds on it with a stopped clip, so that only the gaze moves the head. Bones change while
 * frames run, so a test sets its scene first, then lets time pass, then measures.
 */
#include "kit/characters/ik/CharacterIK.h"

#include "GameTest.h"
#include "Girl.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/figures/Face.h"

namespace {

class IKTest : public GameTest {
protected:
    IKTest() : girl(game.world.Copy(Girl())), animator(*girl.Get<Animator>()) {
        game.world.Add("Camera", {0, 1, -4}).Add<Camera>();
    }
    // The center is the middle of the box, not its top: at y -0.5 with a height of 1, the surface
    // to stand on is at 0.
    Object& AddGround(Vec3 center, Vec3 size, Vec3 angles = {}) {
        Object& ground = game.world.Add("Ground", center, angles);
        ground.Add<BoxCollider>().Size = size;
        return ground;
    }
    Vec3 At(HumanBone bone) const { return animator.Bone(bone)->Position(); }
    // From the ankle down to the sole, and from the wrist on to the palm.
    Vec3 Tip(HumanBone bone, Vec3 grip) const {
        // The grip is given in the bone's own axes and for a BodySize of 1, so it is turned with
        // the bone and scaled before it is added.
        return At(bone) + animator.Bone(bone)->Rotation() * grip * animator.BodySize;
    }
    Vec3 Sole(HumanBone foot) const { return Tip(foot, {0, -0.08f, 0}); }
    Vec3 Palm() const { return Tip(HumanBone::RightHand, {0.07f, 0, 0}); }

    // Must stay declared before animator: members are initialised in this order, and animator is
    // looked up on girl.
    Object& girl;
    Animator& animator;
};

TEST_F(IKTest, FeetStandOnAStep) {
    AddGround({0, -0.5f, 0}, {9, 1, 9});
    AddGround({0.55f, 0, 0}, {1, 0.34f, 1}); // under her right foot
    CharacterIK& ik = girl.Add<CharacterIK>();
    Live(1);
    EXPECT_NEAR(Sole(HumanBone::LeftFoot).y, 0, 0.005f);
    // Half of the step's height of 0.34 lies above 0, so its top is at 0.17. It begins at x 0.05,
    // which leaves the left foot on the ground.
    EXPECT_NEAR(Sole(HumanBone::RightFoot).y, 0.17f, 0.005f);

    ik.FootIKON = false;
    Live(1);
    EXPECT_NEAR(Sole(HumanBone::RightFoot).y, 0, 0.005f) << "where the clip has it";
}

// Bodies go up the slope beneath.
TEST_F(IKTest, StairsCarryFeetAndWhoeverKeepsAPose) {
    AddGround({0, -0.5f, 0}, {9, 1, 9});
    // Its top is at 0.1, and it reaches 0.3 to the front and back of her, enough for both feet.
    AddGround({0, 0, 0}, {9, 0.2f, 0.6f}).SetLayer(Layer::Steps);
    CharacterIK& ik = girl.Add<CharacterIK>();
    for (const bool keepsPose : {false, true}) {
        ik.KeepsPose = keepsPose;
        Live(1);
        for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
            EXPECT_NEAR(Sole(foot).y, 0.1f, 0.005f) << keepsPose;
    }
}

TEST_F(IKTest, NobodySitsWithTheirFeetOnTheTable) {
    AddGround({0, -0.5f, 0}, {9, 1, 9});
    AddGround({0, 0.17f, 0.6f}, {1, 0.34f, 0.6f}); // a low one, in front
    HeldBody::Take(girl, girl.Add<CharacterIK>(), {.off = Hold::Weight});
    animator.Play("Sit.Movement");
    Live(1);
    // The table's top is at 0.34 and begins 0.3 in front of her. The feet belong on the floor at
    // 0, not up there.
    for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
        EXPECT_NEAR(Sole(foot).y, 0, 0.01f);
}

TEST_F(IKTest, FeetTurnToTheSlope) {
    constexpr float kSlope = 20;
    const Vec3 normal = Turned({-kSlope, 0, 0}) * Vec3{0, 1, 0};
    // The middle lies half the thickness below the origin along the normal, so the sloping surface
    // passes through the origin. A sole on it therefore has a dot product of 0 with the normal.
    AddGround(-normal / 2, {9, 1, 9}, {-kSlope, 0, 0});
    girl.Add<CharacterIK>();
    Live(1);
    for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot}) {
        EXPECT_NEAR(Dot(Sole(foot), normal), 0, 0.01f);
        EXPECT_GT(Dot(animator.Bone(foot)->Up(), normal), 0.999f);
    }
}

TEST_F(IKTest, FeetStandRightFromTheFirstPictureOn) {
    AddGround({0, -0.6f, 0}, {9, 1, 9}); // a little too low
    girl.Add<CharacterIK>();
    Object& camera = *game.world.Find("Camera");
    // Turned round, the camera at z -4 looks away from her while she settles and begins to walk.
    camera.SetAngles({0, 180, 0});
    Live(0.1f);
    animator.Play("walk", 0.25f);
    Live(1);
    camera.SetAngles({});
    // A single frame in view has to be enough: a body that sank to the ground at -0.1 gradually
    // would still be too high here.
    game.Advance(0.02f);
    // One foot may be in the air while she walks, so only the lower one tells where the ground is.
    const float lower = std::min(Sole(HumanBone::LeftFoot).y, Sole(HumanBone::RightFoot).y);
    EXPECT_NEAR(lower, -0.1f, 0.02f);
}

// Nobody writes the bones anew, so bending them twice would show.
TEST_F(IKTest, BonesStayBentWhileTheAnimatorIsOff) {
    AddGround({0, -0.6f, 0}, {9, 1, 9}); // a little too low
    // Half a weight makes a repeated bend visible: a hand brought halfway from where it already is
    // would cover a half, then three quarters, and creep on to the place.
    girl.Add<CharacterIK>().Reach(Limb::RightHand, {.Place = {0.2f, 1.2f, 0.3f}, .Weight = 0.5f});
    Live(1);
    animator.SetEnabled(false);
    const Vec3 hips = At(HumanBone::Hips), palm = Palm();
    Live(1);
    EXPECT_LT(Distance(At(HumanBone::Hips), hips), 1e-4f);
    EXPECT_LT(Distance(Palm(), palm), 1e-4f);
}

TEST_F(IKTest, HandGetsToWhatItCanReachAndPointsAtTheRest) {
    CharacterIK& ik = girl.Add<CharacterIK>();
    const Vec3 shoulder = At(HumanBone::RightUpperArm);
    Object& thing = game.world.Add("Thing", shoulder + Vec3{0.1f, 0.1f, 0.35f});
    ik.Reach(Limb::RightHand, {.Target = thing});
    Live(0.5f);
    EXPECT_LT(Distance(Palm(), thing.Position()), 0.01f);

    // About 2.06 from the shoulder, beyond the arm, whereas the first place was only 0.38 away.
    thing.SetPosition(shoulder + Vec3{0.5f, 0, 2});
    Live(0.1f);
    const Vec3 way = Normalize(thing.Position() - At(HumanBone::RightUpperArm));
    const Vec3 elbow = Normalize(At(HumanBone::RightLowerArm) - At(HumanBone::RightUpperArm));
    const Vec3 hand = Normalize(Palm() - At(HumanBone::RightLowerArm));
    // Upper arm and forearm both point along the way to the thing, which means that the arm is
    // stretched straight.
    EXPECT_GT(Dot(way, elbow), 0.999f);
    EXPECT_GT(Dot(way, hand), 0.999f);

    ik.UsesUpperBody = false;
    Live(0.5f);
    EXPECT_LT(Palm().y, At(HumanBone::Hips).y + 0.05f) << "it hangs, as the clip has it";
}

TEST_F(IKTest, HandTurnsWithItsTarget) {
    Object& wheel = game.world.Add("Wheel", {0.15f, 1.1f, 0.35f}, {20, -90, 0});
    // The turn is relative to the target, so an identity asks for the wheel's own rotation.
    girl.Add<CharacterIK>().Reach(Limb::RightHand, {.Target = wheel, .Turn = Quat{}});
    Live(0.5f);
    EXPECT_LT(Distance(Palm(), wheel.Position()), 0.01f);
    EXPECT_LT(AngleBetween(animator.Bone(HumanBone::RightHand)->Rotation(), wheel.Rotation()), 1);
}

TEST_F(IKTest, BothHandsHoldWhatOneOfThemLeads) {
    CharacterIK& ik = girl.Add<CharacterIK>();
    Object& grip = animator.Bone(HumanBone::RightHand)->AddChild("Grip", {0.25f, 0, 0});
    // The grip hangs on the right hand, so the left can be placed only after the right has been
    // bent. Asking for the left first shows that the order of the calls does not matter.
    ik.Reach(Limb::LeftHand, {.Target = grip});
    for (const float height : {1.f, 1.1f}) { // she lifts it from one frame to the next
        ik.Reach(Limb::RightHand, {.Place = {0.1f, height, 0.25f}, .Turn = Turned({0, 180, 0})});
        // Only the first height gets time to settle. After the lift to 1.1 one frame must do, or
        // the left hand would trail behind the grip.
        if (height == 1) Live(0.5f);
        game.Advance(0.02f);
        EXPECT_LT(Distance(Tip(HumanBone::LeftHand, {-0.07f, 0, 0}), grip.Position()), 0.01f);
    }
}

class LookTest : public IKTest {
protected:
    LookTest() : look(girl.Add<LookAtIK>()) {
        look.Chain = LookChain::Of(girl);
        animator.Speed = 0; // or the clip, too, would turn her head
        Live(0.1f);
    }
    // Degrees to her right.
    float Head() const {
        const Vec3 way = animator.Bone(HumanBone::Head)->Forward();
        // Zero is straight along z, and a forward of (1, 0, 1) gives 45.
        return std::atan2(way.x, way.z) * 180 / kPi;
    }
    float Eyes() const { return girl.Get<Face>()->Pupils->Shape("gaze right"); }
    LookAtIK& look;
};

TEST_F(LookTest, EyesGoFirstThenTheHeadFollowsAndBothFindBack) {
    const float rest = Head();
    look.Point = Vec3{2, 1.4f, 2};
    Live(0.1f);
    EXPECT_GT(Eyes(), 60);
    EXPECT_LT(Head(), rest + 15);
    Live(1);
    // The point at x 2 and z 2 lies 45 degrees to her right, of which the head takes the share
    // HeadWeight and leaves the rest to the eyes.
    EXPECT_NEAR(Head(), 45 * look.HeadWeight, 8);
    const float turned = Head();
    look.SetEnabled(false);
    game.Advance(0.02f);
    // Switching the component off must not drop the bend at once; the head is led back over the
    // following frames.
    EXPECT_NEAR(Head(), turned, 5) << "no jerk";
    Live(2);
    EXPECT_NEAR(Head(), rest, 2);
    EXPECT_EQ(Eyes(), 0);
}

TEST_F(LookTest, WhatIsBehindIsIgnored) {
    const float rest = Head();
    Object& friendly = game.world.Add("Friend", {0.3f, 1.4f, -2});
    look.Target = friendly;
    look.HeadWeight = 1;
    Live(1);
    EXPECT_NEAR(Head(), rest, 2);
    // In 72 steps the friend goes from behind her through the front to behind again, so the gaze
    // has to be taken up and given up on either side without twisting the neck.
    for (float angle = 180; angle > -180; angle -= 5) { // once around her
        friendly.SetPosition(Turned({0, angle, 0}) * Vec3{0, 0, 2} + Vec3{0, 1.4f, 0});
        Live(0.06f);
        EXPECT_LT(std::abs(Head()), 80) << angle;
    }
}

} // namespace
