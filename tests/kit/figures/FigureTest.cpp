/*
 * Checks that people built from the art's data move, bend and show their faces as the art means
 * them to. Tests copy a girl into the world, play a state on her Animator, let some time pass and
 * then read bones, skin matrices or face shapes. Where the art can work out the same pose by
 * itself, its result is the measure; elsewhere the tests compare figures with each other or with
 * set limits. A camera stands in the world from the start, because figures out of its view are not
 * posed.
 */
#include "kit/figures/Figures.h"

#include "GameTest.h"
#include "Girl.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "kit/Slide.h"
#include "kit/figures/BodyRenderer.h"
#include "kit/figures/Face.h"
#include "kit/figures/Gait.h"

namespace {

class FigureTest : public GameTest {
protected:
    FigureTest() { game.world.Add("camera", {0, 1, -6}).Add<Camera>(); }
    Object& AddGirl(Vec3 at = {}) { return game.world.Copy(Girl(), {.position = at}); }
    // A parent that is inactive, so that a copy put under it does not wake either.
    Object& AsleepYard() {
        Object& yard = game.world.Add("yard");
        yard.SetActive(false);
        return yard;
    }
    Figures& figures = TheFigures();
};

TEST_F(FigureTest, EveryStateOfPeopleHasItsClip) {
    const auto states = figures.states.For(1);
    size_t people = 0;
    for (const art::State& row : art::ReadStates(DataPath("states.tsv"))) {
        const AnimationLayer* layer = FigureStates::LayerNamed(row.layer);
        // Only layers that people lack may be skipped, and these must be "animal" or "own". A
        // misspelt layer therefore fails here and does not slip by unnoticed.
        if (!layer) {
            EXPECT_TRUE(row.layer == "animal" || row.layer == "own") << row.name;
            continue;
        }
        ++people;
        const auto state = states->Find(row.name);
        ASSERT_TRUE(state) << row.name;
        EXPECT_EQ(state->layer, *layer) << row.name;
        EXPECT_NEAR(state->clip->seconds, std::stof(row.length), 0.01f) << row.name;
        EXPECT_TRUE(state->clip->stretched.none()) << "sizes of bones belong to the game";
    }
    // Guards against a table that is read as empty or nearly so, for which the loop would pass
    // without checking much.
    EXPECT_GT(people, 350u);
}

TEST_F(FigureTest, CopiesHaveBonesOfTheirOwnAndShareTheirMeshes) {
    Object &a = AddGirl(), &b = AddGirl({1, 0, 0});
    const auto* skinA = a.Child("Mesh")->Child("Body")->Get<BodyRenderer>();
    const auto* skinB = b.Child("Mesh")->Child("Body")->Get<BodyRenderer>();
    EXPECT_EQ(skinA->Mesh(), skinB->Mesh());
    // The path is walked from `b` downwards, so the head found is surely her own. Skin, Animator
    // and Face must all point into this copy and not into `a` or the template.
    Object* head = b.Child("root")->Child("center")->Child("groove")->Below("head");
    EXPECT_EQ(skinB->Bones[art::Head].Get(), head);
    EXPECT_EQ(b.Get<Animator>()->Bone("head"), head);
    EXPECT_EQ(b.Get<Face>()->Skin->object.Get(), head->Child("face"));
}

TEST_F(FigureTest, BonesAreFoundByTheirPartInTheBodyEvenAsleep) {
    Object& girl = game.world.Copy(Girl(), {.parent = &AsleepYard()});
    // Neither waking nor animating may be needed to find bones: the yard is inactive and the
    // Animator is switched off as well.
    girl.Get<Animator>()->SetEnabled(false);
    for (const auto& [bone, name] : {std::pair(HumanBone::Hips, "groove"),
                                     {HumanBone::Head, "head"},
                                     {HumanBone::LeftHand, "wrist_L"},
                                     {HumanBone::RightHand, "wrist_R"},
                                     {HumanBone::LeftFoot, "ankle_L"},
                                     {HumanBone::RightUpperLeg, "leg_R"},
                                     {HumanBone::RightEye, "eye_R_"}}) {
        ASSERT_TRUE(girl.Get<Animator>()->Bone(bone)) << name;
        EXPECT_EQ(girl.Get<Animator>()->Bone(bone), girl.Below(name));
    }
    // The skeleton has no such bone, and asking for it gives null, not a neighbour.
    EXPECT_EQ(girl.Get<Animator>()->Bone(HumanBone::UpperChest), nullptr);
}

// The art's own arithmetic and the tree of objects agree on where everything is.
TEST_F(FigureTest, SkinFollowsTheBones) {
    const art::Person child = art::Somebody(figures.wardrobe, 3, false, 7, "kimono");
    const art::Figure figure = art::BuildFigure(figures.wardrobe, child);
    figures.Register(game.resources, "child", child);
    Object& object = game.world.Copy(*game.resources.Find("child"), {.position = Vec3{1, 0, 0}});
    Animator& animator = *object.Get<Animator>();
    // With no speed the pose stays at share 0.3 while Live runs, which is the very share the art
    // is asked for below.
    animator.Speed = 0;
    const art::ClipBook clips = art::LoadClips(DataPath("clips"));
    for (const auto& [state, clip] : {std::pair("Sit.Movement", "sit"), {"Dancing", "dance"}}) {
        SCOPED_TRACE(state);
        animator.Play(state, 0.3f);
        Live(0.04f);
        const float head = figure.headScale / art::kBigHead / figure.scale;
        const auto bones =
            art::BonesOf(figure.skeleton, clips.Find(clip)->PoseAt(0.3f, head), figure.scale);
        const std::vector<Mat4> expected = art::SkinOf(figure, bones);
        const auto skin = object.Below("Body")->Get<BodyRenderer>()->Skinning();
        ASSERT_EQ(skin.size(), expected.size());
        // Two points are tried for each bone, since a wrong turn or size can leave a single point
        // where it belongs.
        for (size_t i = 0; i < skin.size(); ++i)
            for (const Vec4 corner : {Vec4{0, 1, 0, 1}, Vec4{1, 1, 1, 1}})
                EXPECT_LT(Distance((skin[i] * corner).Xyz(), (expected[i] * corner).Xyz()), 2e-3f)
                    << i;

        // The face is a mesh of its own below the head. One of its vertices is carried to the
        // world by the objects and back into the figure's space, which takes out the shift of {1,
        // 0, 0}; the art carries the same vertex with the head's skin matrix. Both must meet
        // within 0.002.
        const Object& face = *object.Below("face");
        const Vec3 eye = face.Get<MeshRenderer>()->Mesh()->vertices[40].pos;
        const Vec3 atRest = figure.face.vertices[40].pos;
        EXPECT_LT(Distance(object.ToLocal(face.ToWorld(eye)),
                           (expected[art::Head] * Vec4{atRest, 1}).Xyz()),
                  2e-3f);
    }
}

TEST_F(FigureTest, AnotherBodyGoesOnWithTheSameSteps) {
    Object& girl = AddGirl();
    girl.Get<Animator>()->Play("walk", 0.5f);
    Live(0.1f);
    const float time = girl.Get<Animator>()->NormalizedTime();
    Figures::ChangeBody(girl, Girl("princess", 9));
    // No time passes between the two readings, so they must be exactly equal.
    EXPECT_EQ(girl.Get<Animator>()->NormalizedTime(), time);
    // The old body must be gone and not stand beside the new one.
    EXPECT_EQ(girl.Children().size(), 2u);
    // Read from the new body's leg. That it turns further shows that the Animator drives the new
    // bones and not the ones it had before.
    const Quat thigh = girl.Below("leg_L")->LocalRotation();
    Live(0.1f);
    EXPECT_GT(AngleBetween(thigh, girl.Below("leg_L")->LocalRotation()), 1);
    EXPECT_EQ(girl.Get<Face>()->Skin->object.Get(), girl.Below("face"));
    EXPECT_TRUE(girl.Get<Animator>()->Body);
}

TEST_F(FigureTest, FeetOnTheGroundStayWhereTheyAre) {
    for (const auto& [speed, gait] :
         {std::pair(0.8f, "walk"), {1.5f, "walk"}, {2.8f, "jog"}, {4.f, "run"}, {5.6f, "sprint"}}) {
        SCOPED_TRACE(speed);
        Object& girl = AddGirl({0, 0, -speed});
        girl.Add<Gait>();
        // The slide allowed grows with the pace: 0.08 at a speed of 0.8, 0.56 at 5.6.
        EXPECT_NEAR(SlideOf("ankle_L", girl, speed), 0, 0.1f * speed);
        EXPECT_EQ(girl.Get<Animator>()->State(), gait);
        girl.DestroyNow();
    }
}

TEST_F(FigureTest, UnseenFiguresKeepTimeButNotTheirPose) {
    // All three do the same, but two stand at z = -50, behind the camera at -6. Of these only
    // `asked` wants its pose regardless, so its thighs follow the seen girl's while those of
    // `unseen` lag behind although her time runs on.
    Object &seen = AddGirl(), &unseen = AddGirl({0, 0, -50}), &asked = AddGirl({0, 0, -50});
    asked.Get<Animator>()->PosesUnseen = true;
    Live(0.1f);
    for (Object* girl : {&seen, &unseen, &asked}) girl->Get<Animator>()->Play("Sit.Movement");
    Live(0.5f);
    const auto thigh = [](Object& girl) { return girl.Below("leg_L")->LocalRotation(); };
    EXPECT_LT(AngleBetween(thigh(seen), thigh(asked)), 1);
    EXPECT_GT(AngleBetween(thigh(seen), thigh(unseen)), 45);
    EXPECT_GT(unseen.Get<Animator>()->NormalizedTime(), 0);

    // From -56 the camera has the girls at -50 in front of it, and a single short step must be
    // enough to set the pose right.
    game.world.Find("camera")->SetPosition({0, 1, -56});
    game.Advance(0.02f);
    EXPECT_LT(AngleBetween(thigh(seen), thigh(unseen)), 1) << "right when it comes into view";

    // She has to be out of view for a step before the second try. With her Animator off, coming
    // back into view must not overwrite the angles set by hand.
    game.world.Find("camera")->SetPosition({0, 1, -6});
    game.Advance(0.02f);
    unseen.Get<Animator>()->SetEnabled(false);
    unseen.Below("leg_L")->SetLocalAngles({10, 20, 30}); // by hand
    game.world.Find("camera")->SetPosition({0, 1, -56});
    game.Advance(0.02f);
    EXPECT_LT(AngleBetween(thigh(unseen), Turned({10, 20, 30})), 1);
}

TEST_F(FigureTest, ClothHangsWhateverTheLimbsDo) {
    Object& girl = AddGirl();
    girl.Get<Animator>()->Play("Sit.Movement");
    Live(0.1f);
    const auto sitting = girl.Below("Skirt")->Get<BodyRenderer>()->Skinning();
    ASSERT_GE(sitting.size(), size_t(art::kSkinBones));
    // Column 2 is where the bone's z axis goes, so its length is the scale along z: below 0.75 the
    // skirt is pressed flatter.
    EXPECT_LT(Length(sitting[art::kSkirtL][2].Xyz()), 0.75f) << "a skirt gets flat on the lap";

    girl.Get<Animator>()->Play("banzai");
    Live(0.5f);
    const auto raised = girl.Below("Body")->Get<BodyRenderer>()->Skinning();
    EXPECT_GT(raised[art::ElbowL][0].y, -2);
    // The sleeve's y axis still points nearly straight up though the arm is raised. For an axis of
    // length 1, 0.9 means at most about 26 degrees of tilt.
    EXPECT_GT(raised[art::kSleeveL][1].y, 0.9f) << "a wide sleeve hangs down";
}

TEST_F(FigureTest, FaceShowsWhatTheGameAndTheClipsWant) {
    Object& girl = AddGirl();
    MeshRenderer& face = *girl.Below("face")->Get<MeshRenderer>();
    // The game sets the plain shapes, while the "shown" ones carry what is drawn from the game's
    // wishes and the clip's together. Hence the smile and the closed eyes both show, but plain
    // "EyeClose" stays 0.
    ASSERT_TRUE(face.SetShape("MouthSmile", 100));
    girl.Get<Animator>()->Play("EyeClose");
    Live(0.1f);
    EXPECT_EQ(face.Shape("EyeClose"), 0) << "the game's own value stays";
    EXPECT_EQ(face.Shape("shown EyeClose"), 100);
    EXPECT_EQ(face.Shape("shown MouthSmile"), 100);
    EXPECT_EQ(girl.Below("pupil")->Get<MeshRenderer>()->Shape("shown EyeClose"), 100);

    MeshData closed;
    face.GetShaper()->Shape(face.Shapes(), closed);
    EXPECT_EQ(closed.vertices.size(), face.Mesh()->vertices.size());

    girl.Get<Animator>()->Play("EyeOpen");
    int blinks = 0, drawings = 0;
    std::vector<float> before(face.Shapes().begin(), face.Shapes().end());
    // Ten seconds in steps of 0.01. Steps that change no shape are passed over, so eyes that rest
    // closed are not counted again as another blink.
    for (int i = 0; i < 1000; ++i) {
        game.Advance(0.01f);
        if (std::ranges::equal(before, face.Shapes())) continue;
        ++drawings;
        blinks += face.Shape("shown EyeClose") == 100;
        before.assign(face.Shapes().begin(), face.Shapes().end());
    }
    EXPECT_GE(blinks, 4);
    EXPECT_LT(drawings, 100) << "drawn anew only when it changes";
}

} // namespace
