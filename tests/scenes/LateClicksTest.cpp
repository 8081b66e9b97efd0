// A click that was meant for a window hits nobody, whatever window it was and however it has
// closed.
#include "TownLife.h"
#include "characters/CharacterStatus.h"
#include "props/items/ItemManager.h"

namespace {

class LateClicks : public TownLifeTest {
protected:
    // Holds a real control down for one frame and tells whether the game took it as the named
    // button. The release gets a frame of its own, so that the next call is a new press; each call
    // thus costs two frames.
    bool IsFelt(const char* control, const char* button) {
        game.input.Turn(control, 1);
        Frames(1);
        const bool isFelt = game.input.WasPressed(button);
        game.input.Turn(control, 0);
        Frames(1);
        return isFelt;
    }
    bool Strikes() { return IsFelt("Mouse Left", "Fire"); }
    // The friend is set 1.2 metres before the player, and five frames pass so that he can be
    // noticed before the button is pressed.
    void TalkToFriend() {
        Put({60, 0, -16}, 0);
        System().ChangeCharacter[0]->Get<CharacterController>()->SetPosition(
            Player().ToWorld({0, 0, 1.2f}));
        Frames(5);
        Press("Talk");
    }
    // Some windows cover the game and others stand beside it; either kind counts as open.
    bool IsInWindow() const { return game.layers.IsWindowOpen() || game.layers.IsBeside(); }
};

TEST_F(LateClicks, HitNobody) {
    // The button is copied into the inner function, which runs long after this call and its
    // parameter are gone.
    const auto press = [&](const char* button) { return [=, this] { Press(button); }; };
    const struct {
        const char* what;
        std::function<void()> open;
    } kWindows[] = {
        {"menu", press("Setting")},
        {"help", press("Help")},
        {"map", press("Radar")},
        {"trophies", press("Trophy")},
        {"save", press("Save")},
        {"items", press("Item")},
        {"studio", press("PoseMode")},
        {"talk", [&] { TalkToFriend(); }},
        {"shop",
         [&] {
             Put({-33, 0.12f, 18.6f}, 0), Press("Buy");
         }},
    };
    System().m_CharacterStatus->items->push_back(ItemManager::Instance()->Find("Onigiri"));
    // Nine windows, each closed once by a click and once by the Back key, since the two ways of
    // closing could differ in what they leave behind.
    for (const auto& [what, open] : kWindows)
        for (const bool byKey : {false, true}) {
            SCOPED_TRACE(what);
            open();
            ASSERT_TRUE(IsInWindow());
            if (byKey)
                game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            else
                Click("close");
            Frames(2);
            EXPECT_FALSE(IsInWindow());
            EXPECT_FALSE(Strikes());
            // With the 2 frames after closing and the 2 of the first try, the next press falls
            // into frame 60, two seconds after the window was closed.
            Frames(55);
            EXPECT_FALSE(Strikes()) << "two seconds later";
        }
}

TEST_F(LateClicks, BuyOneThingAfterTheOther) {
    System().m_CharacterStatus->Money = 9000;
    Put({-33, 0.12f, 18.6f}, 0);
    Press("Buy");
    Click("Teddy");
    // Four hasty clicks, each with its 2 frames and a pause of 15, fill 68 frames. The player has
    // not moved and still faces the keeper, so none of them may strike.
    for (int i = 0; i < 4; ++i, Frames(15)) EXPECT_FALSE(Strikes()) << "the keeper";
    Walk(0.2f);
    EXPECT_TRUE(Strikes()) << "whoever has walked on means it";
}

// The answer that closes the window sits on pad buttons which also fly and jump. Unlike the blow,
// these come back with time alone: not yet after 10 frames, but after some 30 more, without a step
// taken.
TEST_F(LateClicks, OneAnswerTooManyNeitherFliesNorJumps) {
    game.layers.device = ui::Device::Gamepad;
    for (const auto& [key, button] : {std::pair{"Pad B", "JetPack"}, {"Pad A", "Jump"}}) {
        SCOPED_TRACE(key);
        Press("Save");
        Click("saveHere");
        ASSERT_FALSE(IsInWindow());
        Frames(10);
        EXPECT_FALSE(IsFelt(key, button));
        Frames(30);
        EXPECT_TRUE(IsFelt(key, button)) << "a second later it is meant";
        // Lets the jump or flight just set off come to its end before the window is opened again.
        Frames(60);
    }
}

} // namespace
