/*
 * Finds where an upright line enters and leaves a turned box: the line is taken into the box's own
 * space, where each pair of opposite sides leaves one stretch of it, and the stretch common to all
 * three is the column.
 */
#include "engine/navigation/Column.h"

#include <limits>

std::optional<Column> ColumnThrough(const NavBox& box, float x, float z, float wider) {
    const Quat back = Inverse(box.rotation);
    const Vec3 start = back * Vec3{x - box.centre.x, 0, z - box.centre.z};
    const Vec3 up = back * Vec3{0, 1, 0};
    Column column{-std::numeric_limits<float>::max(), std::numeric_limits<float>::max(), 0};
    for (size_t i = 0; i < 3; ++i) {
        const float rise = std::abs(up[i]), half = box.half[i] + wider * (1 - rise);
        // The line runs along these two sides: it lies between them or misses the box, and the
        // division below must not happen.
        if (rise < 1e-4f) {
            if (std::abs(start[i]) > half) return {};
            continue;
        }
        const float middle = -start[i] / up[i];
        column.low = std::max(column.low, middle - half / rise);
        if (middle + half / rise < column.high) {
            column.high = middle + half / rise;
            column.upness = rise;
        }
    }
    if (column.low > column.high) return {};
    column.low += box.centre.y;
    column.high += box.centre.y;
    return column;
}

Vec3 HalfAround(const NavBox& box) {
    return Abs(box.rotation * Vec3{box.half.x, 0, 0}) + Abs(box.rotation * Vec3{0, box.half.y, 0}) +
           Abs(box.rotation * Vec3{0, 0, box.half.z});
}
