/*
 * Measures lines of points on the ground plane, where a Vec2 holds x and z; NearestOn also blends
 * the height, and IsNear holds its distance against a road's edge.
 */
#include "art/town/ground/Lines.h"

namespace art::town {

Vec2 SideOf(const std::vector<Vec3>& line, size_t i) {
    Vec2 ways[2];
    int count = 0;
    // At the first point i - 1 wraps to a huge number and fails the test below, so the ends of a
    // line use their one stretch.
    for (const size_t k : {i - 1, i})
        if (k < line.size() - 1) {
            const Vec2 way{line[k + 1].x - line[k].x, line[k + 1].z - line[k].z};
            if (Length(way) > 1e-3f) ways[count++] = way / Length(way);
        }
    if (!count) return {1, 0};
    Vec2 middle = count == 2 ? ways[0] + ways[1] : ways[0];
    middle = middle / std::max(Length(middle), 1e-3f);
    // Lengthens the side so that offset edges keep their distance round a bend: 1.41 at a right
    // angle, and 2 at most, or hairpins would grow spikes.
    const float stretch = count == 2 ? 1 / std::max(Dot(middle, ways[0]), 0.5f) : 1;
    return Vec2{middle.y, -middle.x} * stretch;
}

std::vector<Vec2> Without(const std::vector<Vec2>& stretches, float from, float to) {
    std::vector<Vec2> left;
    for (const Vec2 s : stretches) {
        // Taking 0.25 to 0.5 out of {0, 1} leaves {0, 0.25} and {0.5, 1}.
        if (from > s.x) left.push_back({s.x, std::min(s.y, from)});
        if (to < s.y) left.push_back({std::max(s.x, to), s.y});
    }
    return left;
}

Nearest NearestOn(std::span<const Vec3> line, float x, float z) {
    Nearest nearest;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const Vec3 from = line[i], way = line[i + 1] - from;
        const float share = std::clamp(((x - from.x) * way.x + (z - from.z) * way.z) /
                                           std::max(way.x * way.x + way.z * way.z, 1e-6f),
                                       0.f, 1.f);
        const float away = std::hypot(x - from.x - way.x * share, z - from.z - way.z * share);
        if (away < nearest.away) nearest = {away, from.y + share * way.y};
    }
    return nearest;
}

bool IsNear(const Road& road, float x, float z, float margin) {
    return NearestOn(road.line, x, z).away < road.width / 2 + margin;
}

} // namespace art::town
