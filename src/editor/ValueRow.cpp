#include "editor/ValueRow.h"

using namespace ui;

void AddValue(Widget& to, ValueRow row) {
    Stack& line = to.Add<Stack>(Place{.size = {0, studio::kRowHeight}}, 0, 4);
    const auto step = [step = std::move(row.step)](int way) { PlayButtonSound(), step(way); };
    auto& steps = line.Add<studio::StepsRow>(row.text, std::move(row.value), step);
    steps.place.size = {0, 0};
    steps.label += row.axis;
    steps.name += row.axis;
    Button& back = line.Add<Button>(Place{.size = {40, 0}}, "", Icon::Switch,
                                    [reset = std::move(row.reset)] { PlayButtonSound(), reset(); });
    back.name = steps.name + ".own";
    back.hint = Localize::FindKey("edit.own");
}
