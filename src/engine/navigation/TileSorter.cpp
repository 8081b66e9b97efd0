/*
 * Copies each triangle, box and region into the square tiles that its bounds along x and z, grown
 * by a border, reach, so neighbours share what lies near their common edge. Doorways join the
 * regions on the way. HashOf then sums up one such tile with the settings in a fixed order; the
 * same things in another order give another number.
 */
#include "engine/Log.h"
#include "engine/navigation/Columns.h"
#include "engine/navigation/TileBuilder.h"

#include <cstring>

namespace {

constexpr float kWidest = 2600; // metres; wider things would make more tiles than a mesh holds

class Sorter {
public:
    explicit Sorter(const NavSettings& s)
        : size_(s.cell * float(s.tileCells)), border_(s.radius + 4 * s.cell * float(s.openCells)) {}

    template <class T>
    void Add(std::vector<T> TileGeometry::*list, const T& thing, Vec3 low, Vec3 high) {
        const Vec3 wide = high - low;
        if (!(wide.x < kWidest && wide.z < kWidest)) { // nor is it if it is not a number
            LogWarningOnce("navigation wide",
                           "Something is too wide for the navigation mesh and is "
                           "left out of it.");
            return;
        }
        // Rounds down, not towards zero, so -0.5 is in tile -1. With tiles of 32 and a border of
        // 2, a thing from 29 to 31 reaches from 27 to 33 and goes into tiles 0 and 1.
        const auto tile = [&](float at) { return int(std::floor(at / size_)); };
        for (int x = tile(low.x - border_); x <= tile(high.x + border_); ++x)
            for (int z = tile(low.z - border_); z <= tile(high.z + border_); ++z)
                (tiles[{x, z}].*list).push_back(thing);
    }
    void Add(std::vector<NavBox> TileGeometry::*list, const NavBox& box) {
        const Vec3 half = HalfAround(box);
        Add(list, box, box.centre - half, box.centre + half);
    }

    std::map<TilePlace, TileGeometry> tiles;

private:
    float size_, border_;
};

class Hash {
public:
    void Add(float value) {
        uint32_t bits;
        std::memcpy(&bits, &value, sizeof bits);
        Add(uint64_t(bits));
    }
    void Add(uint64_t value) {
        sum = (sum ^ value) * 0x9E3779B97F4A7C15ull;
        sum ^= sum >> 32;
    }
    void Add(Vec3 v) {
        for (const float value : {v.x, v.y, v.z}) Add(value);
    }
    void Add(const std::vector<NavBox>& boxes) {
        // Without the count, a box among the boxes and none among the regions would give the same
        // sum as the reverse.
        Add(uint64_t(boxes.size()));
        for (const NavBox& box : boxes) {
            Add(box.centre);
            Add(box.half);
            Add(box.rotation.Xyz());
            Add(box.rotation.w);
            Add(uint64_t(box.area));
        }
    }
    uint64_t sum = 1469598103934665603ull;
};

} // namespace

NavBox ThresholdOf(const NavDoorway& doorway, const NavSettings& settings) {
    NavBox box = doorway.box;
    // A reference to the thinner side, so that the box itself grows. A radius of 0.3 and cells of
    // 0.2 make it at least 0.3 + 0.3 = 0.6; a deeper doorway keeps its depth.
    float& depth = box.half.x < box.half.z ? box.half.x : box.half.z;
    depth = std::max(depth, settings.radius + 1.5f * settings.cell);
    return box;
}

std::map<TilePlace, TileGeometry> SortIntoTiles(const NavGeometry& geometry,
                                                const NavSettings& settings) {
    Sorter sorter(settings);
    for (const NavTriangle& t : geometry.triangles)
        sorter.Add(&TileGeometry::triangles, t, Min(t.a, Min(t.b, t.c)), Max(t.a, Max(t.b, t.c)));
    for (const NavBox& box : geometry.boxes) sorter.Add(&TileGeometry::boxes, box);
    for (const NavBox& region : geometry.regions) sorter.Add(&TileGeometry::regions, region);
    for (const NavDoorway& doorway : geometry.doorways) {
        NavBox threshold = ThresholdOf(doorway, settings);
        threshold.area = kNavThreshold;
        sorter.Add(&TileGeometry::regions, threshold);
    }
    for (auto& [place, tile] : sorter.tiles) tile.triangles.shrink_to_fit(); // they are kept
    // A member is not moved out by itself: without std::move the whole map would be copied.
    return std::move(sorter.tiles);
}

uint64_t HashOf(const TileGeometry& tile, const NavSettings& s) {
    Hash hash;
    for (const float value : {s.cell, s.cellHeight, s.radius, s.height, s.climb, s.slope})
        hash.Add(value);
    // The cast picks the overload: a plain int converts to float and uint64_t equally well, which
    // does not compile.
    for (const int count : {s.tileCells, s.openCells}) hash.Add(uint64_t(count));
    hash.Add(uint64_t(tile.triangles.size()));
    for (const NavTriangle& t : tile.triangles) {
        for (const Vec3 corner : {t.a, t.b, t.c}) hash.Add(corner);
        hash.Add(uint64_t(t.area));
    }
    hash.Add(tile.boxes);
    hash.Add(tile.regions);
    return hash.sum;
}
