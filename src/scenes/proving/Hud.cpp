/*
 * Builds a clock card and the controls beside it, then refreshes the card each frame. BuildClock
 * names its two texts "sky" and "time", and Frame finds them by these names, so both places must
 * change together.
 */
#include "scenes/proving/Hud.h"

#include "engine/Game.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"
#include "kit/touch/TouchControls.h"
#include "scenes/proving/KeyHints.h"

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

} // namespace

void Hud::Created() {
    object->Add<Screen>([](Screen& screen) { screen.Build = BuildClock; });
    object->AddChild("Keys").Add<KeyHints>();
    AddTouchControls(*object, {"Jump", "Boost", "Action", "Fire", "Weapon"});
}

void Hud::Frame() {
    Canvas& canvas = object->Get<Screen>()->Canvas();
    const DayClock& clock = Game::Instance().clock;
    // Day lies strictly between 21600 and 64800 seconds: at six sharp, morning or evening, the
    // moon shows.
    const bool isDay = clock.Seconds > 6 * 3600 && clock.Seconds < 18 * 3600;
    canvas.Find<Text>("time")->text = clock.Text();
    canvas.Find<Text>("sky")->text = AsText(isDay ? Icon::Sun : Icon::Moon);
}
