#include "kit/characters/ik/CharacterIK.h"

#include "art/people/Somebody.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/figures/Face.h"
#include "kit/figures/Figures.h"

#include <gtest/gtest.h>

namespace {

Figures& TheFigures() { // reading the clips for every test would take most of its time
    static Figures figures;
    return figures;
}

class IKTest : public testing::Test {
protected:
    IKTest() : girl(AddGirl()), animator(*girl.Get<Animator>()) {
        game.world.Add("Camera", {0, 1, -4}).Add<Camera>();
    }
    Object& AddGirl() {
        Figures& figures = TheFigures();
        figures.Register(game.resources, "girl",
                         art::Somebody(figures.wardrobe, 7, true, 16, "blazer girl"));
        return game.world.Copy(*game.resources.Find("girl"));
    }
    void AddGround(Vec3 center, Vec3 size, Vec3 angles = {}) {
        game.world.Add("Ground", center, angles).Add<BoxCollider>().Size = size;
    }
    void Live(float seconds) {
        for (float t = 0; t < seconds - 1e-4f; t += 0.02f) game.Advance(0.02f);
    }
    Vec3 At(HumanBone bone) const { return animator.Bone(bone)->Position(); }
    // From the ankle down to the sole, and from the wrist on to the palm.
    Vec3 Tip(HumanBone bone, Vec3 grip) const {
        return At(bone) + animator.Bone(bone)->Rotation() * grip * animator.BodySize;
    }
    Vec3 Sole(HumanBone foot) const { return Tip(foot, {0, -0.08f, 0}); }
    Vec3 Palm() const { return Tip(HumanBone::RightHand, {0.07f, 0, 0}); }

    Game game;
    Object& girl;
    Animator& animator;
};

TEST_F(IKTest, FeetStandOnASlopeAndOnAStep) {
    AddGround({0, -0.5f, 0}, {9, 1, 9});
    AddGround({0.55f, 0, 0}, {1, 0.34f, 1}); // under her right foot
    girl.Add<CharacterIK>();
    Live(1);
    EXPECT_NEAR(Sole(HumanBone::LeftFoot).y, 0, 0.012f);
    EXPECT_NEAR(Sole(HumanBone::RightFoot).y, 0.17f, 0.012f);
}

TEST_F(IKTest, HandGetsToWhatItCanReachAndPointsAtTheRest) {
    CharacterIK& ik = girl.Add<CharacterIK>();
    const Vec3 shoulder = At(HumanBone::RightUpperArm);
    Object& thing = game.world.Add("Thing", shoulder + Vec3{0.1f, 0.1f, 0.35f});
    ik.Reach(Limb::RightHand, {.Target = thing});
    Live(0.5f);
    EXPECT_LT(Distance(Palm(), thing.Position()), 0.01f);

    thing.SetPosition(shoulder + Vec3{0.5f, 0, 2});
    Live(0.1f);
    const Vec3 way = Normalize(thing.Position() - At(HumanBone::RightUpperArm));
    const Vec3 elbow = Normalize(At(HumanBone::RightLowerArm) - At(HumanBone::RightUpperArm));
    const Vec3 hand = Normalize(Palm() - At(HumanBone::RightLowerArm));
    EXPECT_GT(Dot(way, elbow), 0.999f);
    EXPECT_GT(Dot(way, hand), 0.999f);

    ik.Release(Limb::RightHand);
    Live(0.5f);
    EXPECT_EQ(ik.WeightOf(Limb::RightHand), 0);
}

} // namespace
