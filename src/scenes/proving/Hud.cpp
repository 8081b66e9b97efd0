#include "scenes/proving/Hud.h"

#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"
#include "kit/touch/TouchControls.h"

using namespace ui;

namespace {

void BuildClock(Screen& screen) {
    Panel& card = screen.Canvas().Add<Panel>(Place{kTopRight, {-20, -16}, {232, 58}});
    card.columns = 0;
    card.padding = {18, 8};
    card.Add<Text>(Place{.anchor = kLeft}, AsText(Icon::Sun), Ink{30, theme.yellow.bottom}).name =
        "sky";
    card.Add<Text>(Place{.anchor = kLeft}, "", Ink{theme.title}).name = "time";
}

void BuildKeys(Screen& screen) {
    Stack& keys = screen.Canvas().Add<Stack>(Place{kBottomRight, {-24, 20}, {460, kFit}}, 1, 4);
    for (const char* line : {"Walk  \1W A S D\2", "Jump  {Jump}", "Run  {Boost}", "Use  {Fire}",
                             "Change  {ChangeCharacter}"})
        keys.Add<Prompt>(Game::Instance().layers, Place{.anchor = kRight, .size = {0, kFit}}, line,
                         Outlined(theme.body))
            .align = 1;
}

} // namespace

void Hud::Created() {
    object->Add<Screen>([](Screen& screen) { screen.Build = BuildClock; });
    object->Add<Screen>([](Screen& screen) {
        screen.Device = Screen::With::NoTouch;
        screen.Build = BuildKeys;
    });
    AddTouchControls(*object, {"Jump", "Boost", "Action", "Fire", "Weapon"});
}

void Hud::Frame() {
    Canvas& canvas = object->Get<Screen>()->Canvas();
    const DayClock& clock = Game::Instance().clock;
    const bool isDay = clock.Seconds > 6 * 3600 && clock.Seconds < 18 * 3600;
    canvas.Find<Text>("time")->text = clock.Text();
    canvas.Find<Text>("sky")->text = AsText(isDay ? Icon::Sun : Icon::Moon);
}
