#include "editor/ValueRow.h"

#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"

using namespace ui;

Stepper& AddValue(Widget& to, ValueRow row) {
    Stack& line = to.Add<Stack>(Place{.size = {0, 40}}, 0, 4);
    Stepper& stepper = line.Add<Stepper>(Place{.size = {0, 0}}, row.label, nullptr);
    stepper.valueWidth = 46;
    stepper.repeats = true;
    stepper.value = row.value();
    stepper.onStep = [&stepper, value = row.value, step = std::move(row.step)](int way) {
        PlayButtonSound();
        step(way);
        stepper.value = value();
    };
    const auto reset = [&stepper, value = row.value, reset = std::move(row.reset)] {
        PlayButtonSound();
        reset();
        stepper.value = value();
    };
    line.Add<Button>(Place{.size = {40, 0}}, "", Icon::Switch, reset).hint =
        Localize::FindKey("edit.own");
    return stepper;
}
