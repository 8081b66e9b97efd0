/*
 * Works the menu and its windows by clicks, keys, a finger and a gamepad, and checks that time,
 * controls and focus come back as they were. The fixture loads a scene and lets it settle; the
 * small proving ground does for general behaviour, while tests of travel, cars, homes and
 * invasions load the town. A test opens a window by a named button, clicks widgets by name, and
 * then reads labels, the clock or the player. Two states recur: playing, with time running,
 * controls given and no window open, and paused, with time stopped and controls taken. Input needs
 * frames to take effect, so steps are followed by some. Warps are tested here too, both called
 * directly and chosen from the menu.
 */
#include "core/menus/Menus.h"
#include "Pad.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "core/television/AdsManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Stepper.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/saves/SavedGame.h"
#include "scenes/Content.h"

namespace {

class MenusTest : public PlayingTest {
protected:
    // The content is a member and thus ready before this body runs, so the scene can be loaded
    // here. The five frames let it start before a test touches it.
    explicit MenusTest(const char* scene = "proving-ground") {
        game.scenes.Load(scene);
        Frames(5);
    }
    // Counts as typed on a keyboard, which matters to texts that name keys by the device in use.
    // The two frames let the windows react.
    void Push(ui::Key key) {
        game.layers.Push(key, ui::Device::Keyboard);
        Frames(2);
    }
    // Focus belongs to the canvas around the widget, so that is where it is set. The widget has to
    // exist.
    void Focus(const char* name) {
        ui::Widget& widget = *game.layers.Find(name);
        widget.Within<ui::Canvas>()->focus = widget;
    }
    // Not the opposite of IsPaused: a window that takes the controls but lets time run is neither
    // playing nor paused.
    bool IsPlaying() const {
        return game.time.Scale == 1 && System().controls->AreGiven() && !game.layers.IsWindowOpen();
    }
    bool IsPaused() const { return game.time.Scale == 0 && !System().controls->AreGiven(); }
    std::string TextOf(const char* name) const { return game.layers.Find<ui::Text>(name)->text; }
    std::string Page() const { return game.layers.Find<ui::Stepper>("pages")->value; }
    // Asks anew at each call, so after a change of character it gives the new one. Keep a
    // reference if the former one is still needed.
    static Object& Player() { return *System().m_Character; }

    Content content{game};
};

struct TownMenusTest : MenusTest {
    TownMenusTest() : MenusTest("velmaren") {}
};

TEST_F(MenusTest, EachWindowOfTheMenuKeepsThePauseAndLeadsBackToIt) {
    Press("Setting");
    EXPECT_FALSE(CanClick("menu.home") || CanClick("menu.travel")); // this scene has no such places
    for (const char* tile :
         {"menu.trophies", "menu.help", "menu.save", "menu.settings", "menu.toTitle"}) {
        SCOPED_TRACE(tile);
        // A click need not move the focus. It is set first, so that the check after the way back
        // shows that the menu kept it.
        Focus(tile);
        Click(tile);
        // The menu counts as open although its tiles are out of reach behind the window.
        EXPECT_FALSE(CanClick("menu.resume"));
        EXPECT_TRUE(IsPaused() && System().menus->IsOpen());
        Push(ui::Key::Back);
        EXPECT_TRUE(IsPaused() && CanClick(tile));
        EXPECT_EQ(game.layers.Front()->focus->name, tile);
    }
    for (const char* tile : {"menu.status", "menu.weather"}) { // one pauses by itself, one does not
        Focus(tile);
        Click(tile);
        // Only the controls are checked, since time stands still in just one of these two windows.
        // Back in the menu both have to be stopped again.
        EXPECT_FALSE(System().controls->AreGiven());
        Push(ui::Key::Back);
        EXPECT_TRUE(IsPaused() && CanClick(tile));
        EXPECT_EQ(game.layers.Front()->focus->name, tile);
    }
    Push(ui::Key::Back);
    EXPECT_TRUE(IsPlaying());
    EXPECT_FALSE(System().menus->IsOpen());
}

// The player closes the program, and then rather stays.
TEST_F(MenusTest, WhoeverStaysFindsTimeAsItWas) {
    const auto openByMenu = [&](const char* tile) {
        // The tile is captured by value, because the returned function is called long after
        // openByMenu has ended.
        return [=, this] { Press("Setting"), Click(tile); };
    };
    const struct {
        const char* what;
        std::function<void()> open;
        // What leads out of the window; only whoever is knocked out has another button than
        // "close".
        const char* close = "close";
    } kWindows[] = {
        {"menu", [&] { Press("Setting"); }},
        {"weather", openByMenu("menu.weather")},
        {"status", openByMenu("menu.status")},
        {"studio", [&] { Press("PoseMode"); }},
        {"frozen studio", [&] { Press("PoseMode"), Click("edit.freeze"); }},
        {"television", [&] { AdsManager::Instance()->PlayMovieReward({}); }},
        {"reward", [&] { System().messages->ItemGetMessageShow("A medal"), Frames(60); }},
        {"knocked out", [&] { Player().Get<Health>()->InstantDeath(), Frames(120); }, "down.wake"},
    };
    for (const auto& [what, open, close] : kWindows) {
        SCOPED_TRACE(what);
        open();
        ASSERT_TRUE(CanClick(close));
        // The length of a step is compared as well as the scale, so a window that changes how time
        // passes has to get back its own pace, not just any running time.
        const auto now = [&] {
            return std::tuple(game.time.Scale, game.time.StepSeconds,
                              System().controls->AreGiven());
        };
        const auto before = now();
        Menus::CloseProgram();
        Frames(2);
        // The question stops time even over windows that let it run, which is why the state before
        // it had to be noted.
        EXPECT_EQ(game.time.Scale, 0);
        Click("answer3");
        Frames(10);
        EXPECT_EQ(now(), before);
        for (int i = 0; i < 3 && CanClick(close); ++i) Click(close); // some lead back to the menu
        // Time for what still runs out after the last window, before play has to be back to
        // normal.
        Frames(60);
        EXPECT_TRUE(IsPlaying());
    }
}

TEST_F(MenusTest, AGamepadAloneSavesAndChangesSettings) {
    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_START);
    EXPECT_TRUE(IsPaused());
    pad.Choose("menu.settings");
    pad.Tap(SDL_CONTROLLER_BUTTON_RIGHTSHOULDER);
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    pad.Choose("menu.save");
    pad.Choose("saveHere");
    Frames(30);
    EXPECT_TRUE(IsPlaying());
    // Nothing but the pad was used, so a filled first slot proves that the whole way can be gone
    // without keys or mouse.
    EXPECT_TRUE(SavedGame(0).state() != SavedGame::State::Empty);
}

TEST_F(MenusTest, SkippingAheadShowsTheNewTime) {
    Press("Setting");
    Click("menu.time");
    Click("menu.time");
    EXPECT_TRUE(TextOf("menu.now").ends_with("Monday 08:40")) << TextOf("menu.now");
    EXPECT_TRUE(IsPaused());
}

TEST_F(MenusTest, SkippingGoesOnWhileItsTileIsHeld) {
    // The clock counts seconds, here 28,800 for 08:00 on Monday.
    game.clock.Seconds = 8 * 3600;
    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_START);
    Focus("menu.time");
    pad.Hold(SDL_CONTROLLER_BUTTON_A);
    pad.Frames(60);
    pad.Hold(SDL_CONTROLLER_BUTTON_A, false);
    const double reached = game.clock.Seconds;
    // One press is one skip, so getting past 10:00 within 60 frames takes repeated skips from the
    // held button.
    EXPECT_GT(reached, 10 * 3600) << "several lessons on";
    pad.Frames(30);
    // Compared exactly: after the release not even the clock's own running may move it, since the
    // menu pauses.
    EXPECT_EQ(game.clock.Seconds, reached);
}

TEST_F(MenusTest, SkippingStopsInTheMorning) {
    game.clock.Seconds = 22 * 3600;
    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_START);
    Focus("menu.time");
    pad.Hold(SDL_CONTROLLER_BUTTON_A);
    // Held far longer than the night needs, so the skipping has to stop by itself at 07:30.
    pad.Frames(300);
    EXPECT_TRUE(TextOf("menu.now").ends_with("Tuesday 07:30")) << TextOf("menu.now");
    pad.Hold(SDL_CONTROLLER_BUTTON_A, false);
    // The stop holds only for the press that reached the morning. A new one goes on to 08:40.
    pad.Tap(SDL_CONTROLLER_BUTTON_A);
    EXPECT_TRUE(TextOf("menu.now").ends_with("Tuesday 08:40")) << TextOf("menu.now");
}

TEST_F(MenusTest, SkippingStopsInTheMorningThatTheFirstPressReaches) {
    // 7.35 hours are 07:21, so the very first skip already reaches 07:30. The held button must not
    // carry on from there.
    game.clock.Seconds = 7.35 * 3600;
    Pad pad(game);
    pad.Tap(SDL_CONTROLLER_BUTTON_START);
    Focus("menu.time");
    pad.Hold(SDL_CONTROLLER_BUTTON_A);
    pad.Frames(60);
    EXPECT_TRUE(TextOf("menu.now").ends_with("Monday 07:30")) << TextOf("menu.now");
}

TEST_F(MenusTest, AfterASaveTheGameGoesOn) {
    Press("Setting");
    Click("menu.save");
    Click("saveHere");
    // No step back is needed after the save: it closes its own window and the menu behind it.
    EXPECT_TRUE(IsPlaying());
    EXPECT_FALSE(System().menus->IsOpen());
}

TEST_F(MenusTest, TheWayToTheTitleLeadsOverAQuestion) {
    Press("Setting");
    Click("menu.toTitle");
    Click("answer2");
    Frames(120);
    // The manager goes with the scene, so nothing after this point may ask System() or Player().
    EXPECT_FALSE(SystemManager::Instance());
    EXPECT_TRUE(game.world.FindScene("Title"));
}

TEST_F(MenusTest, WhoSavesOnTheWayToTheTitleFindsTheirDayAgain) {
    Press("Setting");
    Click("menu.toTitle");
    Click("answer1");
    // Waits until either the window for saving is there or the game has already left for the
    // title, at most 120 frames. Asking the manager keeps the loop from going on after the scene
    // has gone.
    for (int i = 0; i < 120 && !CanClick("saveHere") && SystemManager::Instance(); ++i) Frames(1);
    if (CanClick("saveHere")) Click("saveHere"); // the slot held nothing of this game yet
    Frames(150);
    EXPECT_TRUE(game.world.FindScene("Title"));
    EXPECT_TRUE(SavedGame(0).state() != SavedGame::State::Empty);
}

TEST_F(MenusTest, AnotherTakesTheLeadButNotWhoHasFallen) {
    // Keeps hold of the first character, because Player() means somebody else after the change
    // below.
    const Object& girl = Player();
    Press("Setting");
    Click("character0");
    EXPECT_EQ(System().m_CharaNum, 0);
    EXPECT_TRUE(IsPlaying());
    const Vec3 start = Player().Position();
    // Taking the lead has to include the controls: the new character must walk by the same input.
    game.input.SetAxis("Vertical", 1);
    Frames(15);
    EXPECT_GT(Distance(Player().Position(), start), 0.5f);

    girl.Get<Health>()->InstantDeath();
    Press("Setting");
    EXPECT_FALSE(CanClick("character1"));
}

TEST_F(MenusTest, WhatWouldDoNothingIsNotOffered) {
    Press("Setting");
    ASSERT_TRUE(CanClick("menu.edit"));
    Click("menu.trophies");
    EXPECT_FALSE(CanClick("invasion1")) << "here is nobody to invade";
    Push(ui::Key::Back);
    Push(ui::Key::Back);
    Player().Get<Health>()->InstantDeath();
    Frames(120);
    Push(ui::Key::Back); // from the question how to go on
    ASSERT_TRUE(CanClick("menu.resume"));
    EXPECT_FALSE(CanClick("menu.edit") || CanClick("character1")) << "nobody poses who sees stars";
    game.clock.Seconds = 9 * 3600;
    // Noted before the finger goes down, and in pixels, as Point expects them.
    const Vec2 tile = game.layers.PixelsOf(*game.layers.Find("menu.time")).Center();
    game.layers.Point(1, tile, true);
    Frames(60);
    game.layers.Point(1, tile, false);
    Frames(2);
    // From 09:00 to past 11:00 under one held finger, although the menu changes while time goes
    // by.
    EXPECT_GT(game.clock.Seconds, 11 * 3600) << "the tile has gone from under the finger";
    // With those hours gone the player has recovered, and the open menu has to offer again what it
    // withheld above.
    EXPECT_TRUE(CanClick("menu.edit") && CanClick("character1")) << "is up again by now";
}

TEST_F(MenusTest, HelpTurnsRoundNamesThePlayersKeysAndRemembersItsPage) {
    Press("Help");
    EXPECT_TRUE(IsPaused());
    Push(ui::Key::Left);
    // Left from the first page goes round to the last. Right then returns to the first, and PageOn
    // leads to the second, which names keys.
    EXPECT_EQ(Page(), "14 / 14");
    Push(ui::Key::Right);
    Push(ui::Key::PageOn);
    // Names of keys stand between the characters \1 and \2 in the text, so this finds the key and
    // not just the word.
    EXPECT_NE(TextOf("help").find("\1Space\2"), std::string::npos) << TextOf("help");
    // Changing the device alone has to rewrite the open page; a single frame is allowed for it.
    game.layers.device = ui::Device::Gamepad;
    Frames(1);
    EXPECT_NE(TextOf("help").find("\1A\2"), std::string::npos);

    Push(ui::Key::Back);
    EXPECT_TRUE(IsPlaying());
    Press("Help");
    EXPECT_EQ(Page(), "2 / 14");
}

TEST_F(MenusTest, AWarpEndsSittingAndTheFigureIsThereAtOnce) {
    Sit& sit = *Player().Get<Sit>();
    SitObject& seat = *game.world.FindFirst<SitObject>();
    // One unit in front of the seat, along its own axes, so it works however the seat is turned.
    Player().Get<CharacterController>()->SetPosition(seat.object->ToWorld(Vec3{0, 0, 1}));
    sit.SetSitObject(&seat);
    sit.StartAbility();
    Frames(150);
    ASSERT_TRUE(sit.isSat);

    const Object& point = game.world.Add("There", {40, 0, -16});
    Warp(point);
    // A single frame, so sitting, head and camera must follow the warp at once and not glide
    // there. The head gets 2 units of room, as it is above the point, and the camera 6, as it
    // keeps its distance.
    Frames(1);
    EXPECT_FALSE(sit.m_Active || System().isCharacterSitting());
    EXPECT_LT(Distance(System().m_CharacterStatus->Headtrm->Position(), point.Position()), 2);
    EXPECT_LT(Distance(System().cameras->m_CameraController->object->Position(), point.Position()),
              6);
}

TEST_F(MenusTest, WhoHasToppledGetsUpWhereTheWarpLeads) {
    Player().Get<RagdollGenerater>()->RagdollON(2);
    Frames(30);
    const Object& point = game.world.Add("There", {40, 0, -16});
    Warp(point);
    Frames(180);
    EXPECT_TRUE(Ability::CanAct(Player()));
    EXPECT_LT(Distance(Player().Position(), point.Position()), 2);
}

TEST_F(MenusTest, AWarpEndsBesideAWallOrAPersonAtItsPoint) {
    // A pillar right on the point to warp to; the frame after it lets physics know of it before
    // the warp looks for room.
    game.world.Add("Pillar", {40, 1.5f, -16}).Add<BoxCollider>().Size = {0.8f, 3, 0.8f};
    Frames(1);
    for (const Vec3 taken : {Vec3{40, 0, -16}, System().ChangeCharacter[0]->Position()}) {
        Warp(game.world.Add("There", taken));
        // Measured on the level only: the player has to stand one unit beside what takes the
        // point, whether wall or person.
        EXPECT_NEAR(Length(Level(Player().Position() - taken)), 1, 0.1f);
    }
}

TEST_F(TownMenusTest, WhoeverCallsForNoInvasionIsBackAtTheTrophies) {
    Press("Trophy");
    for (const char* invasion : {"invasion1", "invasion2"}) {
        Click(invasion);
        // The question takes the place of the trophies, so the button that called it must be out
        // of reach until the way back.
        EXPECT_TRUE(CanClick("answer1") && !CanClick(invasion));
        Push(ui::Key::Back);
        EXPECT_TRUE(IsPaused() && CanClick(invasion));
    }
    Push(ui::Key::Back);
    EXPECT_TRUE(IsPlaying());
}

TEST_F(TownMenusTest, WindowsShowWhatIsNewEachTimeTheyOpen) {
    constexpr const char* kHideout = "桃組に入る";
    // Goes back until no window is left, so each opening begins from play and has to build its
    // window anew.
    const auto open = [&](const char* tile) {
        while (game.layers.IsWindowOpen()) Push(ui::Key::Back);
        Press("Setting");
        Click(tile);
    };
    open("menu.travel");
    EXPECT_FALSE(CanClick(kHideout));
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Momogumi);
    open("menu.travel");
    EXPECT_TRUE(CanClick(kHideout));

    constexpr const char* kCar = "set.car.CompactMyCar";
    open("menu.cars");
    // A copy, since the click changes the label. The new wording must be gone when the window is
    // opened again.
    const std::string name = game.layers.Find<ui::Button>(kCar)->label;
    Click(kCar);
    EXPECT_NE(game.layers.Find<ui::Button>(kCar)->label, name);
    open("menu.cars");
    EXPECT_EQ(game.layers.Find<ui::Button>(kCar)->label, name);
}

TEST_F(TownMenusTest, WindowsOpenOnWhatWasUsedLastButNeverOnTheirCross) {
    const auto opensOn = [&](const char* tile) {
        Press("Setting");
        Click(tile);
        Frames(20);
        Push(ui::Key::PageOn); // keys need a start
        return game.layers.Front()->focus->name;
    };
    opensOn("menu.cars");
    Focus("close");
    // Leaves the window by its cross, which is thus what was used last. The next opening must
    // still begin elsewhere.
    Push(ui::Key::Accept);
    Push(ui::Key::Back);
    EXPECT_NE(opensOn("menu.cars"), "close");
    Focus("set.car.CompactMyCar");
    // Once to get out of the cars and once out of the menu, so that the button opens it from play
    // again.
    Push(ui::Key::Back);
    Push(ui::Key::Back);
    EXPECT_EQ(opensOn("menu.cars"), "set.car.CompactMyCar");
}

TEST_F(TownMenusTest, EveryDestinationHasGroundToStandOn) {
    Press("Setting");
    Click("menu.travel");
    // The names are gathered first, because each click below closes the window that holds the
    // tiles.
    std::vector<std::string> places;
    game.layers.Find("place.school")->Within<ui::Canvas>()->ForEach([&](ui::Widget& tile) {
        if (tile.name.starts_with("place.")) places.push_back(tile.name);
    });
    const auto isWarp = [](const auto& point) { return point->name.starts_with("warp."); };
    // Compares counts, so a new warp point without a tile, or a tile without a point, fails here.
    EXPECT_EQ(std::ssize(places),
              std::ranges::count_if(game.world.Find("Points")->Children(), isWarp));

    for (const std::string& place : places) {
        SCOPED_TRACE(place);
        const Vec3 left = Player().Position();
        Click(place);
        const Vec3 arrived = Player().Position();
        Frames(20);
        EXPECT_TRUE(IsPlaying());
        // Measured from the place before, so two neighbours in the list have to lie more than 10
        // units apart.
        EXPECT_GT(Distance(arrived, left), 10);
        // Over 20 frames the player may move by less than 0.2 units: a point in the air or in a
        // wall would let them fall or be pushed away.
        EXPECT_LT(Distance(Player().Position(), arrived), 0.2f);
        EXPECT_TRUE(Player().Get<CharacterController>()->m_Grounded);
        Press("Setting");
        Click("menu.travel");
    }
}

TEST_F(TownMenusTest, EverybodyGoesHomeToWhereTheirDayBeganAndTheirBedIs) {
    for (int i = 0; i < 5; ++i) {
        SCOPED_TRACE(i);
        const Object* start = game.world.Find("Points")->Child("player[" + std::to_string(i) + "]");
        System().ChangeSelectCharacter(i, true);
        Frames(5);
        Press("Setting");
        Click("menu.home");
        Frames(20);
        const Vec3 home = Player().Position();
        // Home need not be the starting point itself, but has to lie within 25 units of it, and
        // some bed within 25 units of home.
        EXPECT_LT(Distance(home, start->Position()), 25);
        const std::vector<SleepObject*> beds = game.world.FindAll<SleepObject>();
        EXPECT_TRUE(std::ranges::any_of(
            beds, [&](const auto* bed) { return Distance(bed->object->Position(), home) < 25; }));
    }
}

} // namespace
