/*
 * Tests the order of calls within a frame, the time scale and jumps of the clock. A component
 * writes a word into its diary for each call it gets, so the order can be compared as one string.
 */
#include "engine/Game.h"

#include "engine/animation/Animator.h"
#include "engine/objects/World.h"

namespace {

struct Sleep : AnimationClip { // moves nothing and calls its listener
    // The event at time 0 fires as soon as the clip plays; its name is looked up in kCalls of the
    // Diarist.
    Sleep() { events = {{0, "Clip"}}; }
    void Sample(float, AnimationPose&) const override {}
};

struct Diarist : ComponentOf<Diarist> {
    std::string diary;
    int steps = 0;

    void Step() override { ++steps, diary += "step "; }
    void Frame() override { diary += "frame "; }
    void LateFrame() override { diary += "late "; }
    void Call() { diary += "call "; }
    void Clip() { diary += "clip "; }
    Routine Wait() {
        co_await NextFrame();
        diary += "routine ";
    }
    // "ClockJumped" leads to Call, so a jump shows up as "call ".
    static inline const std::vector<NamedCall> kCalls = {{"Clip", &Diarist::Clip},
                                                         {"ClockJumped", &Diarist::Call}};
};

struct GameTest : testing::Test {
    Game game;
    Object& object = game.world.Add("one");
    Diarist& diarist = object.Add<Diarist>();
};

} // namespace

TEST_F(GameTest, AFrameHasItsOrder) {
    auto states = std::make_shared<AnimationStates>();
    states->Add({"sleep", AnimationLayer::Base, std::make_shared<Sleep>()});
    object.Add<Animator>([&](Animator& a) { a.States = states; }).Play("sleep");
    diarist.After(0, &Diarist::Call);
    diarist.Start(diarist.Wait());
    // As long as one step, so "step" appears once.
    game.Advance(0.02f);
    EXPECT_EQ(diarist.diary, "step frame call routine clip late ");
}

TEST_F(GameTest, ClocksAndStepsGoByTheTimeScale) {
    const double morning = game.clock.Seconds;
    game.time.Scale = 2;
    for (int i = 0; i < 10; ++i) game.Advance(0.1f);
    EXPECT_NEAR(game.time.RealNow, 1, 1e-5);
    EXPECT_NEAR(game.time.Now, 2, 1e-5);
    EXPECT_NEAR(game.clock.Seconds - morning, 30, 1e-4);
    // Two scaled seconds in steps of 0.02 make 100; two more in steps of 0.1 add 20.
    EXPECT_EQ(diarist.steps, 100);
    game.time.StepSeconds = 0.1f;
    for (int i = 0; i < 10; ++i) game.Advance(0.1f);
    EXPECT_EQ(diarist.steps, 120);
}

TEST_F(GameTest, WhoeverGoesByTheClockIsToldOfAJump) {
    // A time that cannot be read changes nothing and tells nobody.
    EXPECT_FALSE(game.JumpTo("tomorrow"));
    EXPECT_EQ(diarist.diary, "");
    EXPECT_TRUE(game.JumpTo("Tue 08:30"));
    EXPECT_EQ(diarist.diary, "call ");
    EXPECT_EQ(game.clock.Text(), "Tue 08:30");
}
