/*
 * Plays made-up clips on a figure of three bones and measures the angles, names and calls that
 * come out. Each clip holds one fixed pose, so an angle tells directly how the layers and fades
 * were mixed. The fixture builds a game with the figure, an Animator that moves it and a Listener
 * that the clips' events call by name. A test starts states, lets time pass in frames and then
 * compares.
 */
#include "engine/animation/Animator.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animation.h"
#include "engine/objects/World.h"

#include <gtest/gtest.h>

namespace {

// Turns some bones about the upright and sets one blend shape.
struct Twist : AnimationClip {
    float degrees, weight;
    Twist(float degrees, std::initializer_list<size_t> bones, float length = 1, bool loop = true,
          float weight = 0)
        : degrees(degrees), weight(weight) {
        seconds = length;
        loops = loop;
        for (size_t bone : bones) turned.set(bone);
        // Only a clip with a weight claims the shape. The others leave its bit unset and so don't
        // pull a smile back to 0.
        if (weight > 0) shaped.set(0);
    }
    // The time is ignored: whatever changes from frame to frame comes from the blending and not
    // from the clip.
    void Sample(float, AnimationPose& pose) const override {
        for (size_t i = 0; i < pose.turn.size(); ++i)
            if (turned[i]) pose.turn[i] = About({0, 1, 0}, degrees);
        if (weight > 0) pose.shapes[0] = weight;
    }
};

// Writes down what it is told, with a space after each word, so that one comparison of strings
// checks the words, their order and their number.
struct Listener : ComponentOf<Listener> {
    std::string heard, ended;
    void Heard(const std::string& what) { heard += what + ' '; }
    void StateEnded(const std::string& state) { ended += state + ' '; }
    // This and End are called by events, in the middle of the animator's own advance. That is what
    // makes them a hard case.
    void Leave() { object->Get<Animator>()->Play("idle"); }
    void End() { object->DestroyNow(); }
    static inline const std::vector<NamedCall> kCalls = {{"Heard", &Listener::Heard},
                                                         {"StateEnded", &Listener::StateEnded},
                                                         {"Leave", &Listener::Leave},
                                                         {"End", &Listener::End}};
};

// Places in the list of bones in MakeStates, whose order must stay the same as here.
enum Bone { Hips, Chest, Arm };

std::shared_ptr<AnimationStates> MakeStates() {
    auto states = std::make_shared<AnimationStates>();
    states->bones = {"hips", "chest", "arm"};
    states->shapes = {"Smile"};
    // Without the hips in its mask, the upper body leaves them to the base layer.
    states->layerBones[size_t(AnimationLayer::UpperBody)].reset(Hips);
    // The clip comes by value, so that its events can be put in before the shared copy is made
    // from it.
    const auto add = [&](const char* name, AnimationLayer layer, Twist clip,
                         std::vector<AnimationEvent> events = {}) {
        clip.events = std::move(events);
        states->Add({name, layer, std::make_shared<Twist>(clip)});
    };
    add("idle", AnimationLayer::Base, {0, {Hips, Chest, Arm}});
    add("Sit.Movement", AnimationLayer::Base, {80, {Hips, Chest, Arm}});
    // The times of events are parts of the clip's length: 0.5 in this clip of half a second comes
    // after 0.25 s, and 1 at its end.
    add("clap", AnimationLayer::Base, {10, {Hips}, 0.5f},
        {{0, "Heard", "start"}, {0.5f, "Heard", "clap"}, {1, "Heard", "end"}});
    add("give", AnimationLayer::UpperBody, {40, {Chest}, 1, false},
        {{0.5f, "Heard", "gift"}, {1, "Heard", "over"}});
    add("smile", AnimationLayer::Override, {0, {}, 1, true, 100});
    add("flinch", AnimationLayer::Additive, {5, {Chest}, 1, true, 60});
    // A frame of 0.3 s passes both events of this clip, at 0.05 and 0.07 s. The second must stay
    // unheard because the first has left the state.
    add("leave", AnimationLayer::Base, {0, {Hips}, 0.1f},
        {{0.5f, "Leave"}, {0.7f, "Heard", "never"}});
    add("end", AnimationLayer::Base, {0, {Hips}, 0.1f}, {{0.5f, "End"}, {0.7f, "Heard", "never"}});
    return states;
}

class AnimatorTest : public testing::Test {
protected:
    using Layer = AnimationLayer;
    // The comma expression hangs the three bones under the figure before the Animator is added, so
    // that they are there when it starts.
    AnimatorTest()
        : figure(game.world.Add("figure")), ear(figure.Add<Listener>()),
          animator((figure.AddChild("hips").AddChild("chest").AddChild("arm"),
                    figure.Add<Animator>([](Animator& a) { a.States = MakeStates(); }))) {
        ForgetLog();
    }
    // Wrapped around zero, so that a turn of -30 compares as -30 and not as 330.
    float Angle(const char* bone) { return WrappedAngle(figure.Below(bone)->LocalAngles().y); }
    void Advance(float seconds, float frame = 0.05f) {
        // The small allowance keeps rounding from adding a frame: 0.1 s is two frames of 0.05 s,
        // even if their sum falls a little short.
        for (float t = 0; t < seconds - 1e-4f; t += frame) game.Advance(frame);
    }
    // The order matters, since members are made in the order of their declaration: the references
    // below all lead into the world of this game.
    Game game;
    Object& figure;
    Listener& ear;
    Animator& animator;
};

TEST_F(AnimatorTest, LayersMoveTheirBones) {
    animator.Play("Sit.Movement");
    Advance(0.1f);
    EXPECT_NEAR(Angle("hips"), 80, 0.1f);
    // A state belongs to the group named before its dot. The beginning of a word is not enough.
    EXPECT_TRUE(animator.IsIn("Sit"));
    EXPECT_FALSE(animator.IsIn("Si"));

    // Three layers at once: the base holds all bones at 0, the upper body turns chest and arm to
    // 80, and the flinch adds 5 to the chest alone, which makes 85.
    animator.Play("Sit.Movement", Layer::UpperBody);
    animator.Play("idle");
    animator.Play("flinch");
    Advance(0.1f);
    EXPECT_NEAR(Angle("hips"), 0, 0.1f) << "not of the upper body";
    EXPECT_NEAR(Angle("chest"), 85, 0.1f) << "a difference comes on top";
    EXPECT_NEAR(Angle("arm"), 80, 0.1f);
    EXPECT_EQ(animator.Shapes()[0], 60);

    // Half the weight leaves the arm halfway between the 0 of the base and the 80 of the upper
    // body.
    animator.SetWeight(Layer::UpperBody, 0.5f);
    Advance(0.05f);
    EXPECT_NEAR(Angle("arm"), 40, 0.1f);
    animator.Stop(Layer::UpperBody, 0.1f);
    Advance(0.2f);
    EXPECT_NEAR(Angle("arm"), 0, 0.1f);
    EXPECT_EQ(animator.State(Layer::UpperBody), "");

    // Nothing has stopped the flinch with its 60, yet the shape must read 100 and neither 60 nor
    // 160.
    animator.Play("smile");
    Advance(0.05f);
    EXPECT_EQ(animator.Shapes()[0], 100);
}

TEST_F(AnimatorTest, BonesPassFromOneAvatarToAnother) {
    animator.Play("Sit.Movement");
    Advance(0.1f);
    // Keeps only the avatar part of the animator, to be put back later.
    const Avatar before = animator;
    auto other = std::make_shared<AnimationStates>();
    // The order differs on purpose: place 0 was the hips and is now the arm, which the wave turns.
    // Places kept from the old avatar would move the wrong bone.
    other->bones = {"arm", "hips"};
    other->isHuman = true;
    other->Add({"wave", Layer::Base, std::make_shared<Twist>(Twist(-30, {0}))});
    animator.SetAvatar({other, 0.5f});
    animator.Play("wave");
    EXPECT_EQ(animator.Bone(HumanBone::LeftUpperLeg), figure.Below("hips"));
    // One single frame, in which the arm is still on its way from 80 to -30 and so above 0.
    Advance(0.1f, 0.1f);
    EXPECT_GT(Angle("arm"), 0) << "does not jump there";
    Advance(1);
    EXPECT_NEAR(Angle("arm"), -30, 0.1f);
    EXPECT_NEAR(Angle("hips"), 0, 0.1f) << "what no clip moves any more is as it was made";

    animator.SetAvatar(before);
    Advance(1);
    EXPECT_NEAR(Angle("arm"), 0, 0.1f);
    EXPECT_EQ(animator.BodySize, 1);
    EXPECT_TRUE(animator.Play("idle"));
}

TEST_F(AnimatorTest, NamesThatMeanNothingChangeNothing) {
    animator.Play("idle");
    EXPECT_FALSE(animator.Play("Idle"));
    EXPECT_FALSE(animator.CrossFade("Idle"));
    // Both calls failed with the same name, which is worth one warning.
    EXPECT_EQ(LogTotal().warnings, 1);
    EXPECT_FALSE(animator.Play("give", Layer::Base)) << "it has nothing for the legs";
    EXPECT_EQ(animator.State(), "idle");
}

TEST_F(AnimatorTest, AStandInShowsThatTheWholeBodyLacksAState) {
    // A copy, so that the new state is not added to the set the animator is using.
    auto states = std::make_shared<AnimationStates>(*animator.States);
    states->Add({"stand-in", Layer::Base, std::make_shared<Twist>(Twist(33, {Hips}))});
    animator.States = states;
    animator.Play("idle");
    EXPECT_FALSE(animator.CrossFade("Idel", Layer::UpperBody));
    EXPECT_EQ(animator.State(), "idle");
    EXPECT_TRUE(animator.CrossFade("Idel", Layer::Base, 0.1f));
    // Longer than the clip's one second, so that the time is past 1. Were the state begun anew
    // below, it would fall back to 0.
    Advance(1.2f);
    EXPECT_NEAR(Angle("hips"), 33, 0.1f);
    EXPECT_EQ(animator.State(), "Idel");
    animator.CrossFade("Idel", Layer::Base);
    EXPECT_GT(animator.NormalizedTime(), 1) << "it goes on, as known loops do";
}

TEST_F(AnimatorTest, ComponentsHearWhenAStateEnds) {
    animator.Play("idle");
    animator.Play("give");
    // The same gesture on a second layer must not lead to a second report of its end.
    animator.Play("give", Layer::RightArm);
    // The gesture lasts one second and doesn't loop: at 0.9 s it still runs, at 1.2 s it is over.
    Advance(0.9f);
    EXPECT_EQ(ear.ended, "");
    Advance(0.3f);
    EXPECT_EQ(ear.ended, "give ") << "by itself, and once";
    ear.ended.clear();

    animator.Play("clap");
    Advance(0.1f);
    EXPECT_EQ(ear.ended, "idle ") << "something else plays";
    animator.Play("give");
    Advance(0.2f);
    animator.Stop(Layer::UpperBody);
    Advance(0.1f);
    EXPECT_EQ(ear.ended, "idle give ") << "it was interrupted";
}

TEST_F(AnimatorTest, CrossFadeBlendsAndEnds) {
    animator.Play("idle");
    // Fades for 0.4 s into a state that begins at a quarter of its length. After 0.2 s the hips
    // are halfway from 0 to 80.
    animator.CrossFade("Sit.Movement", 0.4f, 0.25f);
    EXPECT_TRUE(animator.IsInTransition());
    EXPECT_EQ(animator.NormalizedTime(), 0.25f);
    Advance(0.2f);
    EXPECT_NEAR(Angle("hips"), 40, 1);
    // Turned back in the middle of a fade, it must start from the mixed 40 and not from the full
    // 80.
    animator.CrossFade("idle", 0.4f);
    Advance(0.05f);
    EXPECT_NEAR(Angle("hips"), 40, 10) << "no jump when it turns back halfway";
    Advance(0.4f);
    EXPECT_NEAR(Angle("hips"), 0, 0.1f);
    EXPECT_FALSE(animator.IsInTransition());
    const float time = animator.NormalizedTime();
    animator.CrossFade("idle");
    EXPECT_EQ(animator.NormalizedTime(), time) << "a loop that plays already goes on";
    Advance(2);
    EXPECT_GT(animator.NormalizedTime(), 2);
}

// However long the frames are, each event comes once in each cycle.
// No clip moves a bone's place here, and "clap" turns the hips alone.
TEST_F(AnimatorTest, WhereOthersHaveLeftTheBonesPassesIntoTheState) {
    animator.Play("clap");
    Advance(0.1f);
    // While it is off, the animator doesn't overwrite the pose that is set by hand below.
    animator.SetEnabled(false);
    Object& arm = *figure.Below("arm");
    for (Object* bone : {figure.Below("hips"), &arm})
        bone->SetLocalPose({1, 0, 0}, Turned({0, 90, 0}));
    animator.SetEnabled(true);
    // After 0.25 of 0.5 s everything is halfway: the hips between 90 and the clip's 10, the arm
    // between 90 and 0, its place between 1 and 0.
    animator.BlendFromBones(0.5f);
    Advance(0.25f);
    EXPECT_NEAR(Angle("hips"), 50, 1);
    EXPECT_NEAR(Angle("arm"), 45, 1);
    EXPECT_NEAR(arm.LocalPosition().x, 0.5f, 0.01f);
    Advance(0.35f);
    EXPECT_NEAR(Angle("hips"), 10, 0.1f);
    EXPECT_NEAR(Angle("arm"), 0, 0.1f);
    EXPECT_EQ(arm.LocalPosition().x, 0);
}

TEST_F(AnimatorTest, EventsComeOnceInEveryCycle) {
    ear.SetEnabled(false); // they reach it all the same
    // From fifty frames in a cycle of half a second to three cycles in one frame.
    for (const float frame : {0.01f, 0.25f, 1.5f}) {
        SCOPED_TRACE(frame);
        ear.heard.clear();
        animator.Play("clap");
        animator.Play("clap", Layer::UpperBody); // as the game does, for the whole body
        // The limit lies just under 1.5 s, so that rounding adds no frame. That makes three whole
        // cycles, and the 0.01 s after them brings the fourth start.
        for (float t = 0; t < 1.499f; t += frame) game.animation.Advance(frame);
        game.animation.Advance(0.01f);
        EXPECT_EQ(ear.heard, "start clap end start clap end start clap end start ");
    }
}

TEST_F(AnimatorTest, GestureReportsItsEndAndGivesTheBodyBack) {
    animator.Play("idle");
    // No layer is named, so the gesture goes to the one its state was added with, and the idle
    // state goes on beneath it.
    animator.CrossFade("give");
    Advance(0.9f);
    EXPECT_NEAR(Angle("chest"), 40, 0.1f);
    Advance(0.5f);
    EXPECT_EQ(ear.heard, "gift over ");
    EXPECT_NEAR(Angle("chest"), 0, 0.1f);
    EXPECT_GT(animator.NormalizedTime(Layer::UpperBody), 1);
}

TEST_F(AnimatorTest, HandlersMayChangeTheStateOrEndTheObject) {
    animator.Play("leave");
    game.Advance(0.3f);
    EXPECT_EQ(animator.State(), "idle");
    EXPECT_EQ(ear.heard, "") << "a state that has been left says nothing more";

    // The figure is gone after this frame, and with it the animator and the listener. From here on
    // only the world and the log may be asked.
    animator.Play("end");
    game.Advance(0.3f);
    EXPECT_EQ(game.world.Find("figure"), nullptr);
    EXPECT_EQ(LogTotal().errors, 0);
}

struct Caller : ComponentOf<Caller> {
    // Shared by all callers, since the order between the figures is what counts.
    static inline std::string said;
    void Heard() { said += object->name; }
    static inline const std::vector<NamedCall> kCalls = {{"Heard", &Caller::Heard}};
};

// A run must not depend on what has been there before it.
TEST_F(AnimatorTest, FiguresTakeTheirTurnsInTheOrderOfCreation) {
    // The second round comes after the first figures were destroyed. An order taken from addresses
    // in memory could come out differently then.
    for (int i = 0; i < 2; ++i) {
        Caller::said.clear();
        std::vector<Ref<Object>> figures;
        for (const char* name : {"a", "b", "c"}) {
            figures.emplace_back(game.world.Add(name));
            figures.back()->Add<Caller>();
            figures.back()->Add<Animator>([](Animator& a) { a.States = MakeStates(); });
            figures.back()->Get<Animator>()->Play("clap");
        }
        // Short enough that only the event at the clip's start is reached, so each figure speaks
        // once.
        game.Advance(0.01f);
        EXPECT_EQ(Caller::said, "abc");
        for (const auto& figure : figures) figure->DestroyNow();
    }
}

TEST_F(AnimatorTest, CopyMovesItsOwnBones) {
    animator.Play("idle");
    Object& copy = game.world.Copy(figure);
    copy.Get<Animator>()->Play("Sit.Movement");
    Advance(0.1f);
    EXPECT_NEAR(Angle("hips"), 0, 0.1f);
    EXPECT_NEAR(copy.Below("hips")->LocalAngles().y, 80, 0.1f);
    // The copy must find the bones anew among its own children, or it would move those of the
    // first figure.
    EXPECT_EQ(copy.Get<Animator>()->Bone("arm"), copy.Below("arm"));
}

} // namespace
