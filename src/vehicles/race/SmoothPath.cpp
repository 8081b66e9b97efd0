/*
 * Keeps each given point and fills the way to the next with samples of a Catmull-Rom curve.
 */
#include "vehicles/race/SmoothPath.h"

#include <algorithm>

namespace {

Vec3 GetCatmullRomPosition(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    return (p1 * 2 + (p2 - p0) * t + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (t * t) +
            (p1 * 3 - p0 - p2 * 3 + p3) * (t * t * t)) *
           0.5f;
}

} // namespace

std::vector<Vec3> SmoothPath(const std::vector<Vec3>& points, bool isCircuit, float step) {
    const int count = int(points.size());
    if (count < 4) return points;
    // A circuit wraps round, so with 5 points index -1 means 4 and 6 means 1. An open line repeats
    // its end points as the neighbours they lack.
    const auto at = [&](int i) {
        return points[size_t(isCircuit ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    std::vector<Vec3> path;
    for (int i = 0; i < (isCircuit ? count : count - 1); ++i) {
        path.push_back(at(i));
        for (int k = 1; k <= int(1 / step); ++k)
            path.push_back(
                GetCatmullRomPosition(step * float(k), at(i - 1), at(i), at(i + 1), at(i + 2)));
    }
    return path;
}
