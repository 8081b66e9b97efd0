#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"

#include <gtest/gtest.h>

namespace {

std::string diary;

struct Witness : ComponentOf<Witness> {
    std::string sign = "a";
    void Created() override { Note("created"); }
    void Enabled() override { Note("enabled"); }
    void Started() override { Note("started"); }
    void Frame() override { Note("frame"); }
    void LateFrame() override { Note("late"); }
    void Disabled() override { Note("disabled"); }
    void Destroyed() override { Note("destroyed"); }
    void Note(const char* what) { diary += sign + ":" + what + " "; }
};

struct First : ComponentOf<First> {
    static constexpr int kOrder = -1;
    void Created() override { diary += "first:created "; }
    void Frame() override { diary += "first "; }
};

class LifeTest : public testing::Test {
protected:
    LifeTest() {
        diary.clear();
        ForgetLog();
    }
    std::string Frame(float seconds = 0.1f) {
        game.Advance(seconds);
        return std::exchange(diary, {});
    }
    Game game;
};

TEST_F(LifeTest, CallbacksComeInTheirOrder) {
    Object& object = game.world.Add("one");
    object.SetActive(false);
    object.Add<Witness>().sign = "b";
    object.Add<Witness>().sign = "c";
    object.Add<First>();
    EXPECT_EQ(Frame(), "") << "nothing runs on an inactive object";

    object.SetActive(true);
    EXPECT_EQ(std::exchange(diary, {}), "first:created b:created c:created b:enabled c:enabled ");
    EXPECT_EQ(Frame(), "b:started c:started first b:frame c:frame b:late c:late ");

    object.Get<Witness>()->SetEnabled(false);
    EXPECT_EQ(Frame(), "b:disabled first c:frame c:late ");

    object.Destroy();
    EXPECT_EQ(object.name, "one") << "an object can be read until the frame ends";
    EXPECT_EQ(Frame(), "first c:frame c:late c:disabled b:destroyed c:destroyed ");
}

TEST_F(LifeTest, ComponentSwitchedOffAtOnceNeverStarts) {
    game.world.Add("one").Add<Witness>().SetEnabled(false);
    EXPECT_EQ(Frame(), "a:created a:enabled a:disabled ");
}

// Ends itself, or its object, while it is ending, and wants to go on.
struct Stubborn : ComponentOf<Stubborn> {
    bool endsObject = false;
    void Disabled() override { End(); }
    void Destroyed() override {
        diary += "destroyed ";
        End();
    }
    void Frame() override { diary += "frame "; }
    void End() {
        SetEnabled(true);
        object->SetActive(true);
        if (endsObject)
            object->DestroyNow();
        else
            Destroy();
    }
};

TEST_F(LifeTest, EverybodyEndsOnlyOnce) {
    for (const bool endsObject : {false, true})
        for (const bool wholeObject : {false, true}) {
            Object& object = game.world.Add("one");
            Stubborn& stubborn = object.Add<Stubborn>();
            stubborn.endsObject = endsObject;
            wholeObject ? object.DestroyNow() : stubborn.Destroy();
            EXPECT_EQ(Frame(), "destroyed ") << endsObject << wholeObject;
        }
}

struct Loser : ComponentOf<Loser> {
    void Disabled() override { object->Child("hat")->SetParent(nullptr); }
};

TEST_F(LifeTest, WhatIsHandedOnInTimeStays) {
    Object& figure = game.world.Add("figure");
    figure.Add<Loser>();
    Object& hat = figure.AddChild("hat");
    hat.Add<Witness>();
    Frame();
    figure.Destroy();
    Frame();
    EXPECT_EQ(game.world.Find("hat"), &hat);
    EXPECT_EQ(Frame(), "a:frame a:late ");
}

TEST_F(LifeTest, ComponentsAreDestroyedAtOnce) {
    Object& object = game.world.Add("one");
    const Ref<Witness> witness = object.Add<Witness>();
    witness->Destroy();
    EXPECT_FALSE(witness);
    EXPECT_EQ(object.Get<Witness>(), nullptr);
    EXPECT_THROW(witness->Note("x"), UsedAfterEnd);
}

struct Faulty : ComponentOf<Faulty> {
    int frames = 0;
    bool endsItself = false;
    void Frame() override {
        ++frames;
        if (endsItself) object->DestroyNow();
        throw std::runtime_error("broken");
    }
};

TEST_F(LifeTest, ExceptionEndsOneCallbackAndIsLoggedOnce) {
    Faulty& faulty = game.world.Add("one").Add<Faulty>();
    game.world.Add("two").Add<Witness>();
    Frame();
    EXPECT_EQ(Frame(), "a:frame a:late ");
    EXPECT_EQ(faulty.frames, 2);
    EXPECT_EQ(LogTotal().errors, 1);
    for (int i = 0; i < 2; ++i) game.world.Add("three").Add<Faulty>().endsItself = true;
    testing::internal::CaptureStderr();
    Frame();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("of three: broken"), std::string::npos);
    EXPECT_EQ(LogTotal().errors, 3) << "each has a fault of its own";
}

struct Holder : ComponentOf<Holder> {
    Ref<Object> inside, outside;
    Ref<Holder> itself;
    std::vector<Ref<Object>> list;
};

TEST_F(LifeTest, CopiesPointIntoThemselves) {
    Object& friendOfBoth = game.world.Add("friend");
    Object& original = game.world.Add("figure", {1, 2, 3});
    Object& head = original.AddChild("head");
    Holder& holder = original.Add<Holder>();
    holder.inside = head;
    holder.outside = friendOfBoth;
    holder.itself = holder;
    holder.list = {&head, &friendOfBoth};

    Object& copy = game.world.Copy(original, {.position = Vec3{4, 5, 6}});
    Holder& copied = *copy.Get<Holder>();
    EXPECT_EQ(copy.name, "figure(Clone)");
    EXPECT_EQ(copy.Position(), (Vec3{4, 5, 6}));
    EXPECT_EQ(copied.object.Get(), &copy);
    EXPECT_EQ(copied.inside.Get(), copy.Child("head"));
    EXPECT_EQ(copied.list[0].Get(), copy.Child("head"));
    EXPECT_EQ(copied.outside.Get(), &friendOfBoth);
    EXPECT_EQ(copied.itself.Get(), &copied);

    original.DestroyNow();
    EXPECT_TRUE(copied.inside);
    copy.DestroyNow();
    EXPECT_TRUE(friendOfBoth.IsActive());
}

TEST_F(LifeTest, TemplatesNeverRunButTheirCopiesDo) {
    Object& figure = game.world.Templates().Add("figure");
    figure.Add<Witness>();
    Witness& disabled = figure.Add<Witness>();
    disabled.sign = "b";
    disabled.SetEnabled(false);
    EXPECT_EQ(Frame(), "");
    const Object& copy = game.world.Copy(figure);
    EXPECT_EQ(std::exchange(diary, {}), "a:created b:created a:enabled ");
    game.world.Copy(copy);
    EXPECT_EQ(diary, "a:created b:created a:enabled ") << "also those of a living one";
}

struct Sleeper : ComponentOf<Sleeper> {
    int calls = 0, frames = 0, ends = 0, runs = 0, steps = 0;
    void Frame() override { ++runs; }
    void Step() override { ++steps; }
    void Call() { ++calls; }
    void CallAgain() {
        ++calls;
        After(0, &Sleeper::CallAgain);
    }
    Routine Walk() {
        ++frames;
        co_await NextFrame();
        ++frames;
        co_await Seconds(0.25f);
        ++ends;
    }
    static inline const std::vector<NamedCall> kCalls = {{"Call", &Sleeper::Call}};
};

// Who goes on while the game stands still, a component is off, or its object is.
TEST_F(LifeTest, WhatRunsWhen) {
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
        game.time.Scale = 1;
    }
}

TEST_F(LifeTest, RoutinesOfDisabledComponentsEndWithTheirObjectToo) {
    Sleeper& sleeper = game.world.Add("one").Add<Sleeper>();
    sleeper.Start(sleeper.Walk());
    sleeper.SetEnabled(false);
    sleeper.object->SetActive(false);
    sleeper.object->SetActive(true);
    for (int i = 0; i < 5; ++i) game.Advance(0.1f);
    EXPECT_EQ(sleeper.frames, 1);
}

TEST_F(LifeTest, DelayedCallsFireOnceAFrameAndCanBeCancelled) {
    Sleeper& sleeper = game.world.Add("one").Add<Sleeper>();
    sleeper.Every(0, 0.01f, &Sleeper::Call);
    for (int i = 0; i < 3; ++i) game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 3) << "no catching up";
    sleeper.Cancel(&Sleeper::Call);
    sleeper.After(0, &Sleeper::Call);
    sleeper.After(0, &Sleeper::Call);
    game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 5) << "several may wait for one function";
    sleeper.After(0, &Sleeper::CallAgain);
    game.Advance(0.1f);
    EXPECT_EQ(sleeper.calls, 6);
    sleeper.object->DestroyNow();
    EXPECT_EQ(game.calls.Size(), 0u);
}

struct Dreamer : ComponentOf<Dreamer, Sleeper> {
    float depth = 0;
    void Dream(float metres) { depth = metres; }
    static inline const std::vector<NamedCall> kCalls = {{"Dream", &Dreamer::Dream}};
};

TEST_F(LifeTest, FunctionsAreCalledByName) {
    Object& object = game.world.Add("one");
    Sleeper &a = object.Add<Sleeper>(), &b = object.Add<Sleeper>();
    b.SetEnabled(false);
    Dreamer& c = object.Add<Dreamer>();
    EXPECT_EQ(object.Call("Call"), 3);
    EXPECT_EQ(object.Call("call"), 0);
    EXPECT_EQ(a.calls + b.calls + c.calls, 3);
    EXPECT_EQ(object.Call("Dream", "-1.5"), 1);
    EXPECT_EQ(c.depth, -1.5f);
}

TEST_F(LifeTest, SceneThatCannotBeBuiltLeavesThePresentOne) {
    game.scenes.Register("broken", [](Scene& scene) -> SceneBuild {
        scene.Add("half").Add<Witness>();
        co_yield 0.5f;
        throw std::runtime_error("no houses");
    });
    game.world.Add("here");
    const auto loading = game.scenes.LoadSlowly("broken");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Frame(), "");
    EXPECT_TRUE(loading->HasFailed);
    EXPECT_EQ(LogTotal().errors, 1);
    EXPECT_NE(game.world.Find("here"), nullptr);
}

TEST_F(LifeTest, ScenesReplaceEachOtherAndLoadSlowly) {
    const auto build = [](Scene& scene) -> SceneBuild {
        scene.Add(scene.name).Add<Witness>().sign = scene.name;
        co_yield 0.5f;
        scene.Add("second");
    };
    game.scenes.Register("s", build);
    game.scenes.Register("t", build);
    Object& kept = game.world.Add("kept");
    game.world.KeepThroughScenes(kept);
    game.scenes.Load("s");
    EXPECT_EQ(Frame(), "s:created s:enabled ");

    const auto loading = game.scenes.LoadSlowly("t");
    loading->MayGoLive = false;
    Frame();
    EXPECT_EQ(loading->Progress, 0.5f);
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(loading->Progress, 1);
    EXPECT_NE(game.world.Find("s"), nullptr);
    loading->MayGoLive = true;
    Frame();
    EXPECT_EQ(game.world.Find("s"), nullptr);
    EXPECT_NE(game.world.Find("t"), nullptr);
    EXPECT_EQ(game.world.Find("kept"), &kept);

    game.scenes.Load("s", Scenes::How::Beside);
    Frame();
    EXPECT_NE(game.world.Find("t"), nullptr);
    game.scenes.Unload("s");
    game.scenes.Load("nowhere");
    Frame();
    EXPECT_EQ(game.world.Find("s"), nullptr);
    EXPECT_EQ(LogTotal().warnings, 1);
}

} // namespace
