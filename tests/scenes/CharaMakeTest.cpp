// The creator, as its player goes through it: from the title, by its own buttons.
#include "Pad.h"
#include "ReachScene.h"
#include "characters/clothes/Cloth.h"
#include "core/canvas/PictureTile.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/start/LoadGameManager.h"
#include "creator/CharaMakeManager.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Controls.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "scenes/Content.h"

#include <csignal>
#include <sys/resource.h>
#include <thread>

namespace {

// A disk can be full.
struct OnDisk {
    ~OnDisk() { std::filesystem::remove_all(folder); }

    // mkdtemp writes the final name over the X's and creates the folder, so it needs a string that
    // can be changed. The lambda lets the member stay const all the same.
    const std::filesystem::path folder = [] {
        std::string name = std::filesystem::temp_directory_path() / "creator-XXXXXX";
        return std::filesystem::path(mkdtemp(name.data()));
    }();
};

// The order of the bases matters. OnDisk comes before Playing, so the folder exists when the game
// is given its path, and it is removed only after the game has been destroyed.
class CharaMakeTest : public testing::Test, OnDisk, public Playing {
protected:
    CharaMakeTest() : Playing(Game::Options{.saves = folder}) {
        // An empty scene under the name that the start button leads to, so that a test can arrive
        // there without a town.
        game.scenes.Register("velmaren", [](Scene&) -> SceneBuild { co_return; });
        game.scenes.Load("Title");
        Frames(3);
        Open();
    }

    void Open() {
        Click("title.creator");
        Reach("CharaMake");
    }
    void Reach(const std::string& scene) { ReachScene(*this, scene); }
    static CharaMakeManager& Stage() { return *CharaMakeManager::Instance(); }
    // Lists hold only what can be seen of them, and begin with what is worn.
    void Choose(const char* category, int offer) {
        Click(category);
        Click("offer" + std::to_string(offer));
    }
    // Deletes what is in the field one character at a time, since typing only adds to it.
    void Type(const char* name) {
        auto& field = *game.layers.Find<ui::TextField>("name");
        while (!field.text.empty()) field.Type("\b");
        field.Type(name);
    }
    static Object& Figure() { return *Stage().object->GetBelow<Animator>()->object; }

    Content content{game};
};

TEST_F(CharaMakeTest, BothAreAsThePlayerHasLeftThem) {
    Choose("make.Hair", 13);
    Click("color13");
    Choose("make.Glasses", 2);
    Type("Momo");
    const CharaLook girl = Stage().Look();
    EXPECT_EQ(girl.HairNum, 13);
    EXPECT_EQ(girl.HairColor, 13);
    EXPECT_EQ(girl.GlassesNum, 2);

    Click("make.Gender");
    EXPECT_NE(game.layers.Find<ui::TextField>("name")->text, "Momo");
    Choose("make.Face", 4);
    const CharaLook boy = Stage().Look();
    Click("make.title");
    Reach("Title");

    // Forgets the looks in memory, so those that the creator shows next must have been read from
    // what was saved.
    CharaLooks::Live() = {};
    Open();
    EXPECT_EQ(Stage().Look(), girl);
    EXPECT_EQ(game.layers.Find<ui::TextField>("name")->text, "Momo");
    Click("make.Gender");
    EXPECT_EQ(Stage().Look(), boy);
    Click("make.start");
    Reach("velmaren");
    EXPECT_EQ(CharaLooks::Live()[CharaMakeManager::kGirl], girl);
    // The boy was on show when start was clicked, so he is played first, while the girl's look is
    // kept beside his.
    EXPECT_EQ(LoadGameManager::Instance()->FirstPlayed, CharaMakeManager::kBoy);
}

TEST_F(CharaMakeTest, GameFromTheTitleBeginsAsWhoWasDesignedLast) {
    Click("make.Gender");
    Click("make.title");
    Reach("Title");
    Click("title.new");
    Reach("velmaren");
    EXPECT_EQ(LoadGameManager::Instance()->FirstPlayed, CharaMakeManager::kBoy);
}

// Makes writing fail as on a full disk, for as long as it lives, by limiting the size of files to
// one byte. Only the soft limit is lowered; the hard one stays as it was, which lets the
// destructor raise the limit again without special rights.
struct FullDisk {
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &room);
        // Writing beyond the limit raises this signal, which would end the process by default.
        // Ignored, it leaves the write to fail with an error that the game can report.
        signal(SIGXFSZ, SIG_IGN);
        const rlimit full{1, room.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &room); }
    rlimit room{};
};

TEST_F(CharaMakeTest, WhatCannotBeSavedIsNotLost) {
    Choose("make.Hair", 15);
    for (const char* wayOut : {"make.title", "make.start"}) {
        {
            // The disk is full only within this block. The checks after it and the next way out
            // find room again.
            const FullDisk full;
            Click(wayOut);
            Live(2, 0.1f);
        }
        EXPECT_EQ(game.world.ActiveScene().name, "CharaMake") << wayOut;
        EXPECT_TRUE(CanvasSerihuLongManager::Instance()->IsOpen()) << wayOut;
        Click("close");
    }
    Click("make.title");
    Reach("Title");
    Open();
    EXPECT_EQ(Stage().Look().HairNum, 15);
}

TEST_F(CharaMakeTest, AFullDiskKeepsNobodyInTheCreator) {
    const FullDisk full;
    // The first click only reports the failure, the second asks, and the answer leaves without
    // saving. Until that answer the creator must stay open.
    for (const auto& [wayOut, scene] :
         {std::pair("make.title", "Title"), std::pair("make.start", "velmaren")}) {
        Choose("make.Hair", 15);
        Click(wayOut);
        Live(1, 0.1f);
        Click("close");
        Click(wayOut);
        Live(1, 0.1f);
        EXPECT_EQ(game.world.ActiveScene().name, "CharaMake") << "unasked";
        Click("answer2");
        Reach(scene);
        if (scene == std::string("velmaren")) break;
        Click("close"); // the title tells of the disk, too
        Open();
    }
}

TEST_F(CharaMakeTest, HelmetLeavesNoRoomForGlassesSaysSoAndIsSeenOnTheTitle) {
    Choose("make.Glasses", 2);
    ASSERT_TRUE(Stage().Change(LookPart::Cloth, int(Cloth::Sentai)));
    // The list of glasses is still open, so this tries to put a pair on over the helmet.
    Click("offer1");
    EXPECT_EQ(CanvasSystemMassageManager::Instance()->textMes, Localize::FindKey("Can not equip"));
    EXPECT_EQ(Stage().Look().GlassesNum, 0);
    Click("make.title");
    Reach("Title");
    Frames(3);
    EXPECT_EQ(CharaLooks::Live()[CharaMakeManager::kGirl].ClothNum, int(Cloth::Sentai));
}

TEST_F(CharaMakeTest, HairIsOfferedWithTheClothesInTheirColours) {
    using Picture = std::shared_ptr<const TextureData>;
    // The picture is a protected member. A pointer to it may be formed through a derived class,
    // and then works on a plain PictureTile too.
    struct Shown : PictureTile { // whose picture a test may see
        static Picture Of(const PictureTile& tile) { return tile.*&Shown::picture_; }
    };
    // Waits up to 1000 times 5 milliseconds for another picture. If none comes it returns the old
    // one, and the caller's assertion fails instead of the test hanging.
    const auto next = [&](const Picture& last) { // they are painted in the background
        Picture now = last;
        for (int i = 0; i < 1000 && now == last; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Frames(1);
            if (const auto* tile = game.layers.Find<PictureTile>("offer13")) now = Shown::Of(*tile);
        }
        return now;
    };
    ASSERT_TRUE(Stage().Change(LookPart::Cloth, int(Cloth::SeihukuA)));
    Click("make.Hair");
    const Picture before = next(nullptr);
    ASSERT_TRUE(before);
    Stage().ChangeColor(LookPart::Cloth, 0, Palette().begin()->first);
    const Picture after = next(before);
    ASSERT_NE(after, before);
    // A new picture could still look the same, so the pixels are compared as well as the pointers.
    EXPECT_NE(after->rgba, before->rgba);
}

TEST_F(CharaMakeTest, BlanksAloneAreNoName) {
    const std::string own = Stage().Name();
    // The plain space, the wide one and the no-break space each count as blank.
    for (const char* blanks : {" ", "　　", " \u00A0"}) {
        Type(blanks);
        EXPECT_EQ(Stage().Name(), own);
        EXPECT_EQ(game.layers.Find<ui::TextField>("name")->text, "") << "nothing looks written";
    }
}

TEST_F(CharaMakeTest, OnAGamepadOnlyTheLastButtonTakesTheNameThatIsWritten) {
    Type("秋津");
    Pad pad(game);
    // Of the two characters the first erase leaves one, two blanks follow, and the second erase
    // takes one of them away. So the name written is the first character and one blank, and only
    // "done" may hand it over.
    const auto write = [&] {
        game.layers.device = ui::Device::Gamepad;
        game.layers.Find<ui::TextField>("name")->Press();
        pad.Frames(2);
        Click("erase"), Click("blank"), Click("blank"), Click("erase");
    };
    write();
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    EXPECT_EQ(Stage().Name(), "秋津");
    write();
    Click("done");
    EXPECT_EQ(Stage().Name(), "秋 ");
    EXPECT_EQ(game.layers.Find<ui::TextField>("name")->text, "秋 ");
}

TEST_F(CharaMakeTest, FingersFindEachColourOnATablet) {
    // A screen 203 millimetres wide with 1024 pixels: 7 millimetres are about 35 of them. The
    // smaller side of the button has to exceed that.
    constexpr float kFinger = 7, kPixel = 203.f / 1024; // millimetres
    game.layers.pixels = {1024, 768};
    game.layers.device = ui::Device::Touch;
    Click("make.Hair");
    Frames(1);
    const Vec2 size = game.layers.PixelsOf(*game.layers.Find("color13")).Size() * kPixel;
    EXPECT_GT(std::min(size.x, size.y), kFinger);
}

TEST_F(CharaMakeTest, GamepadAloneDressesTurnsAndLeaves) {
    Pad pad(game);
    pad.Choose("make.Hair");
    pad.Choose("offer19");
    EXPECT_EQ(Stage().Look().HairNum, 19);
    // Here the button only goes back from the list to its category. Pressed at the end, with no
    // list open, it leaves the creator.
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    EXPECT_EQ(game.layers.Front()->focus->name, "make.Hair");
    const float yaw = Figure().Angles().y;
    pad.Turn(0.5f);
    EXPECT_GT(std::abs(Figure().Angles().y - yaw), 30);
    pad.Choose("make.Gender");
    EXPECT_EQ(Stage().CharaNum, CharaMakeManager::kBoy);
    pad.Tap(SDL_CONTROLLER_BUTTON_B);
    Reach("Title");
}

} // namespace
