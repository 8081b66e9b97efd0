/*
 * Moves figures and a hanging string through time and checks how far their chains swing. The wind
 * is off at first, so that only movement counts, and tests that need it turn it on. Move takes a
 * figure along in steps of one frame, and Swing then gives the strongest swing among its chains.
 */
#include "Girl.h"
#include "art/shapes/Strand.h"
#include "core/light/Lighting.h"
#include "engine/physics/Collider.h"
#include "game/Centre.h"
#include "motion/chains/ChainManager.h"
#include "motion/chains/Rigging.h"
#include "motion/chains/Stringing.h"
#include "motion/sway/Swaying.h"
#include "persistence/settings/SettingManager.h"

namespace {

class ChainTest : public CentreTest {
protected:
    ChainTest() { SettingManager::Instance()->windPower = 0; }

    Object& AddGirl(const char* outfit = "summer dress") {
        Object& girl = game.world.Copy(Girl(outfit, 16));
        LetFigureSway(girl);
        girl.GetBelow<ChainManager>()->isRendered = {};
        return girl;
    }
    void Move(Object& who, float pace, float turn, float seconds, float frame = 1 / 60.f) {
        // Starting half a frame in keeps rounding from adding or losing a step: one second at 1/60
        // gives 60.
        for (float t = frame / 2; t < seconds; t += frame) {
            who.SetPose(who.Position() + Vec3{0, 0, pace * frame},
                        who.Rotation() * Turned({0, turn * frame, 0}));
            game.Advance(frame);
        }
    }
    static float Swing(const Object& who) { // of the chain that swings most
        float most = 0;
        for (const SmoothJoint* chain : who.GetAllBelow<SmoothJoint>(Among::All))
            most = std::max(most, chain->Swing());
        return most;
    }
};

TEST_F(ChainTest, HemTrailsBehindWhoeverRunsAndComesToRest) {
    Object& girl = AddGirl();
    Move(girl, 0, 0, 1);
    EXPECT_LT(Swing(girl), 0.5f);
    Move(girl, 3.5f, 0, 1);
    const SmoothJoint* back = nullptr;
    // She runs towards greater z, so the chain whose first joint has the smallest z hangs at her
    // back.
    for (const SmoothJoint* chain : girl.GetAllBelow<SmoothJoint>())
        if (!back || chain->JointObj[0]->Position().z < back->JointObj[0]->Position().z)
            back = chain;
    EXPECT_GT(back->Swing(), 5);
    // Measured in her own space, so that the way she has run does not count; at rest the hem has
    // to come forward again.
    const float before = girl.ToLocal(back->JointObj.back()->Position()).z;
    Move(girl, 0, 0, 3);
    EXPECT_GT(girl.ToLocal(back->JointObj.back()->Position()).z, before + 0.02f);
    EXPECT_LT(Swing(girl), 0.5f);
    Move(girl, 0, 135, 1);
    Move(girl, 0, 0, 6);
    EXPECT_LT(Swing(girl), 0.5f) << "the panels are where she has turned them";
}

TEST_F(ChainTest, SwingsAlikeAtEveryFrameRate) {
    std::vector<float> swings;
    // The first rate, 60, is the measure for the others, and each rate gets a fresh figure.
    for (const float rate : {60.f, 30.f, 20.f, 144.f}) {
        Object& girl = AddGirl();
        Move(girl, 0, 0, 0.3f, 1 / rate);
        Move(girl, 1.2f, 0, 0.5f, 1 / rate);
        swings.push_back(Swing(girl));
        EXPECT_NEAR(swings.back(), swings[0], 2) << rate;
    }
    EXPECT_GT(swings[0], 2);
}

TEST_F(ChainTest, LeapToAnotherPlaceIsHardlyFelt) {
    Object& girl = AddGirl();
    Move(girl, 0, 0, 0.3f);
    // The whole leap and a turn of 170 degrees happen within one step, which must not be taken for
    // speed.
    girl.SetPose({900, 40, -300}, Turned({0, 170, 0}));
    for (int i = 0; i < 30; ++i) {
        game.Advance(1 / 60.f);
        EXPECT_LT(Swing(girl), 6);
    }
}

TEST_F(ChainTest, WindMovesCapesButNotInARoom) {
    Object& girl = AddGirl("witch");
    // A hundred looks, 0.1 seconds apart, because a gust may be missed by a single one.
    const auto mostInTenSeconds = [&] {
        float most = 0;
        for (int i = 0; i < 100; ++i) {
            Move(girl, 0, 0, 0.1f);
            most = std::max(most, Swing(girl));
        }
        return most;
    };
    EXPECT_LT(mostInTenSeconds(), 0.5f);
    SettingManager::Instance()->windPower = 2;
    EXPECT_GT(mostInTenSeconds(), 3);
    system.lighting->Rooms = {{Vec3{-5}, Vec3{5}}};
    // Lets the swing from the wind die down before the calm is measured.
    Move(girl, 0, 0, 2);
    EXPECT_LT(mostInTenSeconds(), 0.5f);
}

TEST_F(ChainTest, StringAcrossTheStreetSwingsBetweenItsEnds) {
    Object& prop = game.world.Add("bunting");
    Object* joint = &prop;
    std::vector<Object*> joints;
    // Each joint hangs on the one before. The steps in height are -0.25, -0.15, -0.05, 0.05, 0.15
    // and 0.25, so both ends are level and joint 3 begins 0.45 below them.
    for (int i = 0; i <= 6; ++i)
        joints.push_back(joint =
                             &joint->AddChild(i < 6 ? art::kSwayBone : art::kSwayEnd,
                                              {0, i ? 0.1f * float(i - 3.5f) : 0, i ? 1.f : 0}));
    const Vec3 hook = joints.back()->Position();
    LetStringSwing(prop);
    SettingManager::Instance()->windPower = 2;
    float least = 0, most = 0;
    for (int i = 0; i < 60 * 20; ++i) {
        game.Advance(1 / 60.f);
        // The far end is only the last link of the chain, so it has to be held near its hook in
        // each frame of the 20 seconds.
        ASSERT_LT(Distance(joints.back()->Position(), hook), 0.08f) << i;
        least = std::min(least, joints[3]->Position().x);
        most = std::max(most, joints[3]->Position().x);
    }
    EXPECT_LT(least, -0.05f);
    EXPECT_GT(most, 0.05f);
    EXPECT_LT(joints[3]->Position().y, -0.3f) << "it hangs through";
}

TEST_F(ChainTest, OptionStillsHems) {
    Object& girl = AddGirl();
    Move(girl, 3, 0, 0.5f);
    // Switched off in the middle of a run: the hem has to come to rest although she keeps moving.
    SettingManager::Instance()->HairPhysics = false;
    Move(girl, 3, 0, 0.5f);
    EXPECT_LT(Swing(girl), 0.1f);
}

} // namespace
