/*
 * Watches the bones of a scripted figure while it walks, sits and stands. The figure stands in
 * view of a camera, because its pose changes only there, and bone positions are compared after the
 * game has advanced.
 */
#include "motion/script/BoneScriptAnimation.h"

#include "GameTest.h"
#include "Girl.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"

namespace {

using enum BoneScriptAnimation::AnimeID;

class BoneScriptTest : public GameTest {
protected:
    Vec3 At(const char* bone) { return figure.Below(bone)->Position(); }

    Object& eye = *game.world.Add("eye", {0, 1, -5}).Add<Camera>().object;
    Object& figure = game.world.Copy(Girl("suit", 30));
    BoneScriptAnimation& script = figure.Add<BoneScriptAnimation>();
};

TEST_F(BoneScriptTest, WalksWithArmsAgainstLegsAndAFootOnTheGround) {
    const float standing = At("ankle_L").y;
    float stride = 0;
    int turns = 0;
    for (int i = 0; i < 600; ++i) {
        const float way = script.vl;
        game.Advance(1 / 60.f);
        turns += script.vl != way;
        const float legs = At("ankle_L").z - At("ankle_R").z;
        stride = std::max(stride, legs);
        // Legs and arms must be apart in opposite directions, which makes the product negative.
        // While the ankles are within 0.3 of each other, the arms are not looked at.
        EXPECT_TRUE(std::abs(legs) < 0.3f || legs * (At("wrist_L").z - At("wrist_R").z) < 0);
        EXPECT_NEAR(std::min(At("ankle_L").y, At("ankle_R").y), standing, 0.05f);
    }
    // 600 frames of 1/60 make 10 seconds. A widest step of 0.5 with 20 turns would give a pace of
    // 1.
    EXPECT_NEAR(stride * float(turns) / 10, script.Pace(), 0.1f) << "feet do not slide";
}

TEST_F(BoneScriptTest, ChangesItsPoseOnlyInView) {
    // Turns the camera's back on the figure, so the new pose has to wait.
    eye.SetAngles({0, 180, 0});
    Live(0.1f);
    script.animeID = Sit1;
    const Vec3 standing = At("groove");
    Live(0.5f);
    EXPECT_EQ(At("groove"), standing);
    eye.SetAngles({});
    Live(0.1f);
    EXPECT_NEAR(At("knee_L").y, At("leg_L").y, 0.05f);
    EXPECT_NEAR(At("ankle_L").y, 0.1f, 0.05f);
    script.animeID = Idle1;
    Live(0.1f);
    EXPECT_EQ(At("groove"), standing);
    EXPECT_LT(At("wrist_R").y, standing.y);
}

} // namespace
