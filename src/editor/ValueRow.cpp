/*
 * Builds one line of a panel for a number: steps to change it and a square button to reset it,
 * each playing the button sound before the row's own function runs.
 */
#include "editor/ValueRow.h"

using namespace ui;

void AddHeading(Widget& to, const char* text) {
    to.Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey(text),
                 Ink{theme.small, theme.softInk});
}

void AddValue(Widget& to, ValueRow row) {
    Stack& line = to.Add<Stack>(Place{.size = {0, studio::kRowHeight}}, 0, 4);
    const auto step = [step = std::move(row.step)](int way) { PlayButtonSound(), step(way); };
    auto& steps = line.Add<studio::StepsRow>(row.text, std::move(row.value), step);
    steps.place.size = {0, 0};
    steps.valueWidth = 48;
    if (!row.axis.empty()) steps.label = row.axis;
    // The axis is added to the name, so that rows with the same text can still be told apart.
    steps.name += row.axis;
    Button& back = line.Add<Button>(Place{.size = {studio::kRowHeight, 0}}, "", Icon::Close,
                                    [reset = std::move(row.reset)] { PlayButtonSound(), reset(); });
    back.name = steps.name + ".own";
    back.hint = Localize::FindKey("edit.own");
}
