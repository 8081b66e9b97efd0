/*
 * Paints the instrument from back to front: shadow, rim, face, marks, needle, hub and figures, so
 * the needle covers the marks and the number stays readable over it.
 */
#include "core/controls/Dial.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr int kMarks = 12, kRed = 9; // those beyond it are red

} // namespace

Rect Dial::Below(float down) const {
    return Around(area_.Center() + Vec2{0, area_.Size().x / 2 * down}, 40);
}

// Between two distances from the middle, at a share of the scale.
void Dial::DrawLine(Painter& p, float at, float inner, float outer, float width,
                    Color color) const {
    const Vec2 middle = area_.Center();
    const int since = p.Mark();
    p.Box({middle - Vec2{width / 2, outer}, middle - Vec2{-width / 2, inner}}, 2, color);
    // The box was drawn upright above the middle, and now turns about it. A share of 0.5 gives
    // -130 + 260 * 0.5 = 0 degrees, straight up; the clamp stops the needle at the end of the
    // scale.
    p.Change(since, middle, 1, from + (to - from) * std::clamp(at, 0.f, 1.f), 1);
}

void Dial::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    p.Shadow(area_, radius, 12);
    p.Box(area_, radius, theme.white);
    p.Box(area_.Grown(-5, -5), radius, theme.dark.top, theme.dark.edge);
    for (int i = 0; i <= kMarks; ++i)
        DrawLine(p, float(i) / kMarks, radius - (i % 2 ? 17 : 24), radius - 10, 3,
                 i > kRed ? theme.red.top : theme.white);
    DrawLine(p, share, 0, radius - 16, 5, theme.pink.top);
    p.Box(Around(area_.Center(), 8), 8, theme.pink.bottom);
    p.Label(value, Below(0.42f), {30, ink});
}
