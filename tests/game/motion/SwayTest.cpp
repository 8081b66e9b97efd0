/*
 * Exercises bones that swing below a manager, first on a bare pendulum and then in the hair of
 * whole figures. The pendulum tests move a holder with Drag, which also advances the game, and
 * read how far its bone has turned from the way it was built. The hair tests dress a woman in a
 * given style, fix the camera to her and measure how near the tips come to head, trunk and limbs.
 * Both rest on the same order: bones first, then their manager, then time.
 */
#include "Girl.h"
#include "art/motion/States.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "kit/characters/CharacterController.h"
#include "kit/figures/Gait.h"
#include "motion/sway/Swaying.h"
#include "motion/sway/YureManager.h"
#include "persistence/settings/SettingManager.h"

namespace {

class SwayTest : public CentreTest {
protected:
    // A bone that hangs down from the holder.
    static Object& AddBone(Object& holder, Vec3 tip = {0, -0.3f, 0}) {
        Object& bone = holder.AddChild("bone");
        bone.Add<YureBone>([&](YureBone& made) { made.child = bone.AddChild("tip", tip); });
        return bone;
    }
    // The manager is added last, when bone and tip are already below the holder. A test that takes
    // bones away later calls RefreshAll as well.
    Object& AddPendulum(Vec3 tip = {0, -0.3f, 0}) {
        Object& holder = game.world.Add("holder");
        AddBone(holder, tip);
        holder.Add<YureManager>();
        return holder;
    }
    // The bone is added without a rotation of its own, so its angle to the identity is its swing,
    // and 0 means that it hangs as built.
    static float Swing(Object& holder) {
        return AngleBetween(holder.Below("bone")->LocalRotation(), {});
    }
    void Drag(Object& holder, float speed, float seconds, float frame = 1 / 60.f) {
        // Starting half a frame in keeps rounding from adding or dropping a step: 0.5 s at 1/60
        // gives 30 steps, the last at t = 0.4917, the next would be 0.5083.
        for (float t = frame / 2; t < seconds; t += frame) {
            holder.SetPosition(holder.Position() + Vec3{0, 0, speed * frame});
            game.Advance(frame);
        }
    }
};

TEST_F(SwayTest, SwingsAlikeAtEveryFrameRateAndComesToRest) {
    std::vector<float> swings;
    for (const float rate : {60.f, 20.f, 30.f, 120.f, 144.f}) {
        Object& holder = AddPendulum();
        Drag(holder, 0, 0.5f, 1 / rate);
        Drag(holder, 1, 0.5f, 1 / rate);
        // The tip is 0.3 from the bone, so trailing by 0.1 means a swing of at least 19 degrees.
        // Otherwise bones that stay still would agree at all rates too.
        EXPECT_LT(holder.Below("tip")->Position().z, holder.Position().z - 0.1f);
        swings.push_back(Swing(holder));
        // The first rate, 60, sets the measure; the others may differ from it by one degree.
        EXPECT_NEAR(swings.back(), swings[0], 1) << rate;
        Drag(holder, 0, 2, 1 / rate);
        EXPECT_LT(Swing(holder), 0.5f);
    }
}

TEST_F(SwayTest, LeapToAnotherPlaceIsHardlyFelt) {
    Object& holder = AddPendulum();
    Frames(5);
    // Some 950 metres within one frame. Taken for a speed, that would fling the bone as far as it
    // goes.
    holder.SetPosition({900, 40, -300});
    for (int i = 0; i < 30; ++i) {
        game.Advance(1 / 60.f);
        EXPECT_LT(Swing(holder), 12);
    }
}

TEST_F(SwayTest, TipOnItsOriginAndMissingBonesDoNoHarm) {
    // A tip on its bone's origin leaves no direction to work out, and dividing by that length of 0
    // would give numbers that are not finite. Here it starts there; the next pendulum is pulled
    // there by its spring force.
    Object& flat = AddPendulum({});
    Object& pulled = AddPendulum({0, -0.25f, 0});
    auto& bone = *pulled.GetBelow<YureBone>();
    bone.stiffnessForce = 0;
    bone.springForce = {0, 0.25f, 0}; // right onto the origin
    Object& broken = AddPendulum();
    // The manager still runs for three frames after its bone is gone, and then has to gather its
    // bones anew. For this holder the test is that nothing crashes.
    broken.Child("bone")->DestroyNow();
    Frames(3);
    broken.Get<YureManager>()->RefreshAll();
    Frames(3);
    for (Object* each : {&flat, &pulled})
        EXPECT_TRUE(std::isfinite(Length(each->Below("tip")->Position())));
}

TEST_F(SwayTest, BoneBelowTwoManagersObeysTheNearestAlone) {
    Object& outer = game.world.Add("outer");
    Object &nested = AddPendulum(), &alone = AddPendulum();
    nested.SetParent(&outer);
    alone.SetParent(&outer);
    outer.Add<YureManager>();
    // Both pendulums have a manager of their own below the outer one. With this one off, a swing
    // could only come from the outer manager, so the check is for exactly 0, while the other
    // pendulum shows that the drag was strong enough.
    nested.Get<YureManager>()->ON = false;
    Frames(1);
    Drag(outer, 2, 0.3f);
    EXPECT_EQ(Swing(nested), 0);
    EXPECT_GT(Swing(alone), 10);
}

TEST_F(SwayTest, CopyInFullSwingComesToTheSameRest) {
    Object& holder = AddPendulum();
    Drag(holder, 3, 0.5f);
    // The bone is copied while it is turned. Were that pose taken for its rest, the copy would
    // settle at an angle, and Swing, which measures from the built pose, would not fall below 0.5.
    Object& copy = game.world.Copy(holder);
    Frames(60);
    EXPECT_LT(Swing(copy), 0.5f);
}

TEST_F(SwayTest, OptionAndSwitchStillHairButNoFlag) {
    Object &hair = AddPendulum(), &flag = AddPendulum();
    flag.Get<YureManager>()->isPlayer = false;
    flag.Get<YureManager>()->Windage = 0.003f;
    AddPendulum().DestroyNow(); // no switch trips over those that are gone
    // Each call drags the hair anew, so stillness is tested under movement. Still means exactly 0:
    // the bone must return to its built pose, not freeze in the swing left by the call before.
    const auto sways = [&] { return Drag(hair, 2, 0.3f), Swing(hair) > 0; };
    EXPECT_TRUE(sways());
    SettingManager::Instance()->HairPhysics = false;
    // The setting and the switch must both be on: switching on does not overrule the setting, nor
    // the setting the switch further down.
    HairPhysicsONOFF(true);
    EXPECT_FALSE(sways());
    SettingManager::Instance()->HairPhysics = true;
    EXPECT_TRUE(sways());
    HairPhysicsONOFF(false);
    EXPECT_FALSE(sways());
    // The flag's holder is not dragged, so this swing is not owed to movement.
    EXPECT_GT(Swing(flag), 3);
    HairPhysicsONOFF(true);
    EXPECT_TRUE(sways());
}

TEST_F(SwayTest, KiteKeepsAboveItsCarriersGroundAndShunsThePlayer) {
    Object& carrier = game.world.Add("carrier", {2, 0, 0});
    auto& controller = carrier.Add<CharacterController>([](auto& made) { made.SetEnabled(false); });
    // Set by hand, as the controller is disabled. The carrier stands at y = 0, the kite 0.2 above
    // and its tip 0.3 below that, which is where the -0.1 comes from.
    controller.m_Grounded = true;
    carrier.Get<RigidBody>()->SetKinematic(true);
    Object& kite = carrier.AddChild("kite", {0, 0.2f, 0});
    auto& bone = *AddBone(kite, {0, -0.3f, 0.1f}).Get<YureBone>();
    kite.Add<YureManager>().isKite = true;
    Frames(30);
    EXPECT_GT(bone.Tip().y, -0.04f) << "it would hang at -0.1";
    EXPECT_NEAR(bone.Tip().x, 2, 0.01f);
    bone.TouchPlayer = true;
    Frames(30);
    EXPECT_GT(bone.Tip().x, 2.1f);
}

class HairTest : public SwayTest {
protected:
    // The looks are drawn with the same arguments each time, so that the hair makes the
    // difference. The one camera moves to the latest woman and keeps its local place, 4 m behind
    // her; whoever adds a second woman has to bring it back for the first.
    Object& AddWoman(const std::string& style) {
        art::Person looks = art::Somebody(TheFigures().wardrobe, 7, true, 25, "tracksuit");
        looks.hair = style;
        Object& woman = game.world.Copy(FigureOf(looks, style));
        LetFigureSway(woman);
        woman.Add<Gait>();
        eye.SetParent(&woman, Keep::Local);
        return woman;
    }
    // In the space of the chest.
    static std::vector<Vec3> Tips(Object& woman) {
        std::vector<Vec3> tips;
        for (const YureBone* bone : woman.GetAllBelow<YureBone>())
            tips.push_back(woman.Below("upper body2")->ToLocal(bone->child->Position()));
        return tips;
    }

    Object& eye = *game.world.Add("eye", {0, 1.3f, -4}).Add<Camera>().object;
};

TEST_F(HairTest, NoStyleCutsThroughHeadOrTrunkInARunAndASuddenStop) {
    int swaying = 0;
    for (const std::string& style : TheFigures().wardrobe.hairs.Keys()) {
        Object& woman = AddWoman(style);
        swaying += bool(woman.GetBelow<YureManager>());
        for (int frame = 0; frame < 150 && woman.GetBelow<YureManager>(); ++frame) {
            // A time of one frame makes Drag take a single step. She stands up to frame 20 while
            // the hair settles unchecked, runs at 7 m/s up to frame 89 and then stops dead.
            Drag(woman, frame > 20 && frame < 90 ? 7 : 0, 1 / 60.f);
            const Vec3 skull =
                woman.Below("upper body2")->ToLocal(woman.Below("head")->ToWorld({0, 0.1f, 0}));
            for (const Vec3 tip : frame > 20 ? Tips(woman) : std::vector<Vec3>{}) {
                ASSERT_GT(Distance(tip, skull), 0.15f) << style;
                // An ellipse with half axes of 0.14 and 0.1, below the height of 0.17. A tip at x
                // = 0.07 and z = 0.05 gives 0.71 and is inside; one at x = 0.14 with the same z
                // gives 1.12 and is not.
                ASSERT_FALSE(tip.y < 0.17f && std::hypot(tip.x / 0.14f, tip.z / 0.1f) < 1) << style;
            }
        }
    }
    // Styles without a manager skip the loop above, so this makes sure that enough of them were
    // tested at all.
    EXPECT_GT(swaying, 15);
    EXPECT_FALSE(AddWoman("short").GetBelow<YureManager>());
}

// Metres in the head, the trunk, an upper arm or a thigh.
static float DepthIn(Object& woman, Vec3 point) {
    const float size = woman.Get<Animator>()->BodySize;
    const auto at = [&](const char* bone) { return woman.Below(bone)->Position(); };
    const Vec3 skull = woman.Below("head")->ToWorld(Vec3{0, 0.09f, 0} * size),
               inChest = woman.Below("upper body2")->ToLocal(point) / size;
    // The result is the greatest depth among all shapes: positive within one, negative when the
    // point is outside of them.
    float most = 0.13f * size - Distance(point, skull);
    if (inChest.y < 0.15f && inChest.y > -0.25f)
        most = std::max(most, 0.09f * (1 - std::hypot(inChest.x / 0.14f, inChest.z / 0.09f)));
    constexpr std::tuple<const char*, const char*, float> kLimbs[] = {{"arm_L", "elbow_L", 0.044f},
                                                                      {"arm_R", "elbow_R", 0.044f},
                                                                      {"leg_L", "knee_L", 0.067f},
                                                                      {"leg_R", "knee_R", 0.067f}};
    for (const auto& [top, end, thickness] : kLimbs) {
        const Vec3 way = at(end) - at(top), toPoint = point - at(top);
        // The clamp ends the limb at its joints; without it a point beyond the elbow would count
        // as lying on an endless arm. A point 0.1 down a thigh of 0.3 and 0.05 beside its line
        // gives 1/3, and a depth of 0.067 - 0.05 = 0.017 at size 1. The two joints must not
        // coincide, or this divides by 0.
        const float down = std::clamp(Dot(toPoint, way) / Dot(way, way), 0.f, 1.f);
        most = std::max(most, thickness * size - Length(toPoint - way * down));
    }
    return most;
}

TEST_F(HairTest, LiesOnTheBodyInAllStates) {
    for (const char* style : {"long", "ponytail", "twin tails", "braids", "wavy"}) {
        Object& woman = AddWoman(style);
        for (const art::State& state : art::ReadStates(DataPath("states.tsv"))) {
            if (state.layer != "whole body") continue;
            // The blend takes 0.2 s, six frames of 1/30. Up to frame 10 the limit of a whole metre
            // below lets everything pass, afterwards it is 2 cm.
            woman.Get<Animator>()->Play(state.name, 0.2f);
            for (int frame = 0; frame < 90; ++frame) {
                game.Advance(1 / 30.f);
                for (const YureBone* bone : woman.GetAllBelow<YureBone>())
                    ASSERT_LT(DepthIn(woman, bone->child->Position()), frame < 10 ? 1 : 0.02f)
                        << style << ": " << state.name << " in frame " << frame;
            }
        }
        // The camera is her child and would be destroyed with her, although the next round needs
        // it.
        eye.SetParent(nullptr);
        woman.DestroyNow();
    }
}

TEST_F(HairTest, TrailsBehindWhoRunsWithinSightOnlyAlsoInOtherClothes) {
    Object& woman = AddWoman("ponytail");
    Figures::ChangeBody(woman, AddWoman("long"));
    // Adding the second woman has taken the camera along to her.
    eye.SetParent(&woman, Keep::Local);
    Frames(30);
    Drag(woman, 5, 1);
    EXPECT_GT(AngleBetween(woman.Below("sway")->LocalRotation(), {}), 8);

    eye.SetLocalPosition({0, 1.3f, -40});
    // Taken right after the run, while the hair is still swung back. If it were moved on at 40 m,
    // it would sink during the second of standing, so the rotations must be equal, not just near.
    const Quat far = woman.Below("sway")->LocalRotation();
    Drag(woman, 0, 1);
    EXPECT_EQ(woman.Below("sway")->LocalRotation(), far);
}

} // namespace
