/*
 * Plays through the settings: choices are made by assignment, through the store or in the window,
 * then checked in the settings, the stored values and the picture quality. Start ends the running
 * program and begins another on the same store, so what outlives it has really been stored. Open
 * shows the window at a page, while Push and Step work its rows as a gamepad does. The fixture's
 * constructor calls Start itself, so a test begins in a running program with English chosen.
 */
#include "Playing.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/start/RuntimeInitializer.h"
#include "engine/store/Store.h"
#include "engine/ui/Lists.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Stepper.h"
#include "persistence/settings/MemorySave.h"
#include "persistence/settings/ResolutionManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/SystemSettingManager.h"
#include "persistence/settings/UniFPSCounter.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <set>

namespace {

using Quality = Settings::ResolutionQualityType;
using ui::Key;

class SettingsTest : public PlayingTest {
protected:
    SettingsTest() {
        game.store.Save("CurrentLanguage", "English");
        Start();
    }

    // The program ends, if it runs, and begins again with the same store.
    void Start(const std::function<void()>& meanwhile = [] {}) {
        // The old world goes first and meanwhile runs before the new beginning, so what it stores
        // is what the next program reads.
        game.world.Clear();
        meanwhile();
        RuntimeInitializer::InitializeBeforeSceneLoad();
        SystemSettingManager::AddTo(game.world.Add("Canvases"));
        Frames(2);
    }
    void Open(const char* page) {
        SystemSettingManager::Instance()->Show([this] { ++closings; });
        Frames(2);
        Click(page);
    }
    void Push(Key key, int times = 1) {
        for (int i = 0; i < times; ++i) game.layers.Push(key, ui::Device::Gamepad), Frames(2);
    }
    ui::Widget& Row(const char* name) { return *game.layers.Find(name); }
    // Puts the focus on the row itself instead of walking there, then pushes once for each step: 4
    // goes right four times, -4 left four times, 0 nowhere.
    void Step(const char* name, int steps) {
        Row(name).Within<ui::Canvas>()->focus = Row(name);
        Push(steps > 0 ? Key::Right : Key::Left, std::abs(steps));
    }
    // Looked up at each call, because Start builds the world anew and a reference kept from before
    // could belong to the program that ended.
    static SettingManager& Chosen() { return *SettingManager::Instance(); }

    SavedValues file = game.store.File("SystemSave.txt");
    int closings = 0;
};

TEST_F(SettingsTest, EveryOptionHasItsTextsAndComesBackIfItIsKept) {
    for (const Option& option : AllOptions()) {
        EXPECT_NE(Localize::FindKey(option.text), option.text);
        EXPECT_TRUE(option.IsValid(Settings{})) << option.tag;
        const std::vector<float>& steps = option.steps.values;
        // A yes or no becomes the opposite of its default and a row of steps takes its last value,
        // so that a lost value can be told from a kept one.
        if (option.Holds<bool>()) option.Choose(Chosen(), !option.Number(Settings{}));
        if (!steps.empty()) option.Choose(Chosen(), steps.back());
    }
    Chosen().ReportHost = "reports.example.org:8443";
    const Settings before = Chosen();
    Start();
    // What is not storable has to be back at its default, even if it was changed above.
    for (const Option& option : AllOptions())
        EXPECT_TRUE(option.IsSame(Chosen(), option.IsStorable() ? before : Settings{}))
            << option.tag;
    EXPECT_FALSE(CanvasSerihuLongManager::Instance()->IsOpen());
}

TEST_F(SettingsTest, WhatIsOfNoUseIsSetAsideAndToldOnceWhileTheRestStays) {
    Start([&] {
        file.Save("Slot", 3);
        file.Save("DisplayDistance", -5.f);
        file.Save("NumberOfStudents", 99);
        file.Save("ReportHost", "me@elsewhere/?");
        file.Save("Shadow", "perhaps");
        game.store.Save("mResolutionQuality", 4);
        file.Save("CameraSpeedX", 0.3f);
    });
    expectedErrors = 1; // the store's, about the text in place of a yes or no
    Settings expected;
    expected.CameraSpeedX = 0.3f;
    EXPECT_TRUE(expected == Chosen());
    const std::string told = CanvasSerihuLongManager::Instance()->Schat;
    EXPECT_NE(told.find("Draw distance"), told.npos) << told;
    EXPECT_EQ(told.find("Look speed"), told.npos) << told;
    Start();
    // The first start has cleared away what was of no use, so the second has nothing to tell; the
    // damaged text is kept under a name of its own.
    EXPECT_EQ(CanvasSerihuLongManager::Instance()->Schat, "");
    EXPECT_EQ(file.Load("Shadow (damaged)", ""), "perhaps");
}

TEST_F(SettingsTest, OnlyChangesAreWrittenAndAFailedLargerSaveLosesNone) {
    Chosen().RoomLight = false;
    // The throw comes after SaveSystem but still inside the larger save, which then has to drop
    // what was written.
    const auto fail = [] { Chosen().SaveSystem(), throw std::runtime_error("disk"); };
    EXPECT_THROW(game.store.SaveTogether(fail), std::runtime_error);
    EXPECT_FALSE(file.Has("RoomLight"));
    // RoomLight went through SaveSystem once already. Were it marked as written then, nothing
    // would be saved here and the choice would be lost.
    EXPECT_TRUE(Chosen().SaveSystem());
    EXPECT_FALSE(file.Load("RoomLight", true));
    EXPECT_FALSE(file.Has("Shadow"));
    // Back at its default, and without a call to SaveSystem: the false in the file still has to be
    // overwritten before the next program reads it.
    Chosen().RoomLight = true;
    Start();
    EXPECT_TRUE(Chosen().RoomLight);
}

TEST_F(SettingsTest, WhatAnotherWindowHasChosenMeanwhileStays) {
    // Written behind the back of the running program, which still holds the old values. If it
    // saved everything it holds, these would be undone.
    file.Save("Shadow", false);
    file.Save("RoomLight", false);
    game.store.Save("VolumeSE", 0.25f);
    game.store.Save("CurrentLanguage", "Japanese");
    Chosen().Trees = false;
    SoundManager::Instance()->volume.voice = 0.5f;
    Open("set.screen");
    // Two clicks leave RoomLight as this window had it, but they are a choice, so it wins over the
    // false in the file.
    Click("RoomLight"), Click("RoomLight"); // chosen here, and later than there
    Start();
    EXPECT_FALSE(Chosen().Shadow);
    EXPECT_TRUE(Chosen().RoomLight);
    EXPECT_FALSE(Chosen().Trees);
    EXPECT_EQ(SoundManager::Instance()->volume.se, 0.25f);
    EXPECT_EQ(SoundManager::Instance()->volume.voice, 0.5f);
    EXPECT_TRUE(Localize::IsJapanese());
}

TEST_F(SettingsTest, ClosingKeepsTheChoices) {
    Open("set.screen");
    Click("Shadow");
    Click("TextureHalf");
    Click("close");
    EXPECT_EQ(closings, 1);
    EXPECT_FALSE(game.layers.IsWindowOpen());
    EXPECT_FALSE(file.Load("Shadow", true));
    EXPECT_TRUE(file.Load("TextureHalf", false));
}

TEST_F(SettingsTest, QuittingWithTheWindowOpenKeepsLanguageAndVolumes) {
    Open("set.general");
    Click("language");
    EXPECT_EQ(game.layers.Find<ui::Button>("set.sound")->label, "音");
    Click("set.sound");
    Step("set.se", -4);
    // Nothing has clicked close, so the choices must not depend on it to be stored.
    Start();
    EXPECT_TRUE(Localize::IsJapanese());
    EXPECT_NEAR(SoundManager::Instance()->volume.se, 0.8f, 1e-4f);
}

TEST_F(SettingsTest, StepsEndAtTheirBounds) {
    // The cases share one program, so a row goes on from where an earlier case left it:
    // DisplayDistance steps from 140 to 210, then nine steps left end at 50. ShadowAngle falls to
    // the right: ten steps reach 1, and two back show 8.
    const struct {
        const char *page, *row;
        int steps;
        const char* shown;
    } kCases[] = {
        {"set.screen", "DisplayDistance", 1, "210m"}, {"set.screen", "DisplayDistance", -9, "50m"},
        {"set.screen", "ShadowAngle", 10, "1"},       {"set.screen", "ShadowAngle", -2, "8"},
        {"set.people", "ChatSize", -30, "10"},        {"set.camera", "CameraSpeedX", 30, "1"},
        {"set.camera", "SmoothCameraMove", 20, "0.2"}};
    Chosen().SmoothCamera = true;
    for (const auto& each : kCases) {
        Open(each.page);
        Step(each.row, each.steps);
        EXPECT_EQ(game.layers.Find<ui::Stepper>(each.row)->value, each.shown) << each.row;
    }
    // The last case has left the camera page open. CameraSpeedX falls from 1 to 0.14, while the
    // smoothness has to outlast the new start.
    Click("CameraSpeedReset");
    EXPECT_EQ(game.layers.Find<ui::Stepper>("CameraSpeedX")->value, "0.14");
    Start();
    EXPECT_FLOAT_EQ(Chosen().SmoothCameraTurn(), 0.18f) << "kept with the smoothness it belongs to";
}

TEST_F(SettingsTest, AFingerStepsOnlyOnTheMinusAndThePlus) {
    Open("set.screen");
    const auto& row = *game.layers.Find<ui::Stepper>("DisplayDistance");
    const auto tap = [&](Vec2 at) {
        game.layers.Point(1, at, true), game.layers.Point(1, at, false), Frames(1);
        return Chosen().DisplayDistance;
    };
    // From 140 the minus leads to 100, a touch 40 and 20 in from the row's corner changes nothing,
    // and the plus leads back to 140.
    EXPECT_EQ(tap(row.less.Area().Center()), 100);
    EXPECT_EQ(tap(row.Area().min + Vec2{40, 20}), 100);
    EXPECT_EQ(tap(row.more.Area().Center()), 140);
}

TEST_F(SettingsTest, AGamepadGoesThroughEveryRowOfEveryPageAndSeesIt) {
    Open("set.general");
    const ui::Canvas& canvas = *Row("set.general").Within<ui::Canvas>();
    std::set<std::string> seen;
    for (int page = 0; page < 8; ++page, Push(Key::PageOn)) {
        ui::Scroll& view = *canvas.focus->Within<ui::Scroll>();
        // Down is pushed once for each reachable row, so the focus and ForEach go side by side; a
        // row that the gamepad skips or meets out of order fails the check of the names.
        view.Children()[0]->ForEach<ui::Control>([&](ui::Control& row) {
            if (!row.IsReachable()) return;
            EXPECT_EQ(canvas.focus->name, row.name);
            EXPECT_TRUE(view.Area().Has(row.Area().Center())) << row.name;
            seen.insert(row.name);
            Push(Key::Down);
        });
    }
    EXPECT_TRUE(seen.contains("FPS_Visible") && seen.contains("UITransparent"));
    EXPECT_FALSE(seen.contains("HideUIFlag")) << "only in town";
    Push(Key::Back);
    EXPECT_EQ(closings, 1);
}

TEST_F(SettingsTest, TheHostTakesOnlyLettersOfAHost) {
    Open("set.buttons");
    EXPECT_FALSE(CanClick("ReportPage"));
    Row("ReportHost").Within<ui::Canvas>()->focus = Row("ReportHost");
    Frames(1);
    // The space, the @ and あ are refused and the backspace takes the x away, which leaves a.org.
    for (const char* typed : {"a", " ", ".", "@", "あ", "o", "r", "x", "\b", "g"})
        game.layers.Type(typed);
    EXPECT_EQ(Chosen().ReportHost, "a.org");
    Frames(1);
    EXPECT_TRUE(CanClick("ReportPage"));
}

TEST_F(SettingsTest, LettersForAGamepadLieOverTheWindowAndAreTakenAsTyped) {
    Open("set.buttons");
    Row("ReportHost").Within<ui::Canvas>()->focus = Row("ReportHost");
    Push(Key::Accept);
    for (const char* key : {"a", "@", ".", "1"}) Click(std::string("letter") + key);
    EXPECT_EQ(Chosen().ReportHost, "a.1");
    Push(Key::Back);
    EXPECT_EQ(Chosen().ReportHost, "") << "who goes back has written nothing";
    EXPECT_TRUE(CanClick("ReportHost"));
}

TEST_F(SettingsTest, TheCreditsLieOverTheWindow) {
    Open("set.general");
    Click("credits");
    EXPECT_FALSE(CanClick("language"));
    Push(Key::Back);
    EXPECT_TRUE(CanClick("language"));
}

TEST_F(SettingsTest, TheMemorySaverHalvesTexturesAndGivesEverythingBack) {
    const ResolutionManager resolution(Chosen(), {1280, 8000});
    const Settings before = Chosen();
    Open("set.general");
    Click("MemorySave");
    EXPECT_TRUE(resolution.Quality(1280).hasHalfTextures);
    EXPECT_TRUE(Chosen().LoadCar_Kyukyusya && !Chosen().LoadCar_MinivanPatrol);
    Click("set.screen");
    EXPECT_FALSE(CanClick("TextureHalf"));
    // One car that is loaded and one that is not tell the levels apart: Kyukyusya is gone at 1,
    // PatoCar at 0.
    MemorySaveSet(Chosen(), 1);
    EXPECT_TRUE(Chosen().LoadCar_PatoCar && !Chosen().LoadCar_Kyukyusya);
    MemorySaveSet(Chosen(), 0);
    EXPECT_TRUE(Chosen().LoadCar_CompactMyCar && !Chosen().LoadCar_PatoCar);
    Click("set.general");
    Click("MemorySave");
    // Compares the whole settings, so the two levels set in between must not have replaced what
    // was remembered from before the saver.
    EXPECT_TRUE(before == Chosen());
}

TEST_F(SettingsTest, WhatWasChosenBeforeTheMemorySaverComesBackDaysLater) {
    Chosen().NumberOfStudents = Settings::HowMany::Few;
    Chosen().TextureHalf = true;
    Open("set.general");
    Click("MemorySave");
    // The saver has put Normal in place of Few. What it replaced has to be stored too, or the new
    // start would lose it.
    EXPECT_EQ(Chosen().NumberOfStudents, Settings::HowMany::Normal);
    Start();
    Open("set.general");
    Click("MemorySave");
    EXPECT_EQ(Chosen().NumberOfStudents, Settings::HowMany::Few);
    EXPECT_TRUE(Chosen().TextureHalf);
}

TEST_F(SettingsTest, TheScreenDecidesWhichQualitiesThereAre) {
    const ResolutionManager resolution(Chosen(), {1600, 8000});
    Open("set.screen");
    Step("mResolutionQuality", 1);
    EXPECT_EQ(Chosen().mResolutionQuality, Quality::High);
    EXPECT_EQ(resolution.Quality(1600).resolution, 1);
    EXPECT_FALSE(resolution.Quality(1600).hasHalfTextures);
    Step("mResolutionQuality", -2);
    EXPECT_EQ(resolution.Quality(1600).resolution, 0.5f);
    EXPECT_TRUE(resolution.Quality(1600).hasHalfTextures);
}

TEST_F(SettingsTest, LittleMemoryChangesOnlyWhatThePlayerHasNotChosen) {
    // Building the manager is enough to apply its choices. The border lies between 2649, which
    // leaves MemorySave off, and 2648.
    ResolutionManager(Chosen(), {1920, 2649});
    EXPECT_FALSE(Chosen().MemorySave);
    ResolutionManager(Chosen(), {1920, 2648});
    EXPECT_EQ(Chosen().mResolutionQuality, Quality::Middle);
    Chosen().mResolutionQuality = Quality::High;
    Start();
    ResolutionManager(Chosen(), {1920, 2648});
    EXPECT_EQ(Chosen().mResolutionQuality, Quality::High);
    EXPECT_TRUE(Chosen().MemorySave);
}

TEST_F(SettingsTest, ASlowComputerLosesItsShadowsUnlessThePlayerInsists) {
    // Captures nothing and asks for Chosen again, so it serves after Start as well. Forty notes of
    // half a second are 20 seconds at two pictures a second.
    const auto afterSlowSeconds = [] {
        ResolutionManager resolution(Chosen(), {1920, 8000});
        for (int i = 0; i < 40; ++i) resolution.Note(0.5f);
        return resolution.Quality(1280);
    };
    EXPECT_FALSE(afterSlowSeconds().hasShadows);
    EXPECT_FALSE(Chosen().Shadow);
    Chosen().Shadow = true;
    Start();
    const PictureQuality quality = afterSlowSeconds();
    EXPECT_TRUE(quality.hasShadows);
    EXPECT_EQ(quality.resolution, 0.5f);
}

TEST_F(SettingsTest, WhatThePlayerChoosesStaysAlsoWhereItIsWhatTheGameHadChosen) {
    ResolutionManager(Chosen(), {1920, 8000});
    Open("set.screen");
    // Off and on again, then a step left and one right: the values end where they were, but from
    // here on they count as the player's.
    Click("Shadow");
    Click("Shadow");
    Step("mResolutionQuality", -1);
    Step("mResolutionQuality", 1);
    Start();
    ResolutionManager resolution(Chosen(), {1920, 8000});
    for (int i = 0; i < 40; ++i) resolution.Note(0.5f);
    EXPECT_TRUE(resolution.Quality(1920).hasShadows);
    EXPECT_EQ(resolution.Quality(1920).resolution, 1);
    EXPECT_EQ(resolution.Quality(3840).resolution, 0.5f); // the highest is 1920 pixels wide
}

TEST_F(SettingsTest, TheCounterCountsDrawnPicturesAlsoInAPause) {
    game.time.Scale = 0;
    Chosen().FPS_Visible = true;
    // Every second turn draws: 20 pictures in 40 / 35 = 1.14 seconds are 17.5 a second, shown as
    // 17. Scale is 0, so the counter has to go by the seconds it is given.
    for (int turn = 0; turn < 40; ++turn)
        UniFPSCounter::Instance()->Note(1 / 35.f, turn % 2), Frames(1);
    EXPECT_EQ(game.layers.Find<ui::Text>("frame rate")->text, " 17");
    Chosen().FPS_Visible = false;
    // No frame comes in between, so Note itself has to take the text away.
    UniFPSCounter::Instance()->Note(0, true);
    EXPECT_FALSE(CanClick("frame rate"));
}

} // namespace
