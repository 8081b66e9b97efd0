/*
 * Covers a four-cornered wall with flat stones in staggered rows. LayStones walks a grid fixed to
 * world height and to distance along the wall, so it does not start afresh at the wall's corners.
 * OnWall pulls each stone's corners back inside the outline, and AddFace turns the result towards
 * the viewer or drops it when nothing is left. Corners 0 and 1 are the foot, 2 and 3 the top, with
 * 3 above 0.
 */
#include "art/town/Masonry.h"

#include "art/shapes/Chance.h"

#include <utility>

namespace art::town {

namespace {

constexpr float kLong = 1.3f, kHigh = 0.55f; // of a stone

// The point of the wall at a share of its length, as near to a height as the wall reaches.
Vec3 OnWall(const std::array<Vec3, 4>& wall, float share, float y) {
    // With the foot at 0 and the top at 2, a height of 2.2 gives the top itself. The 1e-4 keeps
    // the division finite where foot and top meet.
    const Vec3 foot = Blend(wall[0], wall[1], share), top = Blend(wall[3], wall[2], share);
    return Blend(foot, top, std::clamp((y - foot.y) / std::max(top.y - foot.y, 1e-4f), 0.f, 1.f));
}

void AddFace(Mesh& m, const std::array<Vec3, 4>& at, Vec3 outwards, Color color) {
    // The cross product of the diagonals tells which way the corners run round. Near zero the
    // stone was clamped to nothing, or is seen edge-on, and is left out.
    const float facing = Dot(Cross(at[2] - at[0], at[3] - at[1]), outwards);
    if (std::abs(facing) < 1e-4f) return;
    const uint32_t first = uint32_t(m.vertices.size());
    // Darker below, as if it bulged.
    for (size_t i = 0; i < 4; ++i) m.Put(at[i], outwards, i < 2 ? Darker(color, 0.1f) : color);
    // If the corners run the wrong way, corners 1 and 3 change places, so the winding still faces
    // outwards.
    const uint32_t before = facing > 0 ? 1 : 3, after = 4 - before;
    m.Tri(first, first + before, first + 2);
    m.Tri(first, first + 2, first + after);
}

} // namespace

void LayStones(Mesh& m, const std::array<Vec3, 4>& wall, Vec3 outwards, Color stone) {
    const Mesh::Lod keep = std::exchange(m.lod, Mesh::Near);
    // The wall must have some length in this direction, since share divides by it. It may run
    // either way: from can be greater than to.
    const Vec3 along = Normalize(Cross(outwards, {0, 1, 0}));
    const float from = Dot(wall[0], along), to = Dot(wall[1], along);
    const auto share = [&](float at) { return std::clamp((at - from) / (to - from), 0.f, 1.f); };
    const float low = std::min(wall[0].y, wall[1].y), high = std::max(wall[2].y, wall[3].y);
    // A wall from 1.0 starts with row 1 at 0.55; clamping leaves only the strip from 1.0 to 1.1.
    for (int row = int(std::floor(low / kHigh)); float(row) * kHigh < high; ++row) {
        const float y = float(row) * kHigh, shift = row % 2 ? kLong / 2 : 0;
        for (int i = int(std::floor((std::min(from, to) - shift) / kLong));
             float(i) * kLong + shift < std::max(from, to); ++i) {
            const float a = share(float(i) * kLong + shift),
                        b = share(float(i + 1) * kLong + shift);
            // The seed comes from the place in the grid, so a stone keeps its tone whenever the
            // wall is built again.
            const float tone = Chance(uint32_t(i * 131 + row)).Between(-0.1f, 0.3f);
            AddFace(m,
                    {OnWall(wall, a, y), OnWall(wall, b, y), OnWall(wall, b, y + kHigh),
                     OnWall(wall, a, y + kHigh)},
                    outwards, tone < 0 ? Darker(stone, -tone) : Lighter(stone, tone));
        }
    }
    // The caller's level of detail must come back, or what it adds next would be marked as near
    // only.
    m.lod = keep;
}

} // namespace art::town
