// Delayed calls, routines, and calls by name.
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"

namespace {

struct WaitingTest : testing::Test {
    Game game;
};

struct Sleeper : ComponentOf<Sleeper> {
    int calls = 0, frames = 0, ends = 0, runs = 0, steps = 0;
    void Frame() override { ++runs; }
    void Step() override { ++steps; }
    void Call() { ++calls; }
    void CallAgain() {
        ++calls;
        // A call asked for during a call has to wait for a later frame, or this would never come
        // to an end.
        After(0, &Sleeper::CallAgain);
    }
    // Counts one frame at once and one after the next frame, then ends after a quarter of a
    // simulated second. Nap() below waits in real time instead.
    Routine Walk() {
        ++frames;
        co_await NextFrame();
        ++frames;
        co_await Seconds(0.25f);
        ++ends;
    }
    Routine Nap() {
        co_await RealSeconds(0.2f);
        ++ends;
    }
    static inline const std::vector<NamedCall> kCalls = {{"Call", &Sleeper::Call}};
};

// Who goes on while the game stands still, a component is off, or its object is.
TEST_F(WaitingTest, WhatRunsWhen) {
    // The last five columns are the counts expected after five advances of 0.1 seconds: 25 steps
    // in half a second, so one every 0.02.
    const struct {
        const char* when;
        float scale;
        bool enabled, active;
        int frames, steps, simulated, real, routine;
    } cases[] = {{"always", 1, true, true, 5, 25, 1, 1, 1},
                 {"time stands still", 0, true, true, 5, 0, 0, 1, 0},
                 {"component disabled", 1, false, true, 0, 0, 1, 1, 1},
                 {"object inactive", 1, true, false, 0, 0, 1, 1, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.when);
        Object& object = game.world.Add("one");
        // Both are on one object, but only the first is disabled, so the second shows what real
        // time does in each case.
        Sleeper &simulated = object.Add<Sleeper>(), &real = object.Add<Sleeper>();
        simulated.After(0.2f, &Sleeper::Call);
        real.AfterReal(0.2f, &Sleeper::Call);
        simulated.Start(simulated.Walk());
        EXPECT_EQ(simulated.frames, 1) << "the first stretch runs at once";
        simulated.SetEnabled(c.enabled);
        object.SetActive(c.active);
        game.time.Scale = c.scale;
        for (int i = 0; i < 5; ++i) game.Advance(0.1f);
        EXPECT_EQ(simulated.runs, c.frames);
        EXPECT_EQ(simulated.steps, c.steps);
        EXPECT_EQ(simulated.calls, c.simulated);
        EXPECT_EQ(real.calls, c.real);
        EXPECT_EQ(simulated.frames, c.active ? 2 : 1) << "frames pass while time stands still";
        EXPECT_EQ(simulated.ends, c.routine);
        object.DestroyNow();
        // The game is shared by all four cases, so the object and the changed scale must not reach
        // the next one.
        game.time.Scale = 1;
    }
}

TEST_F(WaitingTest, RoutinesOfDisabledComponentsEndWithTheirObjectToo) {
    Sleeper& sleeper = game.world.Add("one").Add<Sleeper>();
    sleeper.Start(sleeper.Walk());
    sleeper.SetEnabled(false);
    // Disabling alone lets the routine go on, but an inactive object ends it. Making the object
    // active again does not bring it back, so frames stays at 1.
    sleeper.object->SetActive(false);
    sleeper.object->SetActive(true);
    for (int i = 0; i < 5; ++i) game.Advance(0.1f);
    EXPECT_EQ(sleeper.frames, 1);
}

TEST_F(WaitingTest, RoutinesCanBeStoppedAndWaitInRealTime) {
    Sleeper& sleeper = game.world.Add("one").Add<Sleeper>();
    const RoutineHandle first = sleeper.Start(sleeper.Walk()),
                        second = sleeper.Start(sleeper.Nap());
    game.routines.Stop(first);
    game.time.Scale = 0;
    EXPECT_FALSE(game.routines.IsRunning(first));
    EXPECT_TRUE(game.routines.IsRunning(second));
    for (int i = 0; i < 5; ++i) game.Advance(0.1f);
    // The 1 comes from the stretch that ran inside Start, before Stop. Nap() ends although the
    // scale is 0, and both routines are gone from the list.
    EXPECT_EQ(sleeper.frames, 1);
    EXPECT_EQ(sleeper.ends, 1);
    EXPECT_EQ(game.routines.Size(), 0u);
}

TEST_F(WaitingTest, DelayedCallsFireOnceAFrameAndCanBeCancelled) {
    Sleeper& sleeper = game.world.Add("one").Add<Sleeper>();
    // A frame of 0.1 seconds holds ten such periods but makes one call.
    sleeper.Every(0, 0.01f, &Sleeper::Call);
    for (int i = 0; i < 3; ++i) game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 3) << "no catching up";
    sleeper.Cancel(&Sleeper::Call);
    sleeper.After(0, &Sleeper::Call);
    sleeper.After(0, &Sleeper::Call);
    game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 5) << "several may wait for one function";
    // The call asks for itself again, so one is still waiting when the object is destroyed. It has
    // to go with the object, or it would reach a component that is no longer there.
    sleeper.After(0, &Sleeper::CallAgain);
    game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 6);
    sleeper.object->DestroyNow();
    EXPECT_EQ(game.calls.Size(), 0u);
}

struct Dreamer : ComponentOf<Dreamer, Sleeper> {
    float depth = 0;
    void Dream(float metres) { depth = metres; }
    // Hides the list of Sleeper, yet "Call" has to be found on a Dreamer too, so the lists of both
    // classes count.
    static inline const std::vector<NamedCall> kCalls = {{"Dream", &Dreamer::Dream}};
};

TEST_F(WaitingTest, FunctionsAreCalledByName) {
    Object& object = game.world.Add("one");
    Sleeper &a = object.Add<Sleeper>(), &b = object.Add<Sleeper>();
    b.SetEnabled(false);
    Dreamer& c = object.Add<Dreamer>();
    // The disabled component is called as well: a, b and c make three. Names have to match in
    // case, so "call" finds none.
    EXPECT_EQ(object.Call("Call"), 3);
    EXPECT_EQ(object.Call("call"), 0);
    EXPECT_EQ(a.calls + b.calls + c.calls, 3);
    // The text is turned into the float that Dream() takes, and only the Dreamer knows that name.
    EXPECT_EQ(object.Call("Dream", "-1.5"), 1);
    EXPECT_EQ(c.depth, -1.5f);
}

} // namespace
