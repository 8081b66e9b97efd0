/*
 * Runs a Window on SDL's dummy video driver and sends it made-up events and virtual gamepads.
 * Events wait in SDL's queue until Frame pumps them into the game and then advances it by 0.1
 * seconds, so a push has no effect before the next Frame. From there input goes either to the
 * interface or to the named actions and axes of the key bindings, and the tests check which of the
 * two gets it, and for how long.
 */
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "engine/window/Window.h"

#include <SDL.h>

#include <gtest/gtest.h>

namespace {

// A window that nobody sees, with made-up events.
class DevicesTest : public testing::Test {
protected:
    // The path is relative, so the tests have to run in the directory that holds data.
    DevicesTest() { game.input.LoadBindings("data/keys.tsv"); }
    void Frame() {
        EXPECT_TRUE(window.Pump(game));
        game.Advance(0.1f);
    }
    // With repeats set, the event is one that a held key sends again, not a new press.
    static void Key(SDL_Scancode key, bool isDown, bool repeats = false) {
        SDL_Event event{.type = isDown ? SDL_KEYDOWN : SDL_KEYUP};
        event.key.state = isDown;
        event.key.repeat = repeats;
        event.key.keysym = {key, SDL_GetKeyFromScancode(key), 0, 0};
        SDL_PushEvent(&event);
    }
    static void Focus(SDL_WindowEventID change) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = uint8_t(change);
        SDL_PushEvent(&event);
    }
    // SDL gives places and movements of fingers as shares of the window, so 0.5 is its middle at
    // whatever size.
    static void Finger(uint32_t type, float x, float dx) {
        SDL_Event event{.type = type};
        event.tfinger.x = x, event.tfinger.y = 0.5f, event.tfinger.dx = dx;
        SDL_PushEvent(&event);
    }
    Game game;
    // Members are set up in the order they stand in, so both variables are in place before the
    // window starts SDL. They have to stay above it.
    const int hidden = setenv("SDL_VIDEODRIVER", "dummy", 1);
    // SDL drops gamepad input while no window of the program has the focus, and the hidden one may
    // never get it.
    const int unfocused = setenv("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "1", 1);
    Window window{{.title = "Test", .width = 1000, .height = 500}};
};

TEST_F(DevicesTest, KeysBelongToTheWindowThatIsOpen) {
    ui::Canvas& menu = game.layers.Add<ui::Canvas>(1, true);
    menu.onBack = [&] { menu.active = false; };
    menu.active = false;
    Key(SDL_SCANCODE_W, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 1);

    // W is still held; the modal window alone takes it away from the game.
    menu.active = true;
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 0) << "nobody walks on behind a window";
    // The window uses Escape for its onBack, so the same press must not count as "Setting" in the
    // game as well.
    Key(SDL_SCANCODE_ESCAPE, true);
    Frame();
    EXPECT_FALSE(menu.active);
    EXPECT_FALSE(game.input.WasPressed("Setting")) << "or the menu would open again";
    // Only a new press counts, so the key is let go first.
    Key(SDL_SCANCODE_ESCAPE, false);
    Key(SDL_SCANCODE_ESCAPE, true);
    Frame();
    EXPECT_TRUE(game.input.WasPressed("Setting"));
}

TEST_F(DevicesTest, WhatIsForgottenDoesNothingAfterwards) {
    Key(SDL_SCANCODE_W, true);
    Frame();
    // This press is still in the queue when ForgetInput runs, while W has already reached the
    // game. Both have to go.
    Key(SDL_SCANCODE_F, true);
    window.ForgetInput(game);
    Frame();
    EXPECT_FALSE(game.input.WasPressed("JetPack"));
    EXPECT_EQ(game.input.Axis("Vertical"), 0) << "whoever has let go meanwhile walks on for ever";
    Key(SDL_SCANCODE_F, true);
    Frame();
    EXPECT_TRUE(game.input.WasPressed("JetPack"));
}

TEST_F(DevicesTest, TheKeyThatOpensAWindowClosesIt) {
    ui::Canvas& map = game.layers.Add<ui::Canvas>(1, true);
    auto& name = map.Add<ui::TextField>(ui::Place{}, "");
    map.onBack = [&] { map.active = false; };
    map.active = false;
    // Presses and lets go of a key as a player would, with the game opening the map on "Radar",
    // and returns whether the map is open afterwards.
    const auto press = [&](SDL_Scancode key) {
        Key(key, true);
        Frame();
        // If the press that closes the map also reached the game, this line would open it again at
        // once.
        if (game.input.WasPressed("Radar")) map.active = true;
        Key(key, false);
        Frame();
        return map.active;
    };
    map.focus = {};
    // Keeps the name from taking the keys as letters, until the last step wants just that.
    name.usable = false;
    EXPECT_TRUE(press(SDL_SCANCODE_M));
    EXPECT_TRUE(press(SDL_SCANCODE_K)) << "another key is not meant";
    EXPECT_FALSE(press(SDL_SCANCODE_M));
    EXPECT_TRUE(press(SDL_SCANCODE_M)) << "and so on";
    name.usable = true;
    // Gives the field time to take the focus.
    Frame();
    EXPECT_TRUE(press(SDL_SCANCODE_M)) << "a letter belongs to the name that is typed";
}

TEST_F(DevicesTest, FingersPressButtonsAndLookAroundBesideThem) {
    int presses = 0;
    game.layers.Add<ui::Canvas>().Add<ui::Button>(ui::Place{ui::kCenter, {}, {100, 100}}, "Press",
                                                  ui::Icon::None, [&] { ++presses; });
    Frame();
    EXPECT_EQ(game.layers.pixels.x, 1000);
    // In a window 1000 wide this is 500, inside the button, which reaches from 450 to 550. The
    // second finger goes down at 800, beside it, so its movement turns the view.
    Finger(SDL_FINGERDOWN, 0.5f, 0);
    Finger(SDL_FINGERUP, 0.5f, 0);
    Finger(SDL_FINGERDOWN, 0.8f, 0);
    Finger(SDL_FINGERMOTION, 0.9f, 0.1f);
    Frame();
    EXPECT_EQ(presses, 1);
    EXPECT_GT(game.input.Axis("Mouse X"), 10);
    EXPECT_EQ(game.layers.device, ui::Device::Touch);
    // A movement counts for one Frame only; without a new one the axis is back at 0.
    Frame();
    EXPECT_EQ(game.input.Axis("Mouse X"), 0);
}

TEST_F(DevicesTest, GamepadsComeAndGo) {
    const int device = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(device, 0) << SDL_GetError();
    Frame();
    SDL_Joystick* const pad = SDL_JoystickOpen(device);
    // SDL's sticks are negative upwards, while "Vertical" is positive forwards.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, -32768);
    // A trigger rests at the lowest value and is fully pulled at the highest, so the left one is
    // let go and the right one pulled: "Fire" without "Zoom".
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, -32768);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 32767);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 1);
    Frame();
    EXPECT_NEAR(game.input.Axis("Vertical"), 1, 0.01f);
    EXPECT_TRUE(game.input.WasPressed("Jump"));
    EXPECT_TRUE(game.input.WasPressed("Fire"));
    EXPECT_FALSE(game.input.IsDown("Zoom"));
    EXPECT_EQ(game.layers.device, ui::Device::Gamepad);

    SDL_JoystickClose(pad);
    // The stick and the button were still held, and no event of letting go was sent, so unplugging
    // has to clear them.
    SDL_JoystickDetachVirtual(device);
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 0);
    EXPECT_FALSE(game.input.IsDown("Jump"));
}

TEST_F(DevicesTest, TheLeftStickGoesFromTileToTile) {
    const int device = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(device, 0) << SDL_GetError();
    SDL_Joystick* const pad = SDL_JoystickOpen(device);
    const auto push = [&](int right) {
        SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, Sint16(right * 32767));
        Frame();
    };
    ui::Canvas& menu = game.layers.Add<ui::Canvas>(1, true);
    ui::Stack& row = menu.Add<ui::Stack>(ui::Place{ui::kCenter, {}, {900, 100}}, 0);
    for (const char* name : {"0", "1", "2", "3", "4", "5"})
        row.Add<ui::Button>(ui::Place{.size = {100, 100}}, name).name = name;
    menu.focus = row.Children().front().get();
    const auto tile = [&] { return menu.focus->name; };
    menu.active = false;
    // The stick is pushed over before the window opens, so for a whole second it moves nothing
    // there. It has to be let go once before it counts.
    push(1);
    menu.active = true;
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_EQ(tile(), "0") << "was still walking";
    push(0);
    push(1);
    EXPECT_EQ(tile(), "1");
    // Going on by itself begins only after a pause, so one more Frame does not move the focus.
    Frame();
    EXPECT_EQ(tile(), "1") << "one push, one step";
    for (int i = 0; i < 10; ++i) Frame();
    // The names are single digits, so comparing them as text gives their order.
    EXPECT_GT(tile(), "3") << "until it is let go";
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(device);
}

TEST_F(DevicesTest, WhatIsHeldChangesNothingInTheWindowThatOpensMeanwhile) {
    const int device = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(device, 0) << SDL_GetError();
    SDL_Joystick* const pad = SDL_JoystickOpen(device);
    const ui::Place row{ui::kCenter, {}, {300, 50}};
    game.layers.Add<ui::Canvas>(1, true).Add<ui::Button>(row, "Settings");
    ui::Canvas& settings = game.layers.Add<ui::Canvas>(2, true);
    const auto& volume = settings.Add<ui::Slider>(row, 0.5f);
    // The same direction from the cross, the stick and the keyboard; each is pushed before the
    // settings open and let go after they close a round.
    const std::function<void(bool)> holds[] = {
        [&](bool on) { SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT, on); },
        [&](bool on) { SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, 32767 * on); },
        [&](bool on) { Key(SDL_SCANCODE_RIGHT, on); }};
    for (const auto& hold : holds) {
        settings.active = false;
        Frame();
        hold(true);
        Frame();
        settings.active = true;
        // The held key repeats itself for 1.5 seconds. A repeat is no new push, so the slider must
        // stay where it was.
        for (int i = 0; i < 15; ++i) Key(SDL_SCANCODE_RIGHT, true, true), Frame();
        EXPECT_EQ(volume.Value(), 0.5f);
        hold(false);
        Frame();
    }
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(device);
}

// A canvas beside the game shares the input with it: W and the left stick walk, while arrow keys
// and the cross move the focus. Only a text field being typed in takes the letters from the game.
TEST_F(DevicesTest, BesidePanelsOneWalksWhileArrowsAndTheCrossChoose) {
    ui::Canvas& panels = game.layers.Add<ui::Canvas>(1);
    panels.isBeside = true;
    ui::Stack& row = panels.Add<ui::Stack>(ui::Place{ui::kTopLeft, {}, {400, 100}}, 0);
    for (const char* name : {"0", "1", "2", "3"})
        row.Add<ui::Button>(ui::Place{.size = {100, 100}}, name).name = name;
    panels.focus = row.Children().front().get();
    ui::TextField& field = panels.Add<ui::TextField>(ui::Place{ui::kBottomLeft, {}, {100, 50}}, "");
    Frame();
    Key(SDL_SCANCODE_W, true);
    Key(SDL_SCANCODE_RIGHT, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 1);
    // The arrow has moved the focus, so it must not steer as well.
    EXPECT_EQ(game.input.Axis("Horizontal"), 0);
    EXPECT_EQ(panels.focus->name, "1");
    Key(SDL_SCANCODE_W, false);
    panels.focus = field;
    Frame();
    Key(SDL_SCANCODE_W, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 0) << "a letter";
    Key(SDL_SCANCODE_W, false);
    // Enter ends the typing although the field is still there, so the next W walks again and Type
    // finds nobody to take a letter.
    Key(SDL_SCANCODE_RETURN, true);
    Key(SDL_SCANCODE_RETURN, false);
    Frame();
    Key(SDL_SCANCODE_W, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Vertical"), 1) << "Enter has ended the line";
    EXPECT_FALSE(game.layers.Type("w"));
    Key(SDL_SCANCODE_W, false);
    panels.focus = row.Children().front().get();

    const int device = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(device, 0) << SDL_GetError();
    SDL_Joystick* const pad = SDL_JoystickOpen(device);
    Frame();
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, -32768);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT, 1);
    Frame();
    EXPECT_NEAR(game.input.Axis("Vertical"), 1, 0.01f);
    EXPECT_EQ(panels.focus->name, "1");
    // The cross is still held, so the focus goes on and stops at the last tile.
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_EQ(panels.focus->name, "3") << "as long as it is held";
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(device);
}

TEST_F(DevicesTest, WhoeverMovesAlongANameKeepsIt) {
    ui::Canvas& menu = game.layers.Add<ui::Canvas>(1, true);
    // Starts a new field with "Hana", presses the given key, then Backspace, and returns what is
    // left.
    const auto type = [&](SDL_Scancode first) {
        ui::TextField& name = menu.Add<ui::TextField>(ui::Place{}, "Hana");
        game.layers.device = ui::Device::Mouse;
        menu.focus = name;
        name.Pressed();
        Frame();
        Key(first, true), Key(first, false);
        Frame();
        Key(SDL_SCANCODE_BACKSPACE, true), Key(SDL_SCANCODE_BACKSPACE, false);
        Frame();
        return name.text;
    };
    // F9 does not move the cursor, so the whole name stays marked and Backspace takes it all.
    // After an arrow, Home or End the mark is gone, and Backspace takes just the last letter.
    EXPECT_EQ(type(SDL_SCANCODE_F9), "") << "all of it is marked at first";
    for (const SDL_Scancode key :
         {SDL_SCANCODE_LEFT, SDL_SCANCODE_RIGHT, SDL_SCANCODE_HOME, SDL_SCANCODE_END})
        EXPECT_EQ(type(key), "Han") << SDL_GetScancodeName(key);
}

TEST_F(DevicesTest, InAnotherWindowNothingIsHeld) {
    const int device = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(device, 0) << SDL_GetError();
    Frame();
    SDL_Joystick* const pad = SDL_JoystickOpen(device);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, 32767);
    Key(SDL_SCANCODE_SPACE, true);
    Key(SDL_SCANCODE_W, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Gas"), 1);
    EXPECT_NEAR(game.input.Axis("Steer"), 1, 0.01f);
    // Losing the focus lets go of everything held, and a key event that still comes in afterwards
    // does not count.
    Focus(SDL_WINDOWEVENT_FOCUS_LOST);
    Key(SDL_SCANCODE_W, true); // as X repeats it
    Frame();
    EXPECT_FALSE(game.input.IsDown("Jump"));
    EXPECT_EQ(game.input.Axis("Gas"), 0);
    EXPECT_EQ(game.input.Axis("Steer"), 0);
    // The stick is read anew and counts again without having moved, while the key has to be
    // pressed once more.
    Focus(SDL_WINDOWEVENT_FOCUS_GAINED);
    Key(SDL_SCANCODE_W, true);
    Frame();
    EXPECT_EQ(game.input.Axis("Gas"), 1);
    EXPECT_NEAR(game.input.Axis("Steer"), 1, 0.01f);
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(device);
}

TEST(Window, WithoutAScreenItSaysWhy) {
    // The environment belongs to the whole process; the fixture above sets the driver to dummy
    // again for each of its tests.
    setenv("SDL_VIDEODRIVER", "x11", 1);
    setenv("DISPLAY", ":does-not-exist", 1);
    try {
        Window window({.title = "Test"});
        // Reached only if the window opens without a screen, which is the failure.
        FAIL();
    } catch (const std::runtime_error& fault) {
        EXPECT_STRNE(fault.what(), "");
    }
}

} // namespace
