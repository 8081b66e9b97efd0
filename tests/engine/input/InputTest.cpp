/*
 * Binds controls to named buttons and axes, moves them by hand and checks what the game is told in
 * the frames that follow. Bindings are read from a file, so the fixture writes each test's rows
 * into one first. Turn, Move, Press and Release report what a device does; the next Advance makes
 * it into the state of one frame, which the questions then read.
 */
#include "engine/input/Input.h"
#include "engine/Game.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

class InputTest : public testing::Test {
protected:
    InputTest() { ForgetLog(); }
    void Bind(const std::string& rows) {
        // Of its own for each test, since they run side by side.
        const std::string file = testing::TempDir() +
                                 testing::UnitTest::GetInstance()->current_test_info()->name() +
                                 ".tsv";
        // The stream is a temporary and closes at the end of this statement, so the file is
        // complete when it is read below.
        std::ofstream(file) << "name\tcontrol\tscale\n" + rows;
        input.LoadBindings(file);
    }
    // What is told of a button in the next frame: down, pressed, released.
    std::string Frame(const char* button = "Jump") {
        // The step comes first: the letters tell of what was reported since the frame before.
        input.Advance(0.1f);
        return std::string(input.IsDown(button) ? "d" : "") +
               (input.WasPressed(button) ? "p" : "") + (input.WasReleased(button) ? "r" : "");
    }
    Input input;
};

TEST_F(InputTest, PressesAndReleasesAreToldForOneFrame) {
    Bind("Jump\tSpace\nJump\tPad A\n");
    input.Turn("Space", 1);
    EXPECT_EQ(Frame(), "dp");
    input.Turn("Pad A", 1);
    input.Turn("Space", 0);
    EXPECT_EQ(Frame(), "d") << "another key still holds it";
    input.Turn("Pad A", 0);
    EXPECT_EQ(Frame(), "r");
    EXPECT_EQ(Frame(), "");
}

TEST_F(InputTest, NoTapIsTooShortToBeSeen) {
    input.Press("Jump");
    input.Release("Jump");
    EXPECT_EQ(Frame(), "dp");
    EXPECT_EQ(Frame(), "r");
    input.Press("Jump");
    Frame();
    input.Release("Jump");
    // Down at the end of the frame, but let go in between: all three must be told, or the second
    // press would look like one long hold.
    input.Press("Jump");
    EXPECT_EQ(Frame(), "dpr") << "pressed again between two frames";
}

TEST_F(InputTest, WhatIsNotAvailableIsAtRest) {
    input.Press("Jump");
    EXPECT_EQ(Frame(), "dp");
    input.SetAvailable("Jump", false);
    EXPECT_FALSE(input.IsDown("Jump") || input.WasPressed("Jump") || input.Axis("Jump") != 0);
    EXPECT_EQ(Frame(), "r");
    // The button is held again while it is not available. Afterwards it counts as down, but its
    // press is not made up for.
    input.Release("Jump");
    input.Press("Jump");
    input.SetAvailable("Jump", true);
    EXPECT_EQ(Frame(), "d") << "a press from before is not kept for later";
}

TEST_F(InputTest, AxesAddUpWhatMovesThem) {
    Bind("Turn\tD\t1\nTurn\tA\t-1\nTurn\tPad Left Stick X\t1\n"
         "Look\tMouse X\t0.1\nLook\tPad Right Stick X\t150/s\n");
    input.Turn("D", 1);
    // 1 from the key and 0.5 from the stick would be 1.5, which is cut to 1. With A at -1 as well,
    // 0.5 is left further below.
    input.Turn("Pad Left Stick X", 0.5f);
    input.Move("Mouse X", 30);
    input.Move("Mouse X", 20);
    input.Turn("Pad Right Stick X", -1);
    input.Advance(0.1f);
    EXPECT_FLOAT_EQ(input.Axis("Turn"), 1) << "two devices are not faster than one";
    // The mouse gives (30 + 20) * 0.1 = 5, whatever the length of the frame. The stick gives -1 *
    // 150 a second * 0.1 s = -15.
    EXPECT_FLOAT_EQ(input.Axis("Look"), 5 - 15);
    input.Turn("A", 1);
    input.SetSensitivity("Look", 2);
    input.Advance(0.01f);
    EXPECT_FLOAT_EQ(input.Axis("Turn"), 0.5f);
    // -150 * 0.01 s * 2 for the sensitivity; the path of the mouse was used up by the frame
    // before.
    EXPECT_FLOAT_EQ(input.Axis("Look"), -3) << "the mouse has rested, the stick goes by time";
    input.ReleaseAll();
    input.Advance(0.1f);
    EXPECT_EQ(input.Axis("Turn"), 0);
    EXPECT_EQ(input.Axis("Look"), 0);
}

TEST_F(InputTest, BadRowsAreToldAndTheOthersHold) {
    // A misspelt control and a scale that is no number make the two errors. The empty line makes
    // none, and the last row works without a scale.
    Bind("Jump\tSpcae\nJump\tSpace\tx\n\nJump\tE\n");
    EXPECT_EQ(LogTotal().errors, 2);
    input.Turn("E", 1);
    EXPECT_EQ(Frame(), "dp");
}

TEST_F(InputTest, EveryKeyOfTheGameExists) {
    // The path is relative, so the test has to run in the folder that holds data.
    input.LoadBindings("data/keys.tsv");
    EXPECT_EQ(LogTotal().errors, 0);
    EXPECT_EQ(input.KeyFor("Action", false), "E");
    EXPECT_EQ(input.KeyFor("Action", true), "X");
    EXPECT_EQ(input.KeyFor("Boost", false), "Shift");
}

TEST(Steady, LeavesOutTheMiddleAndReachesTheRim) {
    EXPECT_EQ(Length(Steady({0.1f, -0.1f})), 0);
    // This corner has a length of only 0.99, and yet it must count as fully pushed.
    EXPECT_FLOAT_EQ(Length(Steady({0.7f, 0.7f})), 1);
    EXPECT_LT(Length(Steady({0.25f, 0})), 0.1f) << "it begins softly";
}

TEST(Steady, TriggersRestAndAreAPedalInBetween) {
    EXPECT_EQ(Steady(0.02f), 0) << "a worn one would count as the device that is used";
    EXPECT_GT(Steady(0.1f), 0);
    EXPECT_LT(Steady(0.1f), 0.1f) << "it begins softly";
    EXPECT_EQ(Steady(0.98f), 1);
}

} // namespace
