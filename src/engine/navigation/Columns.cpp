/*
 * Does the turning once for each box, in the constructor, so that At can be asked for many lines
 * at little cost. At adds up scaled axes and narrows one stretch by the three pairs of sides;
 * heights count from the centre until the end.
 */
#include "engine/navigation/Columns.h"

#include <limits>

Columns::Columns(const NavBox& box, float wider) : centre_(box.centre), half_(box.half) {
    const Quat back = Inverse(box.rotation);
    acrossX_ = back * Vec3{1, 0, 0};
    acrossZ_ = back * Vec3{0, 0, 1};
    up_ = back * Vec3{0, 1, 0};
    for (size_t i = 0; i < 3; ++i) half_[i] += wider * (1 - std::abs(up_[i]));
}

std::optional<Column> Columns::At(float x, float z) const {
    const Vec3 start = acrossX_ * (x - centre_.x) + acrossZ_ * (z - centre_.z);
    Column column{-std::numeric_limits<float>::max(), std::numeric_limits<float>::max(), 0};
    for (size_t i = 0; i < 3; ++i) {
        const float rise = std::abs(up_[i]);
        if (rise < 1e-4f) {
            if (std::abs(start[i]) > half_[i]) return {};
            continue;
        }
        const float middle = -start[i] / up_[i], reach = half_[i] / rise;
        column.low = std::max(column.low, middle - reach);
        // The lowest way out is the top, and the slope of that side is kept: with half 1 and rise
        // 0.5, a line through the centre leaves 2 metres above it.
        if (middle + reach < column.high) {
            column.high = middle + reach;
            column.upness = rise;
        }
    }
    if (column.low > column.high) return {};
    column.low += centre_.y;
    column.high += centre_.y;
    return column;
}

Vec3 HalfAround(const NavBox& box) {
    return Abs(box.rotation * Vec3{box.half.x, 0, 0}) + Abs(box.rotation * Vec3{0, box.half.y, 0}) +
           Abs(box.rotation * Vec3{0, 0, box.half.z});
}
