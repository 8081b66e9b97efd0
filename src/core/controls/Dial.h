// A round instrument: a needle, and what it says in figures.
#pragma once

#include "core/canvas/Windows.h"

struct Dial : ui::Widget {
    static constexpr float kSize = 170;

    using Widget::Widget;
    ui::Rect Covers() const override { return area_; }
    void Draw(ui::Painter& p) override;

    float from = -130, to = 130; // degrees: the ends of its scale, clockwise from the top
    float share = 0;             // of the scale
    std::string value;
    ui::Color ink = ui::theme.white;

protected:
    ui::Rect Below(float share) const; // the middle, for words: a share of the radius

private:
    void DrawLine(ui::Painter& p, float at, float inner, float outer, float width,
                  ui::Color color) const;
};
