/*
 * Writes each lifecycle callback as a word into one global string and compares that string with
 * the expected order. A witness puts its sign before the callback's name, which tells apart
 * several on one object. The fixture empties the string and the log before each test, since both
 * outlive a game; its Frame advances once and hands over what was written, leaving nothing for the
 * next comparison. Other components misbehave on purpose, by ending themselves again while ending
 * or by throwing, to see that the engine copes.
 */
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"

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
    // Puts this component before those of the default order, even when it was added after them.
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
    // Off first, so that the signs are set before any callback: on an active object Created and
    // Enabled already run inside Add.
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
    // Destroy lets the object live through one more frame. Then c is disabled before anything is
    // destroyed, while b, switched off earlier, is not told a second time.
    EXPECT_EQ(Frame(), "first c:frame c:late c:disabled b:destroyed c:destroyed ");
}

TEST_F(LifeTest, ComponentSwitchedOffAtOnceNeverStarts) {
    game.world.Add("one").Add<Witness>().SetEnabled(false);
    // Started waits for the next frame, and by then the component is off.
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
    // Reached from Disabled as well as from Destroyed. It asks again for an end that is already
    // under way, so the two would call each other forever if the engine did not ignore the
    // repeated request.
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
    // Runs while the figure is ending but before its children end, so the hat can still leave.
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
    // Destroying a component does not wait for the frame's end as it does for an object. The Ref
    // notices and throws instead of reaching into a dead component.
    EXPECT_THROW(witness->Note("x"), UsedAfterEnd);
}

struct Faulty : ComponentOf<Faulty> {
    int frames = 0;
    bool endsItself = false;
    void Frame() override {
        ++frames;
        // The exception then comes from a component whose object has just been destroyed, yet the
        // log must still name that object.
        if (endsItself) object->DestroyNow();
        throw std::runtime_error("broken");
    }
};

TEST_F(LifeTest, ExceptionEndsOneCallbackAndIsLoggedOnce) {
    Faulty& faulty = game.world.Add("one").Add<Faulty>();
    game.world.Add("two").Add<Witness>();
    Frame();
    EXPECT_EQ(Frame(), "a:frame a:late ");
    // Throwing does not switch a component off: it was called in both frames, and only the
    // repeated message is held back.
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
    // What pointed inside the original points to its counterpart in the copy, also within a list;
    // what pointed outside still means the same object.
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
    // Copy makes these calls itself, before any frame. That b is switched off is copied too, so it
    // is created but not enabled.
    EXPECT_EQ(std::exchange(diary, {}), "a:created b:created a:enabled ");
    game.world.Copy(copy);
    EXPECT_EQ(diary, "a:created b:created a:enabled ") << "also those of a living one";
}

} // namespace
