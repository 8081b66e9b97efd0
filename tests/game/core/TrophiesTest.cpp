/*
 * Wins trophies in a running HUD and checks the rewards, the messages that announce them and the
 * rows of the list. The fixture adds the list and message managers to the world first, and the
 * tests then win trophies through one shared TrophyManager. What is on screen is read back from
 * the layers, so time has to pass between a change and the reading: OpenList lets three frames go
 * by, and the message test moves in seconds.
 */
#include "core/messages/Messages.h"
#include "core/trophies/CanvasTrophyManager.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "core/trophies/TrophyCheckMark.h"
#include "engine/render/Fonts.h"
#include "engine/store/Store.h"
#include "engine/ui/Lists.h"
#include "engine/ui/Painter.h"
#include "game/WithHud.h"

#include <imgui/imgui.h>

namespace {

using enum Trophy::ID;

class TrophiesTest : public HudTest {
protected:
    TrophiesTest() {
        CanvasTrophyManager::AddTo(game.world.Add("Window"));
        CanvasTrophyMessageManager::AddTo(game.world.Add("Message"));
    }
    void OpenList() {
        CanvasTrophyManager::Instance()->Show([] { CanvasTrophyManager::Instance()->Close(); });
        Frames(3);
    }
    // Of all rows, one screen after the other.
    template <class F> void ForEachText(F use) {
        // Eighty steps of 60 scroll 4800 in all, with a frame after each so that the list can
        // settle. The same row can be met in several steps, so what is passed in has to bear
        // repeats.
        auto* list = game.layers.Find<ui::List>("trophies");
        for (int i = 0; i < 80; ++i) {
            list->ForEach<ui::Text>(use);
            list->By(60);
            Frames(1);
        }
    }
    std::set<std::string> ShownNames() {
        std::set<std::string> names;
        ForEachText([&](ui::Text& text) {
            if (text.name == "name") names.insert(text.text);
        });
        return names;
    }

    // Bound before the constructor's body runs, so the instance must already exist once HudTest is
    // built.
    TrophyManager& trophies = *TrophyManager::Instance();
};

TEST_F(TrophiesTest, ATrophyIsWonOnceAndBringsItsReward) {
    const int before = status.Money;
    EXPECT_TRUE(trophies.MissionClear(GoutouLV4));
    EXPECT_EQ(status.Money, before + 50'000);
    EXPECT_NE(system.messages->messtr.back().find("50000"), std::string::npos);
    EXPECT_FALSE(trophies.MissionClear(GoutouLV4));
    EXPECT_EQ(status.Money, before + 50'000);
    EXPECT_FALSE(trophies.MissionClear(None) || trophies.MissionCheck(None));

    const float strength = status.ArmStrength;
    trophies.MissionClear(KickBox);
    EXPECT_EQ(status.ArmStrength, strength + 3);
}

TEST_F(TrophiesTest, EachMessageStaysForItsWholeTime) {
    trophies.MissionClear(AliceSmall);
    trophies.MissionClear(AliceLarge);
    // Both are won at once but shown in turn: the first is still there at 2.5 seconds, the second
    // at 3.5 and 5.5, and nothing at 6.5. That leaves about three seconds for each.
    Live(2.5f);
    EXPECT_EQ(Read("trophy won"), "Trophy [ Drink Me ] Complete!");
    Live(1);
    EXPECT_EQ(Read("trophy won"), "Trophy [ Eat Me ] Complete!");
    Live(2);
    EXPECT_NE(Read("trophy won"), "");
    Live(1);
    EXPECT_EQ(Read("trophy won"), "");
}

TEST_F(TrophiesTest, TheListKeepsSecretsAndLeavesOutWhatNobodyCanWin) {
    trophies.MissionClear(FindZeruvDuru);
    OpenList();
    EXPECT_EQ(Read("trophies won"), "1 / 61");
    const std::set<std::string> names = ShownNames();
    EXPECT_TRUE(names.contains("Hide-and-Seek Champion") && names.contains(" ? ? ? "));
    EXPECT_TRUE(names.contains("Octopus Mission")) << "the last one";
    EXPECT_FALSE(names.contains("Scrub-chan Roundup") || names.contains("UFO Mission 3"));
}

// Measured with real letters, which small windows round.
TEST_F(TrophiesTest, EveryHintStaysOnItsCard) {
    for (Trophy& each : trophies.trophys) each.Clear = true; // no secrets
    // Dear ImGui keeps its fonts in a context, so one has to exist before LoadFonts and outlast
    // the last measuring.
    ImGui::CreateContext();
    for (const float pixelsPerUnit : {0.75f, 1.f}) {
        ui::LoadFonts(FindFont().c_str(), pixelsPerUnit, "");
        for (const char* language : {"English", "Japanese"}) {
            Localize::Instance()->CurrentLanguage = language;
            OpenList();
            ForEachText([&](ui::Text& text) {
                const ui::Rect card = text.Within<ui::Button>()->Area(), area = text.Area();
                EXPECT_TRUE(area.max.y <= card.max.y && area.max.x <= card.max.x) << text.text;
            });
            Click("close");
        }
    }
    ImGui::DestroyContext();
}

TEST_F(TrophiesTest, AListThatThePlayerHasNotSeenYetIsMarkedAsNew) {
    // Older than the 1.033 that is stored once the list has been opened and closed, which is what
    // takes the mark away.
    game.store.Save("TrophyCheckedVer", "1.028");
    trophies.Created();
    ui::Canvas& canvas = game.layers.Add();
    canvas.Add<TrophyCheckMark>(ui::Place{});
    Frames(2);
    EXPECT_EQ(Read("new trophies"), "NEW!");
    OpenList();
    Click("close");
    EXPECT_EQ(Read("new trophies"), "");
    EXPECT_EQ(game.store.Load("TrophyCheckedVer", ""), "1.033");
}

} // namespace
