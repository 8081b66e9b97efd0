/*
 * Darkens floor vertices by how low things hang over them. ShadeFloors lays a flat grid over the
 * bounds of the floor vertices, sows the floor triangles into it to learn the floor's height, then
 * sows the other triangles to find the cover above. That order matters, because cover is measured
 * from the stored height. The cover is blurred and read back at the floor vertices, so the shade
 * is only as fine as the mesh.
 */
#include "art/town/rooms/FloorShade.h"

#include "art/town/ground/Soils.h"

#include <array>

namespace art::town {

namespace {

constexpr float kGrain = 0.2f, kReach = 1.3f, kThin = 0.05f; // metres; rugs are thin
constexpr Color kShade = 0x3c2230;
constexpr float kDarkest = 0.55f;
constexpr int kMargin = 4; // cells: so far walls at the edge are softened too

// How much hangs low over each spot, 0..1.
class Covered {
public:
    // A floor 4.1 m wide gets 20 + 1 + 8 = 29 columns. Cells that LayFloor never reaches keep the
    // height of the lowest floor.
    Covered(Vec3 lo, Vec3 hi)
        : lo_(lo), width_(int((hi.x - lo.x) / kGrain) + 1 + 2 * kMargin),
          depth_(int((hi.z - lo.z) / kGrain) + 1 + 2 * kMargin),
          floor_(size_t(width_ * depth_), lo.y), cover_(floor_.size()) {}

    void LayFloor(Vec3 at) {
        if (const int cell = CellAt(at); cell >= 0) floor_[size_t(cell)] = at.y;
    }
    void Cover(Vec3 at) {
        const int cell = CellAt(at);
        if (cell < 0) return;
        // A table top 0.72 m up gives 1 - 0.72 / 1.3 = 0.45. The largest value stays, so the
        // lowest thing over a cell counts, in whatever order they come.
        const float up = at.y - floor_[size_t(cell)];
        if (up < kThin || up > kReach) return;
        cover_[size_t(cell)] = std::max(cover_[size_t(cell)], 1 - up / kReach);
    }
    void Soften() {
        // A step of 1 blurs along a row, a step of width_ across rows, each from a copy so that no
        // sum reads a blurred neighbour. Two passes of two cells reach four cells, which is
        // kMargin: what runs over from the next row's end stays out of the cells under the floor.
        for (const int step : {1, width_, 1, width_}) {
            const std::vector<float> sharp = cover_;
            for (int i = 2 * step; i + 2 * step < int(cover_.size()); ++i) {
                float sum = 0;
                for (int k = -2; k <= 2; ++k) sum += sharp[size_t(i + k * step)];
                cover_[size_t(i)] = sum / 5;
            }
        }
    }
    float At(Vec3 at) const {
        const int cell = CellAt(at);
        return cell < 0 ? 0 : cover_[size_t(cell)];
    }

private:
    Vec3 lo_;
    // floor_ is sized from these two and cover_ from floor_, so this order of declaration has to
    // stay.
    int width_, depth_;
    std::vector<float> floor_, cover_;

    int CellAt(Vec3 at) const {
        const int x = int((at.x - lo_.x) / kGrain + kMargin),
                  z = int((at.z - lo_.z) / kGrain + kMargin);
        return x < 0 || z < 0 || x >= width_ || z >= depth_ ? -1 : z * width_ + x;
    }
};

// Hands over spots all over a triangle, no farther apart than the grain.
void Sow(const std::array<Vec3, 3>& p, auto&& use) {
    const float longest =
        std::max({Distance(p[0], p[1]), Distance(p[1], p[2]), Distance(p[2], p[0])});
    // A longest edge of 1 m gives n = 7, steps of 0.14 m and 28 spots. The offset of 0.33 keeps u
    // + v below 1, thus inside the triangle.
    const int n = int(longest / (kGrain * 0.8f)) + 1;
    for (int i = 0; i < n; ++i)
        for (int k = 0; i + k < n; ++k) {
            const float u = (float(i) + 0.33f) / float(n), v = (float(k) + 0.33f) / float(n);
            use(p[0] + (p[1] - p[0]) * u + (p[2] - p[0]) * v);
        }
}

// All over the mesh's floors, or over everything else, if it begins below `top`.
void SowAll(const Mesh& mesh, bool isFloor, float top, auto&& use) {
    for (const auto lod : {Mesh::Near, Mesh::Both}) {
        const std::vector<uint32_t>& list = mesh.lists[lod];
        for (size_t i = 0; i + 2 < list.size(); i += 3) {
            const Vertex &a = mesh.vertices[list[i]], &b = mesh.vertices[list[i + 1]],
                         &c = mesh.vertices[list[i + 2]];
            if ((a.surface == kFloor) != isFloor) continue;
            // A triangle that only begins below `top` is sown whole; Cover drops its high spots.
            if (std::min({a.pos.y, b.pos.y, c.pos.y}) > top) continue;
            Sow({a.pos, b.pos, c.pos}, use);
        }
    }
}

} // namespace

void ShadeFloors(Mesh& mesh) {
    Vec3 lo{1e9f}, hi{-1e9f};
    for (const Vertex& v : mesh.vertices)
        if (v.surface == kFloor) {
            lo = Min(lo, v.pos);
            hi = Max(hi, v.pos);
        }
    // Without a floor vertex the bounds are still inside out.
    if (lo.x > hi.x) return;
    Covered covered(lo, hi);
    const float top = hi.y + kReach;
    SowAll(mesh, true, top, [&](Vec3 at) { covered.LayFloor(at); });
    SowAll(mesh, false, top, [&](Vec3 at) { covered.Cover(at); });
    covered.Soften();
    for (Vertex& v : mesh.vertices)
        if (v.surface == kFloor) v.color = Mixed(v.color, kShade, kDarkest * covered.At(v.pos));
}

} // namespace art::town
