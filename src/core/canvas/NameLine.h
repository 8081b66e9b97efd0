// A name in a box. It can be the player's own, and of any length: then it gets a little smaller,
// takes as many lines as there is room for, and is cut.
#pragma once

#include "engine/ui/Panels.h"

struct NameLine : ui::Text {
    using Text::Text;
    Vec2 Wanted(float width) const override {
        const float lines = ui::TextWidth(text, Small().size) <= width ? 1 : 2 * kSmaller;
        return {Text::Wanted(width).x, ink.size * ui::theme.lineHeight * lines};
    }
    void Draw(ui::Painter& p) override {
        const ui::Ink small = Small();
        const Vec2 room = area_.Size();
        if (ui::TextWidth(text, small.size) <= room.x) return p.Label(text, area_, ink, align);
        const auto lines = ui::Wrap(text, small.size, room.x - small.size);
        const float line = small.size * ui::theme.lineHeight;
        const size_t fit = std::clamp(size_t(room.y / line + 0.01f), size_t(1), lines.size());
        std::string shown;
        for (size_t i = 0; i < fit; ++i) shown.append(i ? "\n" : "").append(lines[i]);
        if (fit < lines.size()) shown += "…";
        p.Paragraph(shown, area_, small, align);
    }

private:
    static constexpr float kSmaller = 0.8f;
    ui::Ink Small() const { return {ink.size * kSmaller, ink.color, ink.outline}; }
};
