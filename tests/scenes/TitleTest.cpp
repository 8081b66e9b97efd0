// From the title into the town and back, by the title's own buttons.
#include "Pad.h"
#include "ReachScene.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/start/BackToTitle.h"
#include "creator/CharaLook.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/store/Store.h"
#include "engine/ui/Panels.h"
#include "kit/characters/CharacterController.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Content.h"
#include "scenes/title/Extras.h"

#include <malloc.h>
#include <set>

namespace {

// Drives the title screen by its buttons or by a gamepad, waits for the town to load, and checks
// what a new, a continued or a failed game leaves behind. The fixture starts on the title;
// StartNewGame and Leave go to the town and back, and both wait in Reach, which also collects the
// progress bar's values. Slots and settings are read through the title's widgets and
// SettingManager::Chosen(), while System() is used only when the town is up.
constexpr int kBoy = 0, kGirl = 1;

class TitleTest : public PlayingTest {
protected:
    // The member content is constructed before this body runs, so it is there when the title is
    // loaded.
    TitleTest() {
        game.scenes.Load("Title");
        Frames(3);
    }

    // Hands ReachScene a callback that notes the progress bar's value if there is a bar. The set
    // drops repeats, so shown.size() tells how many different values were seen.
    void Reach(const std::string& scene) {
        ReachScene(*this, scene, [this] {
            if (const auto* bar = game.layers.Find<ui::Bar>("progress")) shown.insert(bar->value);
        });
    }
    void StartNewGame() {
        Click("title.new");
        Reach("velmaren");
    }
    // BackToTitle only asks for the change; Reach then waits until the title is there.
    void Leave() {
        BackToTitle();
        Reach("Title");
    }
    // A source that has the clip but is silent does not count.
    bool IsHeard(const std::string& clip) const {
        return std::ranges::any_of(game.world.FindAll<AudioSource>(), [&](AudioSource* source) {
            return source->Clip == clip && source->IsPlaying();
        });
    }
    // Compares whole lines: "4321" would not match a line that reads "￥4321". The widget must
    // exist, because the result of Find is used directly.
    bool Shows(const char* widget, const std::string& words) const {
        bool isShown = false;
        game.layers.Find(widget)->ForEach<ui::Text>(
            [&](ui::Text& line) { isShown |= line.text == words; });
        return isShown;
    }

    Content content{game};
    std::set<float> shown; // by the bar
};

using TitleSlow = TitleTest;

TEST_F(TitleSlow, NewGameBeginsOnMondayMorningHoweverLongTheTitleStood) {
    Live(60, 0.3f);
    EXPECT_TRUE(IsHeard("BGM_Title"));
    EXPECT_FALSE(CanClick("title.load"));
    StartNewGame();
    // Three different values mean that the bar moved on the way and did not just jump from start
    // to end.
    EXPECT_GE(shown.size(), 3u);
    EXPECT_EQ(game.clock.Text(), "Mon 07:21");
    EXPECT_FALSE(game.layers.IsWindowOpen());

    const Vec3 start = System().m_Character->Position();
    game.input.SetAxis("Vertical", 1);
    Live(1);
    EXPECT_GT(Length(System().m_Character->Position() - start), 0.5f);
}

TEST_F(TitleSlow, SavedGameIsShownContinuedAndNotStartedOverUnasked) {
    Click("slot2");
    StartNewGame();
    // Read before the amount is overwritten, because the fresh game at the end of this test must
    // begin with it again.
    const int pocketMoney = System().m_CharacterStatus->Money;
    // The girl is still the one played here, so the 4321 is hers. After the switch to the boy it
    // has to be looked up through ChangeCharacter[kGirl].
    System().m_CharacterStatus->Money = 4321;
    System().ChangeSelectCharacter(kBoy, true);
    SaveGameManager::Instance()->Save(2, true);
    Frames(5);
    Leave();
    EXPECT_TRUE(Shows("slot2", "￥4321"));
    Click("slot0");
    EXPECT_FALSE(CanClick("title.load"));
    Click("slot2");

    // The chosen slot holds a game, so a question comes first. The first answer declines, and the
    // save must still be there to load.
    Click("title.new");
    Click("answer1");
    Click("title.load");
    Reach("velmaren");
    EXPECT_EQ(System().m_CharaNum, kBoy);
    EXPECT_EQ(System().m_Character->tag, "Player");
    EXPECT_EQ(System().ChangeCharacter[kGirl]->Get<CharacterStatus>()->Money, 4321);

    Leave();
    // The creator leads back into the saved game: the boy is still played and the girl still has
    // her 4321, but her hair is now number 19.
    Click("title.creator");
    Reach("CharaMake");
    Click("make.Hair");
    Click("offer19");
    Click("make.start");
    Reach("velmaren");
    EXPECT_EQ(System().m_CharaNum, kBoy);
    EXPECT_EQ(System().ChangeCharacter[kGirl]->Get<CharacterStatus>()->Money, 4321);
    EXPECT_EQ(CharaLooks::Live()[kGirl].HairNum, 19);

    Leave();
    // This time the second answer agrees to start over, so the girl and her first pocket money are
    // back.
    Click("title.new");
    Click("answer2");
    Reach("velmaren");
    EXPECT_EQ(System().m_CharaNum, kGirl);
    EXPECT_EQ(System().m_CharacterStatus->Money, pocketMoney);
}

TEST_F(TitleSlow, WayBackWorksAgainAndAgainAndLeavesNothingBehind) {
    // Taken on the title before the first round; the count after each return must be exactly the
    // same.
    const size_t objects = game.world.CountAll().objects;
    const float step = game.time.StepSeconds;
    std::vector<size_t> memory;
    for (int round = 0; round < 6; ++round) {
        StartNewGame();
        EXPECT_EQ(game.clock.Text(), "Mon 07:21");
        // Moves the clock away from its start, so that "Mon 07:21" in the next round shows that it
        // really began anew.
        game.Jump(DayClock::kDay + At(14));
        Live(1);
        // Two settings are flipped, time is stopped and the step is shortened, to see that none of
        // this stays behind on the title or hinders the way there.
        SettingManager::Instance()->EnemyOFF = true;
        SettingManager::Instance()->GirlsON = false;
        game.time.Scale = 0;
        game.time.StepSeconds = 0.001f;

        const double left = System().clock->GameTime();
        BackToTitle();
        // Ten frames into the way out the town's clock is still there and must not have moved.
        // Leave then asks for the title a second time, so a repeated request has to work too.
        Frames(10);
        EXPECT_EQ(System().clock->GameTime(), left);
        Leave();
        // The town's managers are gone by now, which is why the settings are read through Chosen()
        // and not through Instance().
        EXPECT_FALSE(SystemManager::Instance());
        EXPECT_FALSE(SettingManager::Chosen().EnemyOFF);
        EXPECT_TRUE(SettingManager::Chosen().GirlsON);
        EXPECT_EQ(game.time.StepSeconds, step);
        EXPECT_TRUE(IsHeard("BGM_Title"));
        EXPECT_EQ(game.world.CountAll().objects, objects);
        const struct mallinfo2 heap = mallinfo2();
        // Bytes in use in the heap's arenas plus those in blocks that were mapped separately;
        // large allocations would be missed without the second number.
        memory.push_back(heap.uordblks + heap.hblkhd);
    }
    // Compares the sixth round with the fourth, so two further rounds together may add less than
    // 300,000 bytes.
    EXPECT_LT(memory.back(), memory[3] + 300'000); // the first rounds fill caches
}

TEST_F(TitleSlow, AGamepadAloneBeginsWalksTalksBuysAndComesBack) {
    Pad pad(game);
    pad.Choose("title.new");
    Reach("velmaren");
    Object& player = *System().m_Character;
    auto& body = *player.Get<CharacterController>();
    const Vec3 start = player.Position();
    pad.Walk(1);
    EXPECT_GT(Distance(player.Position(), start), 0.5f);

    constexpr Vec3 kBeach{60, -1, -245}, kTradingCompany{-33, 0.12f, 18.6f};
    body.SetPosition(kBeach);
    // Puts the other character 1.1 in front of the player again and again for 30 frames, so that
    // he is still within reach when the talk button is tapped.
    for (int i = 0; i < 15; ++i) {
        System().ChangeCharacter[0]->Get<CharacterController>()->SetPosition(
            player.ToWorld({0, 0, 1.1f}));
        pad.Frames(2);
    }
    pad.Tap(SDL_CONTROLLER_BUTTON_Y);
    pad.Choose("talk.Talk");
    pad.Choose("answer2");
    pad.Frames(30);
    EXPECT_FALSE(game.layers.IsWindowOpen());

    System().m_CharacterStatus->Money = 5000;
    body.SetPosition(kTradingCompany);
    pad.Frames(30);
    pad.Tap(SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    pad.Choose("HanatabaPink");
    // The bouquet costs 1500: 5000 - 1500 = 3500.
    EXPECT_EQ(System().m_CharacterStatus->Money, 3500);

    pad.Tap(SDL_CONTROLLER_BUTTON_START);
    pad.Choose("menu.toTitle");
    pad.Choose("answer2");
    Reach("Title");
}

TEST_F(TitleTest, TownThatCannotBeBuiltIsToldAndLeadsBackToTheTitle) {
    // Replaces the town's builder with one that gets halfway and then throws, so the failure comes
    // in the middle of loading and not at its start.
    game.scenes.Register("velmaren", [](Scene&) -> SceneBuild {
        co_yield 0.5f;
        throw std::runtime_error("no houses");
    });
    expectedErrors = 1;
    Click("title.new");
    Live(1);
    Reach("Title");
    // Only the end is compared; the message may put words of its own before the exception's text.
    EXPECT_TRUE(CanvasSerihuLongManager::Instance()->Schat.ends_with("no houses"));
    Click("close");
    EXPECT_TRUE(CanClick("title.new"));
}

TEST_F(TitleTest, SlotThatCannotBeReadSaysSoAndIsNeitherContinuedNorTakenUnasked) {
    // Leaves a lone entry for slot 0, so the slot is neither empty nor a game that can be read.
    // The title is loaded again to make it look at the slots anew.
    game.store.Save("day_Slot0", 3);
    game.scenes.Load("Title");
    Frames(3);
    EXPECT_TRUE(Shows("slot0", PreviewOf(0).why));
    EXPECT_TRUE(Shows("slot1", "Empty"));
    EXPECT_FALSE(CanClick("title.load"));
    Click("title.new");
    EXPECT_TRUE(CanClick("answer2"));
}

TEST_F(TitleTest, FingersAreAskedHowTheyLookAroundBeforeTheFirstGameAlone) {
    // A town that is finished at once; this test only needs to arrive there.
    game.scenes.Register("velmaren", [](Scene&) -> SceneBuild { co_return; });
    game.layers.device = ui::Device::Touch;
    Click("title.new");
    // Closing the question must start nothing, so the same button can be clicked again.
    Click("close");
    Click("title.new");
    Click("lookChoice.joystick");
    Reach("velmaren");
    EXPECT_TRUE(SettingManager::Chosen().Touch_LookJoyStickON);

    game.scenes.Load("Title");
    Frames(3);
    // Would not reach the town if the question came up a second time, since nothing here answers
    // it.
    StartNewGame();
}

TEST_F(TitleTest, BothWhoWaveAreInThePictureWhateverItsShape) {
    for (const Vec2 pixels : {Vec2{1280, 720}, {800, 600}, {720, 1280}}) {
        game.visibility.pixels = game.layers.pixels = pixels;
        Frames(2);
        for (const Waver* one : game.world.FindAll<Waver>()) {
            const Vec3 at =
                game.world.FindFirst<Camera>()->ScreenPoint(one->object->ToWorld({0, 1.3f, 0}));
            // Keeps a tenth of the width free on both sides: with 1280 pixels x must lie between
            // 128 and 1152, with 720 between 72 and 648.
            EXPECT_GT(at.x, 0.1f * pixels.x);
            EXPECT_LT(at.x, 0.9f * pixels.x);
        }
    }
}

TEST_F(TitleTest, GamepadChoosesASlotAndQuits) {
    const auto push = [&](std::initializer_list<ui::Key> keys) {
        // Two frames after each key let the interface handle one press before the next one
        // arrives.
        for (const ui::Key key : keys) game.layers.Push(key, ui::Device::Gamepad), Frames(2);
    };
    using enum ui::Key;
    push({PageBack});
    EXPECT_EQ(SettingManager::Chosen().Slot, 2);
    push({Back, Back});
    EXPECT_FALSE(game.hasQuit);
    push({Right, Right, Right, Accept, Right, Accept});
    EXPECT_TRUE(game.hasQuit);
}

} // namespace
