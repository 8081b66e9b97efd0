/*
 * Makes the studio's side panels and the rows in them. Rows are given functions to read and change
 * a value, and are named by their text key, not the translated label, so the name is the same in
 * every language.
 */
#include "editor/Rows.h"

#include "engine/ui/Lists.h"

using namespace ui;

namespace studio {
namespace {

constexpr float kTabs = 92, kWaysOut = 84; // units that they take, with the panel's ribbon
constexpr float kEdge = 16, kValueWidth = 56;

} // namespace

Stack& AddPanel(Widget& to, float side, const char* title, Icon icon, const Paint& paint,
                float width) {
    // The tabs take 8 units more than the ways out, so the middle moves by half of that, -4, while
    // the height gives up all 176.
    const float middle = (kWaysOut - kTabs) / 2;
    // The offset points inwards from either side: 16 for side 0, -16 for side 1, and none for 0.5.
    Widget& room = to.Add<Widget>(
        Place{{side, 0.5f}, {kEdge - 2 * kEdge * side, middle}, {width, -kTabs - kWaysOut}});
    Panel& panel =
        room.Add<Panel>(Place{{side, 0.5f}, {}, {0, kFit}}, Localize::FindKey(title), icon, paint);
    panel.padding = {14, 30};
    panel.gap = 6;
    return panel;
}

StepsRow::StepsRow(const char* text, std::function<std::string()> shown,
                   std::function<void(int)> step)
    : Stepper(Place{.size = {0, kRowHeight}}, Localize::FindKey(text), std::move(step)),
      shown(std::move(shown)) {
    name = text;
    valueWidth = kValueWidth;
    repeats = true;
}

void StepsRow::Update(float seconds) {
    value = shown();
    Stepper::Update(seconds);
}

// The base is built before the member, so isOn is asked for the first state before it is moved
// away.
SwitchRow::SwitchRow(const char* text, std::function<bool()> isOn, std::function<void(bool)> set)
    : Toggle(Place{.size = {0, kRowHeight}}, Localize::FindKey(text), Icon::None, isOn(),
             std::move(set), theme.green),
      isOn(std::move(isOn)) {
    name = text;
    isSwitch = true;
    give_ = 0;
}

RowsWhile::RowsWhile(std::function<bool()> holds)
    : Stack(Place{.size = {0, kFit}}, 1, 6), holds(std::move(holds)) {}

void RowsWhile::Update(float) {
    // Asked once, so that the rows and their room agree.
    const bool areThere = holds();
    for (const auto& row : Children()) row->active = areThere;
    place.floats = !areThere; // else the panel would share out room to it
}

PressRow::PressRow(const char* text, Icon icon, Action press, float width)
    : Button(Place{.size = {width, kRowHeight}}, Localize::FindKey(text), icon, std::move(press)) {
    name = text;
}

} // namespace studio
