/*
 * Follows a face from the call that asks for an expression to the shape that is drawn, and back to
 * neutral. Most tests build a girl with AddGirl, ask her CharacterStatus for expressions, speech
 * or a look at somebody, let time pass and read the weights. They also cover what disturbs a face:
 * timers that overlap, a copied or exchanged body, death, and meshes with other names. The drawing
 * of the mouth and the tongue are tested without her.
 */
#include "art/people/Face.h"
#include "GameTest.h"
#include "Girl.h"
#include "actions/DamageVisualization.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/FaceNum.h"
#include "characters/TongueScript.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/Events.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/settings/SettingManager.h"

namespace {

// A face that only has names for its shapes.
class NamesOnly : public Shaper {
public:
    explicit NamesOnly(std::vector<std::string> names) : names_(std::move(names)) {}
    std::span<const std::string> Names() const override { return names_; }
    void Shape(std::span<const float>, MeshData&) const override {}

private:
    const std::vector<std::string> names_;
};

class FaceTest : public GameTest {
protected:
    FaceTest() { game.world.Add("camera", {0, 1.4f, -2}).Add<Camera>(); }
    // The girl is put together below an inactive yard, so her components do not start before setUp
    // has added or changed what they look for. Activating the yard starts them, and a short while
    // passes before she is handed out.
    template <class F> CharacterStatus& AddGirl(F setUp) {
        Object& yard = game.world.Add("yard");
        yard.SetActive(false);
        Object& girl = game.world.Copy(Girl(), {.parent = &yard});
        girl.Add<RigidBody>().SetKinematic(true);
        CharacterStatus& status = girl.Add<CharacterStatus>();
        status.Sex = 1;
        setUp(girl);
        yard.SetActive(true);
        Live(0.1f);
        return status;
    }
    CharacterStatus& AddGirl() {
        return AddGirl([](Object&) {});
    }
    // Reads the weight that the face's renderer holds under the prefixed name. ShapeWeight, used
    // in other tests, asks the status instead.
    static float Shown(const CharacterStatus& girl, const std::string& shape) {
        return girl.m_SkinnedMeshRendererFace->Shape("shown " + shape);
    }
};

TEST_F(FaceTest, EachExpressionShows) {
    // Several calls may drive one shape, and the calls ending in 50 go half way. The lambdas
    // capture nothing, so they fit into plain function pointers.
    const struct {
        const char* shape;
        float weight;
        void (*express)(CharacterStatus&);
    } cases[] = {
        {"MouthOpen", 50, [](auto& c) { c.SetShapeMouthOpen(); }},
        {"MouthOpen", 100, [](auto& c) { c.SetShapeMouthOpen100(); }},
        {"MouthOpenBig", 100, [](auto& c) { c.SetShapeMouthOpenBig(); }},
        {"MouthSmile", 100, [](auto& c) { c.SetShapeMouthSmile(); }},
        {"MouthSmile", 100, [](auto& c) { c.SetShapeSmile(); }},
        {"MouthAfraid", 100, [](auto& c) { c.SetShapeSadMouth(); }},
        {"MouthAfraid", 50, [](auto& c) { c.SetShapeSadMouth50(); }},
        {"EyeSmile", 100, [](auto& c) { c.SetShapeSmile(); }},
        {"EyeSmile", 100, [](auto& c) { c.SetShapeSmilePose(); }},
        {"EyeOpen", 100, [](auto& c) { c.SetShapeEyeOpen(); }},
        {"EyeClose", 100, [](auto& c) { c.SetShapeEyeClose(); }},
        {"EyeClose", 50, [](auto& c) { c.SetShapeEyeClose50(); }},
        {"Eyeanger", 100, [](auto& c) { c.SetShapeEyeAnger(); }},
        {"Eyesadness", 100, [](auto& c) { c.SetShapeEyeSadness(); }},
        {"EyeBrowAnger", 100, [](auto& c) { c.SetShapeAnger(); }},
        {"EyeBrowDown", 100, [](auto& c) { c.SetShapeSadEyeBrows(); }},
        {"EyeBrowAfraid", 100, [](auto& c) { c.SetShapeAfraidEyeBrows(); }},
    };
    CharacterStatus& girl = AddGirl();
    girl.m_Animator->SetSpeed(AnimationLayer::Eyes, 0); // no blink meanwhile
    for (const auto& [shape, weight, express] : cases) {
        // The weight at rest is remembered instead of taken as 0, because the reset has to lead
        // back to exactly this face.
        const float before = Shown(girl, shape);
        express(girl);
        Live(0.4f);
        EXPECT_EQ(Shown(girl, shape), weight) << shape;
        girl.SetShapeReset();
        // The eye layer is stopped again after each reset, as the reset may set it going and a
        // blink would spoil the next eye shape.
        girl.m_Animator->SetSpeed(AnimationLayer::Eyes, 0);
        Live(0.4f);
        EXPECT_EQ(Shown(girl, shape), before) << shape;
    }
}

TEST(MouthTest, SeveralShapesAtOnceStayBelowTheNose) {
    constexpr float kNose = -0.015f; // metres from the joint of the head
    const art::FaceLook look;
    const art::FaceGround skull(art::HeadHull(look));
    const auto draw = [&](const art::Expression& mood) {
        art::Mesh face;
        art::DrawFace(look, skull, mood, 0xffffff, face);
        return face.vertices;
    };
    art::Expression all;
    for (const auto shape : {art::MouthOpen, art::MouthOpenBig, art::MouthAfraid})
        all.face[shape] = 100;
    const auto calm = draw({}), wide = draw(all);
    // Compares the calm and the wide face vertex by vertex, which needs the same order in both
    // meshes. Just the vertices that moved count, so eyes and brows at rest cannot raise the
    // result. The start at -1 lies far below the mouth, so a face that does not move at all fails
    // the first check.
    float highest = -1;
    for (size_t i = 0; i < calm.size(); ++i)
        if (calm[i].pos != wide[i].pos) highest = std::max(highest, wide[i].pos.y);
    EXPECT_GT(highest, look.mouthY);
    EXPECT_LT(highest, kNose);
}

TEST_F(FaceTest, SpeechMovesTheMouthForItsTime) {
    auto& settings = game.world.Add("settings").Add<SettingManager>();
    CharacterStatus& girl = AddGirl([](Object& figure) { figure.Add<DamageVisualization>(); });
    // Counts the steps from closed to open, with 50 as the border. A mouth that stays open counts
    // once, and one that is already open at the start counts as well.
    const auto flaps = [&](float seconds) {
        int opened = 0;
        bool wasOpen = false;
        for (float t = 0; t < seconds; t += 0.02f) {
            game.Advance(0.02f);
            const bool isOpen = Shown(girl, "MouthOpen") > 50;
            opened += isOpen && !wasOpen;
            wasOpen = isOpen;
        }
        return opened;
    };
    girl.MouthTalk(1);
    Live(0.5f);
    // The new line replaces what is left of the first. If the times were added up, half a second
    // of speech would reach into the second count, which has to be 0.
    girl.MouthTalk(2); // the next line
    EXPECT_GE(flaps(2), 4);
    EXPECT_EQ(flaps(2), 0);
    // The flag is set directly, which is enough to make the status believe that a hit is being
    // shown.
    girl.mDamageVisualization->m_Active = true;
    girl.MouthTalk(1);
    EXPECT_EQ(flaps(1), 0) << "nobody chats while being hit";
    girl.mDamageVisualization->m_Active = false;
    settings.LipSync = false;
    girl.MouthTalk(1);
    EXPECT_EQ(flaps(1), 0);
}

TEST_F(FaceTest, TimedExpressionsEndInTheFaceOfTheStart) {
    // The lids get their 30 before the status starts, so that it takes them for part of her
    // neutral face.
    CharacterStatus& girl = AddGirl([](Object& figure) {
        figure.Below("face")->Get<MeshRenderer>()->SetShape("EyeClose", 30); // sleepy by nature
    });
    girl.SetShapeSmilePose();
    // What the lids are closed by nature is taken off the smile: 100 - 30 leaves 70, and the half
    // smile 50 - 30 leaves 20.
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::EyeSmile), 70);
    girl.SetShapeSmilePose50();
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::EyeSmile), 20);

    // Two timers run here, one of 1 second and one of 2. The end of the first also opens the eyes
    // to their usual 30, though they were closed without a time. The sad mouth comes after that,
    // likewise without a time, and goes when the second timer ends about 2 seconds after the
    // start.
    girl.SetShapeAnger(1);
    girl.SetShapeEyeClose100();
    girl.SetShapeMouthOpen(2);
    Live(1.1f);
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::EyeBrowAnger), 0);
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::EyeClose), 30);
    girl.SetShapeSadMouth();
    Live(1);
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::MouthAfraid), 0) << "the second one ends, too";

    // In pose mode the flags decide: the reset clears the face, but the mouth must be back at 100
    // shortly after.
    girl.PoseModeFace = girl.PoseMouthOpen100 = true;
    girl.SetEnabled(true);
    girl.SetShapeReset();
    Live(0.1f);
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::MouthOpen), 100) << "the editor holds it";
}

TEST_F(FaceTest, NeutralFaceTakesOffWhatWasPutOn) {
    CharacterStatus& girl = AddGirl();
    girl.Headtrm->AddChild("tears").Add<TearsScript>();
    girl.Headtrm->AddChild("drop").Add<SweatScript>();
    girl.Headtrm->AddChild("drop").Add<SweatScript>();
    girl.SetShapeEyeWhite(false);
    girl.m_SkinnedMeshBody->SetEnabled(false);
    // With false the reset leaves drops and tears alone, so both drops are still there. The plain
    // reset further down removes them.
    girl.SetShapeReset(false);
    Live(0.02f);
    EXPECT_EQ(girl.Headtrm->GetAllBelow<SweatScript>().size(), 2);
    EXPECT_FALSE(girl.m_SkinnedMeshRendererEyes->IsEnabled()) << "nobody sees eyes without a body";

    // The reset shows the eyes again just when the body's renderer is enabled, so the same call
    // has a different result from here on.
    girl.m_SkinnedMeshBody->SetEnabled(true);
    girl.SetShapeReset();
    Live(0.02f);
    EXPECT_TRUE(girl.m_SkinnedMeshRendererEyes->IsEnabled());
    EXPECT_FALSE(girl.Headtrm->GetBelow<SweatScript>());
    EXPECT_FALSE(girl.Headtrm->GetBelow<TearsScript>());
}

TEST_F(FaceTest, CopyOfSomebodyWhoMakesAFaceHasTheEverydayOne) {
    CharacterStatus& girl = AddGirl();
    girl.SetShapeMouthOpen100(1);
    girl.SetShapeAnger(1);
    girl.MouthTalk(1);
    girl.Headtrm->AddChild("drop").Add<SweatScript>();
    Live(0.2f);
    // The copy is taken after 0.2 seconds and checked after 0.5, while the girl's expressions of 1
    // second still last. So her mouth stays at 100 and the copy must have dropped its own.
    const auto& copy = *game.world.Copy(*girl.object).Get<CharacterStatus>();
    Live(0.3f);
    EXPECT_EQ(Shown(copy, "MouthOpen"), 0);
    EXPECT_EQ(Shown(copy, "EyeBrowAnger"), 0);
    EXPECT_FALSE(copy.Headtrm->GetBelow<SweatScript>());
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::MouthOpen), 100);
}

TEST_F(FaceTest, AnotherBodyMakesFacesAndLooksAtFriends) {
    CharacterStatus& girl = AddGirl([](Object& figure) { figure.Add<LookAtIK>(); });
    girl.SetShapeAnger();
    // The new body brings another face and other bones. Whatever the status remembers of the old
    // ones must be found anew, or the mouth, the look and the hand below would still belong to the
    // former body.
    Figures::ChangeBody(*girl.object, Girl("sailor"));
    girl.SetShapeMouthOpen100();
    girl.SetLookAtTarget(&game.world.Add("friend", {3, 1.4f, 2}));
    Live(2);
    EXPECT_EQ(Shown(girl, "MouthOpen"), 100);
    EXPECT_GT(girl.Headtrm->Forward().x, 0.3f);
    EXPECT_TRUE(girl.HandLtrm->IsBelow(*girl.object));
    girl.SetShapeReset();
    Live(0.3f);
    EXPECT_EQ(Shown(girl, "MouthOpen"), 0);
}

TEST_F(FaceTest, TurnsTheHeadToAFriendUntilItsDeath) {
    CharacterStatus& girl = AddGirl([](Object& figure) { figure.Add<LookAtIK>(); });
    girl.SetLookAtTarget(&game.world.Add("friend", {3, 1.4f, 2}));
    Live(2);
    const float turned = girl.Headtrm->Forward().x;
    EXPECT_GT(turned, 0.3f);
    // The target stays set; with both weights at 0 the head has to turn back on its own, to less
    // than half of the turn it had.
    girl.SetLookAtHeadWeight(0);
    girl.SetLookAtEyesWeight(0);
    Live(2);
    EXPECT_LT(girl.Headtrm->Forward().x, turned / 2);

    girl.SetShapeAnger(1);
    // Death must stop the timer of the angry face. That timer would run out after 1 second, yet
    // after 1.5 the eyes are still closed.
    EventHub::Execute(*girl.object, events::OnDeathDetails, {}, {}, nullptr);
    girl.SetShapeEyeClose100();
    Live(1.5f);
    EXPECT_FALSE(girl.lookatIK->IsEnabled());
    EXPECT_EQ(girl.ShapeWeight(ShapeKey::EyeClose), 100);
}

TEST_F(FaceTest, FacesOfEveryMakeAreFound) {
    const struct {
        const char* holder;
        bool onHead, movesAlong;
    } cases[] = {{"MobGirlFace", true, true}, {"Mesh", false, false}};
    for (const auto& [holder, onHead, movesAlong] : cases) {
        const CharacterStatus& girl = AddGirl([&](Object& figure) {
            Object& head = *figure.Below("head");
            // Removed at once, so that the search for a face can meet nothing but the one added
            // below.
            head.Child("face")->DestroyNow();
            Object& face =
                (onHead ? head.AddChild(holder) : *figure.Child(holder)).AddChild("face");
            // The place in this list becomes the index of a shape. EyeOpen fits the first and the
            // third name, and the later one wins, giving 2. No name fits EyeClose, so that shape
            // counts as missing.
            face.Add<MeshRenderer>().SetShaper(std::make_shared<NamesOnly>(
                std::vector<std::string>{"EyeOpen", "smile eyes", "EyeBigOpen"}));
        });
        EXPECT_EQ(girl.FaceMeshCopy, movesAlong) << holder;
        EXPECT_EQ(girl.Shapes[size_t(ShapeKey::EyeSmile)].index, 1);
        EXPECT_EQ(girl.Shapes[size_t(ShapeKey::EyeOpen)].index, 2) << "the last one counts";
        EXPECT_FALSE(girl.HasShape(ShapeKey::EyeClose));
    }
}

TEST_F(FaceTest, FaceTellsItsNumberUnlessItIsADummy) {
    // Makes a setUp for AddGirl, so the number is on the face before the status starts. isDummy is
    // captured by value, because the inner function outlives this call.
    const auto with = [](bool isDummy) {
        return [isDummy](Object& girl) {
            girl.Below("face")->Add<FaceNum>([&](FaceNum& face) {
                face.num = 3;
                face.Dummy = isDummy;
            });
        };
    };
    EXPECT_EQ(AddGirl(with(false)).FaceNum, 3);
    EXPECT_EQ(AddGirl(with(true)).FaceNum, 0);
}

TEST_F(FaceTest, TongueTakesPosesAndIgnoresNonsense) {
    Object& root = game.world.Add("tongue");
    // Four bones hang one below the other. The reference goes to the last one, and the others are
    // found from it by going up through the parents.
    Object& tip = root.AddChild("1").AddChild("2").AddChild("3").AddChild("4");
    auto& tongue = root.Add<TongueScript>([&](TongueScript& made) {
        made.bone4 = tip;
        made.bone3 = tip.Parent();
        made.bone2 = tip.Parent()->Parent();
        made.bone1 = root.Child("1");
    });
    // The height of the tip's forward direction: 1 points straight up, -1 straight down and 0 lies
    // level.
    const auto rises = [&] { return tip.Forward().y; };
    EXPECT_LT(rises(), -0.5f) << "hangs down at first";
    tongue.ChangePose(TongueScript::Up);
    Live(0.2f);
    EXPECT_GT(rises(), 0.5f);
    // 99 is not a pose, so the tongue has to stay up as it was.
    tongue.ChangePose(99);
    EXPECT_GT(rises(), 0.5f);
    // No time passes before the next checks, so the tip must already be in its new place when
    // ChangePose returns.
    tongue.ChangePose(TongueScript::Left);
    EXPECT_GT(tip.Position().x, 0.005f);
    tongue.ChangePose(TongueScript::DownPhysics);
    EXPECT_NEAR(rises(), 0, 1e-4f);
}

} // namespace
