// A number to step up and down, and a button that takes it back to what it was.
#pragma once

#include "editor/Rows.h"

struct ValueRow {
    const char* text;
    std::string axis; // in place of the text, which stands above all of them
    std::function<std::string()> value;
    std::function<void(int way)> step;
    std::function<void()> reset;
};
void AddHeading(ui::Widget& to, const char* text);
void AddValue(ui::Widget& to, ValueRow row);
