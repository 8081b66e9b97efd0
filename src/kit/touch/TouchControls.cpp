/*
 * Builds a canvas with a stick and the buttons asked for, and passes what fingers do on to Input
 * as axes. A button's name ties it all together: it picks the row in kSpots, names the axis and
 * names the control on the canvas. The canvas is filled only when the screen calls Build, which
 * may be after AddTouchControls has returned.
 */
#include "kit/touch/TouchControls.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/objects/Object.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Screen.h"

using namespace ui;

namespace {

// In the units of a screen 800 wide and 450 high.
struct Spot {
    // Must match the name that Input uses, letter for letter.
    std::string_view button;
    const char* label;
    Icon icon;
    // The offset counts from the corner with y upwards, so it is negative under the top edge and
    // positive above the bottom one.
    Vec2 corner, offset;
    float size;
    // A pointer into the theme, as each row only refers to its colours.
    const Paint* paint;
};

constexpr Spot kSpots[] = {
    {"Setting", "Menu", Icon::Menu, kTopLeft, {30, -38.6f}, 46, &theme.pink},
    {"Radar", "Map", Icon::Map, kTopLeft, {105, -49}, 46, &theme.green},
    {"Trophy", "Trophies", Icon::Trophy, kTopLeft, {169, -49}, 46, &theme.yellow},
    {"Help", "Help", Icon::Help, kTopLeft, {232.4f, -49}, 46, &theme.blue},
    {"Save", "Save", Icon::Save, kTopRight, {-258, -27.7f}, 40, &theme.blue},
    {"Fire", "Attack", Icon::Attack, kBottomRight, {-142, 152}, 78, &theme.pink},
    {"Jump", "Jump", Icon::Jump, kBottomRight, {-171, 50}, 64, &theme.blue},
    {"Weapon", "Change weapon", Icon::Weapon, kBottomRight, {-75.8f, 69.8f}, 54, &theme.dark},
    {"Action", "Action", Icon::Action, kBottomRight, {-41.5f, 183.7f}, 60, &theme.yellow},
    {"Boost", "Run", Icon::Boost, kBottomRight, {-240, 50}, 50, &theme.orange},
    {"Talk", "Talk", Icon::Talk, kBottomRight, {-39.6f, 264.2f}, 60, &theme.green},
    {"Zoom", "Aim", Icon::Aim, kBottomRight, {-302.4f, 42.1f}, 50, &theme.dark},
    {"JetPack", "Jet pack", Icon::JetPack, kBottomRight, {-240, 112}, 50, &theme.orange},
    {"Item", "Items", Icon::Bag, kBottomRight, {-112, 244}, 50, &theme.purple},
};

void AddButton(ui::Canvas& canvas, const Spot& spot) {
    // Holds its own copy of the name, for the button calls this long after AddButton has ended.
    const auto hold = [button = std::string(spot.button)](bool isDown) {
        Game::Instance().input.SetAxis(button, isDown);
    };
    canvas
        .Add<TouchButton>(spot.corner, spot.offset, spot.size, spot.icon, spot.label, *spot.paint,
                          hold)
        .name = spot.button;
}

void AddStick(ui::Canvas& canvas) {
    const auto move = [](Vec2 way) {
        Game::Instance().input.SetAxis("Horizontal", way.x);
        Game::Instance().input.SetAxis("Vertical", way.y);
    };
    // A square of 120 units, set 30 in from the left and from the bottom.
    canvas.Add<Stick>(Place{kBottomLeft, {30, 30}, {120, 120}}, move).name = "Move";
}

} // namespace

Screen& AddTouchControls(Object& to, const std::vector<std::string>& buttons) {
    return to.Add<Screen>([&](Screen& screen) {
        screen.Device = Screen::With::Touch;
        // Captured by value: the caller's list may be gone by the time this runs.
        screen.Build = [buttons](Screen& self) {
            ui::Canvas& canvas = self.Canvas();
            canvas.order = 1;
            // The offsets and sizes in kSpots are measured in these units, so the two have to
            // change together.
            canvas.units = {800, 450};
            AddStick(canvas);
            for (const std::string& button : buttons) {
                // A name without a row is logged once and left out, while the other buttons still
                // appear.
                const auto spot = std::ranges::find(kSpots, button, &Spot::button);
                if (spot == std::end(kSpots))
                    LogWarningOnce("touch " + button, "no place for a touch button " + button);
                else
                    AddButton(canvas, *spot);
            }
        };
    });
}
