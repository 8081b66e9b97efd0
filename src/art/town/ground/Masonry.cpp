/*
 * Covers the flat face of a wall with staggered stones that differ in tone. LayStones cuts the
 * face into level courses and each course into stones, and AddStone turns the outlines into
 * triangles. Stones at the border come out trimmed to the wall's own outline.
 */
#include "art/town/ground/Masonry.h"

#include "art/shapes/Chance.h"

#include <utility>

namespace art::town {

namespace {

constexpr float kLong = 1.3f, kHigh = 0.55f; // of a stone

using Outline = std::vector<Vec3>;

// What is left of it where a point's measure along the axis is at least so much.
Outline From(const Outline& whole, Vec3 axis, float least) {
    Outline left;
    for (size_t i = 0; i < whole.size(); ++i) {
        const Vec3 a = whole[i], b = whole[(i + 1) % whole.size()];
        const float overA = Dot(a, axis) - least, overB = Dot(b, axis) - least;
        if (overA >= 0) left.push_back(a);
        // A corner right on the cut has measure 0: it is kept above and makes no second point
        // here.
        if (overA * overB < 0) left.push_back(Blend(a, b, overA / (overA - overB)));
    }
    return left;
}

// The second cut turns the axis round, so that "at most from + width" becomes "at least -from -
// width".
Outline Strip(const Outline& whole, Vec3 axis, float from, float width) {
    return From(From(whole, axis, from), -axis, -from - width);
}

// Darker below, as if it bulged.
void AddStone(Mesh& m, const Outline& face, Vec3 outwards, float top, Color color) {
    const uint32_t first = uint32_t(m.vertices.size());
    for (const Vec3 at : face) m.Put(at, outwards, Darker(color, 0.1f * (top - at.y) / kHigh));
    for (uint32_t i = 2; i < face.size(); ++i) {
        // The outline may go round either way: the sign turns each triangle outwards, and slivers
        // are dropped.
        const float facing = Dot(Cross(face[i - 1] - face[0], face[i] - face[0]), outwards);
        if (facing > 1e-4f) m.Tri(first, first + i - 1, first + i);
        if (facing < -1e-4f) m.Tri(first, first + i, first + i - 1);
    }
}

} // namespace

void LayStones(Mesh& m, const std::array<Vec3, 4>& wall, Vec3 outwards, Color stone) {
    const Seen near(m, Mesh::Near);
    const Vec3 along = Normalize(Cross(outwards, {0, 1, 0}));
    const float from = Dot(wall[0], along), to = Dot(wall[1], along);
    const float low = std::min(wall[0].y, wall[1].y), high = std::max(wall[2].y, wall[3].y);
    for (int row = int(std::floor(low / kHigh)); float(row) * kHigh < high; ++row) {
        // Odd courses move by half a stone, 0.65 m; below zero row % 2 is -1, which still counts
        // as odd.
        const float y = float(row) * kHigh, shift = row % 2 ? kLong / 2 : 0;
        const Outline course = Strip({wall.begin(), wall.end()}, {0, 1, 0}, y, kHigh);
        for (int i = int(std::floor((std::min(from, to) - shift) / kLong));
             float(i) * kLong + shift < std::max(from, to); ++i) {
            // Seeded by the stone's place, so a stone cut by the end of a piece keeps its tone in
            // the next.
            const float tone = Chance(uint32_t(i * 131 + row)).Between(-0.1f, 0.3f);
            AddStone(m, Strip(course, along, float(i) * kLong + shift, kLong), outwards, y + kHigh,
                     tone < 0 ? Darker(stone, -tone) : Lighter(stone, tone));
        }
    }
}

} // namespace art::town
