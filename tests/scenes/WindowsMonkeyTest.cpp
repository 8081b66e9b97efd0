// Somebody who presses whatever can be pressed, also twice in a frame, never loses the game.
#include "ReachScene.h"
#include "Town.h"
#include "core/controls/Controls.h"
#include "kit/characters/CharacterController.h"

namespace {

class WindowsMonkeySlow : public TownTest {
protected:
    void PressAnyWidget() {
        std::vector<ui::Widget*> reachable;
        if (ui::Canvas* front = game.layers.Front())
            front->ForEach([&](ui::Widget& w) {
                if (w.TakesInput() && w.IsReachable()) reachable.push_back(&w);
            });
        if (!reachable.empty()) chance.OneOf(reachable)->Press();
    }
    void PressAnything() {
        constexpr const char* kButtons[] = {"Setting", "Save", "Help",   "Talk", "Action",
                                            "TimePlus", "Fire", "Weapon", "Zoom", "Item",
                                            "Put", "Buy", "Jump", "ChangeCharacter"};
        const char* button = chance.OneOf(kButtons);
        if (!game.layers.IsWindowOpen())
            game.input.Press(button), game.input.Release(button);
        else if (chance.Chance(0.7f))
            PressAnyWidget();
        else
            game.layers.Push(ui::Key(chance.Range(0, 9)), ui::Device::Keyboard);
    }
    // So that there is somebody to talk to.
    static void BringCompany() {
        const Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
        other.Get<CharacterController>()->SetPosition(System().m_Character->ToWorld({0, 0, 1.2f}));
    }
    bool IsInTown() const { return game.world.ActiveScene().name == "velmaren"; }

    Random chance{5};
};

TEST_F(WindowsMonkeySlow, WithoutAWindowTimeRunsAndTheControlsAreThere) {
    int framesWithoutWindow = 0, checks = 0;
    for (int frame = 0; frame < 20'000; ++frame) {
        if (!IsInTown()) {
            ReachScene(*this, "Title");
            game.scenes.Load("velmaren");
            Frames(2);
        }
        if (frame % 100 == 0) BringCompany();
        while (chance.Chance(0.3f)) PressAnything();
        Frames(1);
        framesWithoutWindow = game.layers.IsWindowOpen() ? 0 : framesWithoutWindow + 1;
        if (framesWithoutWindow < 3 || !IsInTown()) continue;
        ++checks;
        ASSERT_EQ(game.time.Scale, 1) << frame;
        ASSERT_TRUE(System().controls->AreGiven()) << frame;
    }
    EXPECT_GT(checks, 1000);
}

} // namespace
