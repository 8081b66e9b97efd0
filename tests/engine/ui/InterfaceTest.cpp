/*
 * Builds canvases and widgets in a fresh Layers for each test, feeds it touches and keys by hand
 * and checks what the widgets' handlers wrote down. Time passes only through Frame, which also
 * lays the widgets out, so the tests that point at a position run one first. Only Drawn sets up
 * ImGui, so elsewhere text is measured without a font. The tests of Wrap need no canvas at all.
 */
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "engine/ui/Stepper.h"

#include <gtest/gtest.h>
#include <imgui/imgui.h>

using namespace ui;

namespace {

// An interface without a picture, played like a player would.
struct InterfaceTest : testing::Test {
    Layers layers;

    // A tenth of a second per call, so a loop of eight lets 0.8 seconds pass.
    void Frame() { layers.Update(0.1f); }
    // Down and up both arrive before time moves on, and the Frame afterwards lets the layers
    // settle what the tap has changed.
    void Tap(Vec2 at) { layers.Point(1, at, true), layers.Point(1, at, false), Frame(); }
    // One picture: which letter, or which piece of a shape, follows which.
    std::vector<float> Drawn() {
        // Each picture has a context of its own, so nothing carries over from one call to the
        // next.
        ImGui::CreateContext();
        // Otherwise ImGui would keep its settings in an ini file in the working directory.
        ImGui::GetIO().IniFilename = nullptr;
        ImGui::GetIO().DisplaySize = {layers.pixels.x, layers.pixels.y};
        // No renderer is there to build the font atlas, and NewFrame needs it built.
        ImGui::GetIO().Fonts->Build();
        ImGui::NewFrame();
        layers.Draw();
        ImGui::Render();
        std::vector<float> drawn;
        // The draw data belongs to the context, so the values are copied out before
        // DestroyContext.
        const ImDrawData& picture = *ImGui::GetDrawData();
        for (int i = 0; i < picture.CmdListsCount; ++i)
            for (const ImDrawVert& corner : picture.CmdLists[i]->VtxBuffer)
                drawn.push_back(corner.uv.x);
        ImGui::DestroyContext();
        return drawn;
    }
};

} // namespace

TEST_F(InterfaceTest, ToggleTellsOnlyOfChanges) {
    Group& group = layers.Add<Canvas>().Add<Group>();
    std::string told;
    Toggle& a =
        group.Add<Toggle>(Place{}, "a", Icon::None, true, [&](bool on) { told += on ? "A" : "a"; });
    Toggle& b = group.Add<Toggle>(Place{}, "b", Icon::None, false,
                                  [&](bool on) { told += on ? "B" : "b"; });
    // It is on already, so its handler stays silent.
    a.Set(true);
    EXPECT_EQ(told, "");
    // Switching b on switches a off first, and both are told in that order: "a", then "B".
    b.Set(true);
    EXPECT_EQ(told, "aB");
    // This changes a and, through the group, b as well, without calling either handler.
    a.SetSilently(true);
    EXPECT_EQ(told, "aB");
    EXPECT_FALSE(b.IsOn());
    EXPECT_TRUE(a.Press()); // one of a group stays on
    EXPECT_TRUE(a.IsOn());
}

TEST_F(InterfaceTest, AGamepadBeginsOnTheTabThatIsOpen) {
    Canvas& window = layers.Add<Canvas>(0, true);
    Group& tabs = window.Add<Group>(Place{.size = {300, 50}}, 0);
    // The std::string makes this a comparison of text; two plain pointers would compare addresses.
    for (const char* name : {"a", "b", "c"})
        tabs.Add<Toggle>(Place{}, name, Icon::None, name == std::string("b")).name = name;
    layers.device = Device::Gamepad;
    // No key is pushed: with the gamepad in use, the window must have its focus on the toggle that
    // is on, not on the first one.
    Frame();
    EXPECT_EQ(window.focus->name, "b");
}

TEST_F(InterfaceTest, AStepperGoesOnWhileItIsHeld) {
    int steps = 0;
    Stepper& size = layers.Add<Canvas>().Add<Stepper>(Place{.size = {300, 46}}, "Size",
                                                      [&](int step) { steps += step; });
    Frame();
    // Areas exist only once a Frame has laid the stepper out.
    const Vec2 less = size.less.Area().Center();
    Tap(less);
    EXPECT_EQ(steps, -1);
    // Ten frames hold the button for one second. Without repeats that is one step, as for a tap;
    // with them at least nine, since steps has to fall below -8.
    for (const bool repeats : {false, true}) {
        size.repeats = repeats;
        steps = 0;
        layers.Point(1, less, true);
        for (int i = 0; i < 10; ++i) Frame();
        layers.Point(1, less, false);
        if (repeats)
            EXPECT_LT(steps, -8);
        else
            EXPECT_EQ(steps, -1);
    }
}

// Press obeys the same limits as a touch: it fails behind a modal canvas on a higher layer and on
// a canvas that is not usable. Its result says whether the handler ran, so of the three calls only
// the middle one counts in presses.
TEST_F(InterfaceTest, PressDoesNothingThatAFingerCouldNot) {
    Canvas& hud = layers.Add<Canvas>(0);
    Canvas& window = layers.Add<Canvas>(1, true);
    int presses = 0;
    Button& button = hud.Add<Button>(Place{}, "Talk", Icon::Talk, [&] { ++presses; });
    Frame();
    EXPECT_FALSE(button.Press()); // the window is in front
    window.active = false;
    Frame();
    EXPECT_TRUE(button.Press());
    button.name = "talk";
    window.Add<Button>(Place{}, "Talk").name = "talk";
    // Both buttons bear the name now, but Find passes over the one on the inactive canvas.
    EXPECT_EQ(layers.Find<Button>("talk"), &button) << "the other one is switched off";
    hud.usable = false;
    EXPECT_FALSE(button.Press());
    EXPECT_EQ(presses, 1);
}

// The handler removes the very window whose button is being pressed, so the layers must get
// through the rest of the tap and the next Frame without it.
TEST_F(InterfaceTest, AWindowMayCloseItselfForGood) {
    Canvas& window = layers.Add<Canvas>(1, true);
    // A size of zero fills the canvas, so a tap in the middle of the screen hits the button.
    window.Add<Button>(Place{.size = {0, 0}}, "Close", Icon::Close, [&] { window.Remove(); });
    Frame();
    Tap({640, 360});
    EXPECT_FALSE(layers.Push(Key::Accept, Device::Keyboard)); // nothing left that would take it
}

TEST_F(InterfaceTest, TheSecondOfADoubleClickIsForNobodyElse) {
    // Returns whether the interface took the press; the release is not looked at.
    const auto click = [&](Vec2 at) {
        const bool isUsed = layers.Point(0, at, true);
        layers.Point(0, at, false);
        Frame();
        return isUsed;
    };
    Canvas& window = layers.Add<Canvas>(1, true);
    window.Add<Button>(Place{.size = {0, 0}}, "Hello", Icon::None, [&] { window.active = false; });
    Frame();
    // This closes the window, so the next click at the same spot meets no widget and is used up
    // all the same. That holds for one click only: the third one goes to the game.
    click({640, 360});
    EXPECT_TRUE(click({640, 360})) << "the game would take it for a blow";
    EXPECT_FALSE(click({640, 360}));
    window.active = true;
    // Lets 0.6 seconds pass, so that the reopened window takes the next click as a new one.
    for (int i = 0; i < 6; ++i) Frame();
    click({640, 360});
    // 60 pixels beside the click before, so it is no second half of a double click.
    EXPECT_FALSE(click({700, 360})) << "meant for something else";
    // The same rule the other way round: after a click in the game, a window that opens at once
    // ignores the next click at that spot and stays open.
    layers.ClickInGame();
    window.active = true;
    Frame();
    click({640, 360});
    EXPECT_TRUE(window.active) << "was meant for a foe";
}

TEST_F(InterfaceTest, OnePressTooManyAnswersNoWindowThatNobodyHasRead) {
    Canvas& menu = layers.Add<Canvas>(0, true);
    Canvas& question = layers.Add<Canvas>(1, true);
    std::string answers;
    const auto accept = [&] { return layers.Push(Key::Accept, Device::Gamepad); };
    const auto read = [&] {
        for (int i = 0; i < 8; ++i) Frame();
    };
    // Counting showings up marks a new question even if the canvas is active already, as in the
    // last of the cases.
    const auto ask = [&] { question.active = true, ++question.showings; };
    menu.Add<Button>(Place{}, "Leave", Icon::None, ask);
    Stack& rows = question.Add<Stack>(Place{.size = {300, kFit}});
    for (const char* name : {"1", "2"})
        rows.Add<Button>(Place{}, name, Icon::None, [&, name] { answers += name; });
    // Each case says what happens between the press that opens the question and the next one, and
    // which answer that next press may give. Waiting 0.2 seconds is too short and 0.8 is enough,
    // while moving to another answer shows at once that somebody is reading.
    const struct {
        const char* what;
        std::function<void()> meanwhile;
        const char* answers;
    } cases[] = {
        {"at once", [] {}, ""},
        {"a moment later", [&] { Frame(), Frame(); }, ""},
        {"once it has been read", read, "1"},
        {"on the next answer", [&] { layers.Push(Key::Down, Device::Gamepad); }, "2"},
        {"when the answer leads to another question",
         [&] { read(), accept(), answers.clear(), ask(); }, ""},
    };
    for (const auto& [what, meanwhile, expected] : cases) {
        // Dropping the focus makes each round begin on the first answer, not on the one an earlier
        // case has moved to.
        question.active = false, question.focus = {};
        // The menu has just come to the front again, so it too gets its time before it is pressed.
        read();
        accept();
        meanwhile();
        // The press is used up even when it answers nothing, so it cannot reach the menu or the
        // game.
        EXPECT_TRUE(accept());
        // Takes the answers and empties the string for the next case.
        EXPECT_EQ(std::exchange(answers, {}), expected) << what;
    }
    // The question of the last case is still open. Once it has been read, three presses in a row
    // give three answers.
    read();
    for (int i = 0; i < 3; ++i) accept();
    EXPECT_EQ(answers, "111") << "within one window nobody waits";
}

// The first press moves the focus to another button, either directly or because the pressed one
// disappears. The presses that follow at once must not act on the button the focus lands on; after
// 0.8 seconds they do.
TEST_F(InterfaceTest, OnePressTooManyChangesNothingWhereTheFirstHasLed) {
    Canvas& window = layers.Add<Canvas>(0, true);
    int changes = 0;
    const auto add = [&](const char* name, std::function<void()> act) -> Button& {
        Button& button = window.Add<Button>(Place{}, name, Icon::None, std::move(act));
        button.name = name;
        return button;
    };
    Button& row = add("language", [&] { ++changes; });
    Button& tab = add("its page", [&] { window.focus = row; });
    // Switches itself off, so the window has to find a new focus, and that is the row.
    Button& film = add("off", [&] { window.Find("off")->active = false; });
    // The one that disappears comes last, as nothing switches it on again.
    for (Button* first : {&tab, &film}) {
        window.focus = *first;
        for (int i = 0; i < 8; ++i) Frame();
        // Only the first of the three acts; the other two find the focus on the row and leave
        // changes at 0.
        for (int i = 0; i < 3; ++i) layers.Push(Key::Accept, Device::Gamepad);
        EXPECT_EQ(std::exchange(changes, 0), 0) << first->name;
        EXPECT_EQ(window.focus.Get(), &row);
        for (int i = 0; i < 8; ++i) Frame();
        for (int i = 0; i < 3; ++i) layers.Push(Key::Accept, Device::Gamepad);
        EXPECT_EQ(std::exchange(changes, 0), 3) << first->name;
    }
}

// The canvas is laid out in units of 800 by 450 and scaled to the pixels, so a touch button keeps
// its relative place on every screen.
TEST_F(InterfaceTest, ThePlaceOnTheScreenIsTheSameFromPhoneTo4K) {
    Canvas& touch = layers.Add<Canvas>();
    touch.units = {800, 450};
    std::string held;
    touch.Add<TouchButton>(kBottomRight, Vec2{-142, 152}, 78.0f, Icon::Attack, "Attack", theme.pink,
                           [&](bool isDown) { held += isDown ? "down " : "up "; });
    // All three have the same shape of 16 to 9, so one factor serves both axes.
    for (const Vec2 size : {Vec2{800, 450}, Vec2{1280, 720}, Vec2{3840, 2160}}) {
        layers.pixels = size;
        Frame();
        // The button sits at 658, 298 in units, as the offset counts upwards from the bottom. At
        // 1280 by 720 the factor is 1.6, which puts the tap at 1052.8, 476.8.
        Tap(Vec2{800 - 142, 450 - 152} * (size.y / 450));
    }
    EXPECT_EQ(held, "down up down up down up ");
}

TEST_F(InterfaceTest, ADragScrollsTheListAndItsRowsComeBackWithOtherItems) {
    int made = 0, pressed = 0;
    List& list = layers.Add<Canvas>().Add<List>(
        Place{.size = {400, 300}}, 60.0f, 1,
        [&](Widget& rows) {
            // Counts the rows that are built, not the items they show; the second function gives a
            // row its item.
            ++made, rows.Add<Button>(Place{}, "", Icon::None, [&] { ++pressed; });
        },
        [](Widget& row, int item) { row.name = std::to_string(item); });
    list.SetCount(200);
    Frame();
    layers.Point(1, {200, 280}, true);
    // 200 rows of 60 are 12000 high, so dragging by some 30000 runs far past the end and the list
    // has to stop at its last item.
    for (float y = 280; y > -30000; y -= 100) layers.Point(1, {200, y}, true);
    layers.Point(1, {200, -30000}, false);
    Frame();
    // The finger went down on a row, but a drag is no press.
    EXPECT_EQ(pressed, 0);
    // At most five rows of 60 fit into a height of 300, and two more are enough to scroll through
    // all 200 items.
    EXPECT_EQ(made, 7);
    // Items count from 0. The row found here was built for an earlier item and still has its
    // handler.
    Widget* const last = list.Find("199");
    ASSERT_TRUE(last);
    EXPECT_TRUE(last->Press());
    EXPECT_EQ(pressed, 1);
}

TEST_F(InterfaceTest, ArrowKeysReachEveryButton) {
    Canvas& window = layers.Add<Canvas>(1, true);
    Stack& grid = window.Add<Stack>(Place{.size = {600, 300}}, 2);
    std::string pressed;
    for (const char* name : {"a", "b", "c", "d"})
        grid.Add<Button>(Place{.size = {0, 50}}, name, Icon::None, [&, name] { pressed += name; });
    Frame();
    // Two columns give the rows a b and c d. From a it goes right to b, down to d and left to c,
    // with an Accept at each stop.
    for (const Key key :
         {Key::Accept, Key::Right, Key::Accept, Key::Down, Key::Accept, Key::Left, Key::Accept})
        layers.Push(key, Device::Gamepad);
    EXPECT_EQ(pressed, "abdc");
}

TEST_F(InterfaceTest, ArrowKeysScrollThroughALongList) {
    Canvas& window = layers.Add<Canvas>(1, true);
    List& list = window.Add<List>(
        Place{.size = {400, 300}}, 60.0f, 1, [](Widget& rows) { rows.Add<Button>(Place{}, ""); },
        [](Widget& row, int item) { row.name = std::to_string(item); });
    list.SetCount(200);
    Frame();
    // The Frame after each push lets the list scroll and hand its rows other items before the next
    // step.
    for (int i = 0; i < 50; ++i) layers.Push(Key::Down, Device::Keyboard), Frame();
    EXPECT_EQ(window.focus->name, "50");
    for (int i = 0; i < 10; ++i) layers.Push(Key::Up, Device::Keyboard), Frame();
    EXPECT_EQ(window.focus->name, "40");
    const auto turn = [&](Key key, int pages) {
        for (int i = 0; i < pages; ++i) layers.Push(key, Device::Keyboard), Frame();
        return window.focus->name;
    };
    // The first variable is read before turn moves the focus. From 40, three pages must end
    // between 51 and 60, so a page is some four to six rows, about what the list shows at once.
    const int before = std::stoi(window.focus->name), after = std::stoi(turn(Key::PageOn, 3));
    EXPECT_TRUE(after > before + 10 && after < before + 21) << after;
    // Scrolling has to keep the focused row inside the visible part of the list.
    EXPECT_TRUE(list.Area().Has(window.focus->Area().Center()));
    // Far more pages than there are: the focus stops at the last item, and on the way back at the
    // first.
    EXPECT_EQ(turn(Key::PageOn, 50), "199");
    EXPECT_EQ(turn(Key::PageBack, 50), "0");
}

// The b column stands right beside the a column and reaches further down, so b5 is nearer to a2
// than the button in the far corner. Down must still lead from a2 to that button, not sideways
// into b.
TEST_F(InterfaceTest, GoingDownStaysInTheColumn) {
    Canvas& window = layers.Add<Canvas>(1, true);
    const auto addColumn = [&](float x, float high, std::initializer_list<const char*> names) {
        // Offsets count upwards, so -20 is 20 below the top edge.
        Stack& column = window.Add<Stack>(Place{kTopLeft, {x, -20}, {200, kFit}});
        for (const char* name : names)
            column.Add<Button>(Place{.size = {0, high}}, name).name = name;
    };
    addColumn(20, 90, {"a1", "a2"});
    addColumn(230, 40, {"b1", "b2", "b3", "b4", "b5"});
    window.Add<Button>(Place{kBottomRight, {-20, 20}, {200, 50}}, "done").name = "done";
    Frame();
    window.focus = *window.Find("a1");
    for (const char* next : {"a2", "done"}) {
        layers.Push(Key::Down, Device::Gamepad);
        EXPECT_EQ(window.focus->name, next);
    }
}

// Two panels stand at the left and right edges, with a row at the top and one at the bottom
// between them. Left and right cross from panel to panel, to the button nearest in height, while
// up and down reach the rows. Sideways from a row leads nowhere, as no panel is level with it.
TEST_F(InterfaceTest, GoingSidewaysLeadsToTheOppositePanel) {
    Canvas& window = layers.Add<Canvas>(1, true);
    const auto addRow = [&](Vec2 anchor, const char* name) {
        window.Add<Stack>(Place{anchor, {}, {700, 50}}, 0)
            .Add<Button>(Place{.size = {0, 0}}, name)
            .name = name;
    };
    const auto addPanel = [&](Vec2 anchor, float high, std::initializer_list<const char*> names) {
        Stack& panel = window.Add<Stack>(Place{anchor, {}, {200, kFit}}, 1, 10);
        for (const char* name : names)
            panel.Add<Button>(Place{.size = {0, high}}, name).name = name;
    };
    addRow(kTop, "tab");
    addRow(kBottom, "done");
    addPanel({0, 0.5f}, 100, {"a1", "a2", "a3", "a4", "a5"});
    addPanel({1, 0.5f}, 260, {"b1", "b2"});
    Frame();
    struct Way {
        const char* from;
        Key key;
        const char* to;
    };
    // The buttons in b are 260 high, so the middle of b1 is closer to that of a2 than to that of
    // a1; going left from b1 therefore ends on a2.
    for (const auto& [from, key, to] :
         {Way{"a1", Key::Right, "b1"}, Way{"a5", Key::Right, "b2"}, Way{"b1", Key::Left, "a2"},
          Way{"a1", Key::Up, "tab"}, Way{"b2", Key::Down, "done"}, Way{"tab", Key::Right, "tab"},
          Way{"done", Key::Left, "done"}}) {
        window.focus = *window.Find(from);
        layers.Push(key, Device::Gamepad);
        EXPECT_EQ(window.focus->name, to) << "from " << from;
    }
}

TEST_F(InterfaceTest, AWordLongerThanTheLineIsBroken) {
    // The 40 letters have no space to break at and are wider than 120, so Wrap has to cut within
    // the word.
    const std::string text = "To " + std::string(40, 'W') + " it is";
    for (const std::string_view line : Wrap(text, 18, 120))
        EXPECT_LE(TextWidth(line, 18), 120) << line;
}

TEST_F(InterfaceTest, LettersOfNoSizeHaveLinesToo) { // in a window that only just opens
    // Letters without width never fill a line, so only the line break in the text divides it.
    EXPECT_EQ(Wrap("Fresh melon bread!\nJust follow your nose.", 0, 100).size(), 2);
}

TEST_F(InterfaceTest, JapaneseLinesDoNotBeginWithAFullStop) {
    const std::string text = "日本の小さな学校の町。一日をどう過ごすかはあなたしだい。";
    // A letter is 27 wide here, so steps of 7 leave out no line length from 2 to 22 letters.
    for (float width = 60; width < 600; width += 7)
        for (const std::string_view line : Wrap(text, 18, width))
            EXPECT_FALSE(line.starts_with("。")) << width;
}

// The bars show where the lines should end. They are taken out, the text is wrapped, and the lines
// are joined with bars again for comparison. In the first case 8 letters would fit, but that would
// part 友達 from its を, so the line ends after the comma with 6.
TEST_F(InterfaceTest, JapaneseLinesEndWithPhrasesAndNotWithinWords) {
    constexpr float kLetters = 18, kWidth = 1.5f * kLetters; // without a font
    struct {
        int room; // for letters
        std::string lines;
    } const kCases[] = {
        {8, "授業に出る、|友達をつくる。"}, {8, "日本の小さな|学校の町"},
        {9, "町の|ジェットコースター"}, // a word as long as the line
        {7, "ぼくの|アイスクリーム"},       {6, "バス停で|お茶を飲む"},
        {6, "新しい|食べ物を|買った"},      {7, "放課後は|「桃組」の|アジトへ"},
        {5, "図書館を|ゆっくり|見て回る"},  {5, "教室まで|きゃっきゃ"},
    };
    for (const auto& [room, lines] : kCases) {
        std::string text = lines, found;
        std::erase(text, '|');
        // The extra 1 keeps a line that fits exactly from failing by a rounding error.
        for (const std::string_view line : Wrap(text, kLetters, kWidth * float(room) + 1))
            found.append(found.empty() ? "" : "|").append(line);
        EXPECT_EQ(found, lines);
    }
}

TEST_F(InterfaceTest, EachParagraphHasEvenLinesOfItsOwn) {
    const std::vector<std::string_view> lines = {"Full full full", "Word word ", "word on"};
    // A letter counts as 9 here, so 15.5 fit. The first paragraph has 14 and stays whole. In the
    // second, "Word word word" would fit too, but would leave "on" alone, so the break comes one
    // word earlier.
    EXPECT_EQ(Wrap("Full full full\nWord word word on", 18, 15.5f * 9), lines);
}

// Where a finger goes down decides whom it belongs to until it is lifted. The first begins beside
// the button and stays the game's even on top of it; the second begins on it and keeps it held
// after sliding off.
TEST_F(InterfaceTest, WhatBeginsBesideTheButtonsStaysTheGames) {
    std::string held;
    layers.Add<Canvas>().Add<TouchButton>(kCenter, Vec2{}, 100.0f, Icon::Jump, "Jump", theme.pink,
                                          [&](bool isDown) { held += isDown ? "down " : "up "; });
    Frame();
    EXPECT_FALSE(layers.Point(1, {100, 360}, true));
    EXPECT_FALSE(layers.Point(1, {640, 360}, true)) << "it looks around, across the button";
    EXPECT_TRUE(layers.Point(2, {640, 360}, true));
    EXPECT_TRUE(layers.Point(2, {100, 360}, true));
    EXPECT_EQ(held, "down ");
}

// The slider reaches from 440 to 840, so the first finger at 640 sets about 0.5. The second is
// used up but moves nothing, though 800 would mean about 0.9. The first then goes on to 480, about
// 0.1.
TEST_F(InterfaceTest, ASecondFingerDoesNotTearAtWhatTheFirstHolds) {
    float share = 0;
    layers.Add<Canvas>().Add<Slider>(Place{kCenter, {}, {400, 60}}, 0.0f,
                                     [&](float value) { share = value; });
    Frame();
    layers.Point(1, {640, 360}, true);
    EXPECT_TRUE(layers.Point(2, {800, 360}, true));
    EXPECT_TRUE(layers.Point(2, {810, 360}, true));
    EXPECT_NEAR(share, 0.5f, 0.01f);
    layers.Point(2, {810, 360}, false);
    layers.Point(1, {480, 360}, true);
    EXPECT_LT(share, 0.2f) << "the first one holds it still";
}

TEST_F(InterfaceTest, WhatDisappearsUnderAFingerIsLetGo) {
    std::string held;
    const auto hold = [&](bool isDown) { held += isDown ? "down " : "up "; };
    Canvas& touch = layers.Add<Canvas>();
    touch.Add<TouchButton>(kCenter, Vec2{}, 100.0f, Icon::Jump, "Jump", theme.pink, hold);
    Canvas& window = layers.Add<Canvas>(1, true);
    window.active = false;
    // Two ways to lose the button: its own canvas is switched off, or a modal window opens in
    // front. Flipping the flag does either, as the loop sets them to opposite values first.
    for (bool* const end : {&touch.active, &window.active}) {
        touch.active = true, window.active = false;
        Frame();
        layers.Point(1, {640, 360}, true);
        *end = !*end;
        Frame();
        // The "up" comes with the Frame, while the finger is still down; lifting it later must not
        // tell it a second time.
        EXPECT_EQ(std::exchange(held, {}), "down up ");
        layers.Point(1, {640, 360}, false);
        EXPECT_EQ(held, "");
    }
}

// Every step of the broken widget throws, from layout to drawing. The layers have to catch that
// for each widget alone, so the one added after it is still reached.
TEST_F(InterfaceTest, AFaultEndsOneWidgetAndCutsOffNoOther) {
    struct Broken : Widget {
        [[noreturn]] static void Fail() { throw std::runtime_error("whoever it shows has gone"); }
        void LayChildren() override { Fail(); }
        void Update(float) override { Fail(); }
        // Throws with a clip of one pixel still set, which must not stay in force for the next
        // widget.
        void Draw(Painter& p) override { p.Clip({{0, 0}, {1, 1}}), Fail(); }
        void DrawAbove(Painter&) override { Fail(); }
    };
    struct Next : Widget {
        using Widget::Widget;
        void Draw(Painter&) override { isDrawn = true; }
        bool isDrawn = false;
    };
    Canvas& canvas = layers.Add<Canvas>();
    canvas.Add<Broken>();
    const Next& next = canvas.Add<Next>(Place{kCenter, {}, {50, 50}});
    for (int i = 0; i < 5; ++i) Frame(); // it comes in softly
    Drawn();
    EXPECT_TRUE(next.isDrawn);
}

TEST_F(InterfaceTest, WhoeverTypesALongTextSeesItsEnd) {
    Canvas& canvas = layers.Add<Canvas>();
    // 50 letters are much wider than 150, so only a part of the text can be seen.
    TextField& field = canvas.Add<TextField>(Place{.size = {150, 40}}, std::string(50, 'a'));
    canvas.focus = &field;
    for (int i = 0; i < 5; ++i) Frame();
    ASSERT_TRUE(field.IsTyping());
    field.text.back() = 'b';
    const std::vector<float> before = Drawn();
    // No Frame runs between the two pictures, so they differ only if the last letter is among what
    // is drawn.
    field.text.back() = 'c';
    EXPECT_NE(Drawn(), before);
}
