// The rows of the studio's panels. They show the state of things, whoever has changed it, and are
// named by their texts.
#pragma once

#include "core/canvas/Windows.h"
#include "engine/ui/Stepper.h"
#include "persistence/texts/Localize.h"

namespace studio {

inline constexpr float kRowHeight = 40;

// Between the tabs and the ways out, at the left (0) or right (1) edge. The person stands in
// between.
ui::Stack& AddPanel(ui::Widget& to, float side, const char* title, ui::Icon icon,
                    const ui::Paint& paint, float width = 320);

struct StepsRow : ui::Stepper {
    StepsRow(const char* text, std::function<std::string()> shown, std::function<void(int)> step);
    void Update(float seconds) override;

    std::function<std::string()> shown;
};

struct SwitchRow : ui::Toggle {
    SwitchRow(const char* text, std::function<bool()> isOn, std::function<void(bool)> set);
    void Update(float) override { SetSilently(isOn()); }

    std::function<bool()> isOn;
};

// Rows that are there for as long as that holds.
struct RowsWhile : ui::Stack {
    explicit RowsWhile(std::function<bool()> holds);
    void Update(float seconds) override;

    std::function<bool()> holds;
};

struct PressRow : ui::Button {
    PressRow(const char* text, ui::Icon icon, Action press, float width = 0);
};

} // namespace studio
