/*
 * Checks that a Screen ties its canvas to the object that carries it. The fixture makes one object
 * with a lamp and a screen, and the first Advance lets the screen build its toggle. The toggle's
 * handler finds the lamp through the screen's own object, so the lamp shows what a press has done
 * and to which object.
 */
#include "engine/ui/Screen.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"

#include <gtest/gtest.h>

namespace {

struct Lamp : ComponentOf<Lamp> {
    bool isOn = false;
};

// A switch on the screen for the lamp on the same object.
void BuildSwitch(Screen& screen) {
    screen.Canvas().isModal = true;
    screen.Canvas().Add<ui::Toggle>(ui::Place{}, "Lamp", ui::Icon::Sun, false,
                                    [&](bool on) { screen.object->Get<Lamp>()->isOn = on; });
}

class ScreenTest : public testing::Test {
protected:
    ScreenTest() {
        // The log is shared by all tests, and one of them counts its errors.
        ForgetLog();
        object.Add<Lamp>();
        object.Add<Screen>([](Screen& screen) { screen.Build = BuildSwitch; });
        game.Advance(0.1f);
    }
    static ui::Toggle& SwitchOf(Object& object) {
        return *object.Get<Screen>()->Canvas().Children()[0]->Within<ui::Toggle>();
    }
    Game game;
    Object& object = game.world.Add("wall");
};

TEST_F(ScreenTest, LivesWithItsObject) {
    game.time.Scale = 0;
    EXPECT_TRUE(SwitchOf(object).Press()) << "also while the game's time stands still";
    EXPECT_TRUE(object.Get<Lamp>()->isOn);

    // Closing leaves the toggle there but out of reach; making the object active opens the screen
    // again.
    object.Get<Screen>()->Close();
    EXPECT_FALSE(SwitchOf(object).Press());
    EXPECT_FALSE(game.layers.IsWindowOpen());
    object.SetActive(true);
    EXPECT_TRUE(SwitchOf(object).Press());

    // The Ref turns empty once the object is gone.
    const Ref<ui::Toggle> toggle = SwitchOf(object);
    object.Destroy();
    game.Advance(0.1f);
    EXPECT_FALSE(toggle);
    EXPECT_FALSE(game.layers.IsWindowOpen());
}

TEST_F(ScreenTest, EveryCopyHasItsOwnCanvas) {
    // The copy must build a toggle bound to its own lamp, or this would switch the first one.
    Object& copy = game.world.Copy(object);
    SwitchOf(copy).Set(true);
    EXPECT_TRUE(copy.Get<Lamp>()->isOn);
    EXPECT_FALSE(object.Get<Lamp>()->isOn);
}

TEST_F(ScreenTest, AFaultyHandlerIsToldAndThePlayGoesOn) {
    object.Get<Lamp>()->Destroy();
    ui::Toggle& toggle = SwitchOf(object);
    // The lamp is destroyed, so the handler fails; the press still counts, and one error is
    // logged.
    toggle.onChange = [lamp = Ref<Lamp>(object.Get<Lamp>())](bool on) { lamp->isOn = on; };
    EXPECT_TRUE(toggle.Press());
    EXPECT_EQ(LogTotal().errors, 1);
}

TEST_F(ScreenTest, PromptsNameTheKeyOfTheDeviceInUse) {
    game.input.LoadBindings("data/keys.tsv");
    const auto& prompt =
        object.Get<Screen>()->Canvas().Add<ui::Prompt>(game.layers, ui::Place{}, "{Action} Open");
    using ui::Device;
    const std::pair<Device, const char*> cases[] = {{Device::Keyboard, "\1E\2 Open"},
                                                    {Device::Gamepad, "\1X\2 Open"},
                                                    {Device::Touch, "\1Action\2 Open"}};
    // Touch has no key to name, so the action's own name stands there.
    for (const auto& [device, text] : cases) {
        game.layers.device = device;
        game.Advance(0.1f);
        EXPECT_EQ(prompt.text, text);
    }
}

} // namespace
