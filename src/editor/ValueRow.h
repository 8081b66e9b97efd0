// A number to step up and down, and a button that takes it back to what it was.
#pragma once

#include "engine/ui/Stepper.h"

struct ValueRow {
    std::string label;
    std::function<std::string()> value;
    std::function<void(int way)> step;
    std::function<void()> reset;
};
ui::Stepper& AddValue(ui::Widget& to, ValueRow row);
