// All open water: what one sees of it, and the boxes that it fills. The water's material takes
// white for surf.
#include "art/town/Jobs.h"

#include <array>

namespace art::town {

namespace {

constexpr Color kPool = 0x58ccf0, kLake = 0x48a8d8, kPond = 0x56b0c0, kRiver = 0x50acd4;
constexpr Color kShallowSea = 0x4ccfdc, kSea = 0x3fb0dc, kOpenSea = 0x3898d4, kSurf = 0xffffff;

// Metres.
constexpr float kLakeSlice = 30;
constexpr float kRiverReach = 16; // to each side; its banks hide what is too much
constexpr float kRiverDepth = 3;
constexpr float kRiverStep = 0.1f; // from one box of it to the next
constexpr float kSeaBegins = -258, kSurfFrom = -265, kSurfTo = -277, kShallowsTo = -310;
constexpr float kFarAway = 6000;

// Round its middle, whichever way its corners go.
void Sheet(Site& site, const std::vector<Vec2>& shape, float y, Color color) {
    constexpr Vec3 kUp{0, 1, 0};
    const Vec2 middle = MiddleOf(shape);
    Mesh& water = site.Open(middle.x, middle.y).mesh[Water].Ink(color, Surface::Satin);
    const uint32_t hub = water.Put({middle.x, y, middle.y}, kUp, color),
                   count = uint32_t(shape.size());
    float area = 0;
    for (uint32_t i = 0; i < count; ++i) {
        const Vec2 corner = shape[i], next = shape[(i + 1) % count];
        water.Put({corner.x, y, corner.y}, kUp, color);
        area += corner.x * next.y - next.x * corner.y;
    }
    for (uint32_t i = 0; i < count; ++i) {
        uint32_t from = hub + 1 + i, to = hub + 1 + (i + 1) % count;
        if (area > 0) std::swap(from, to);
        water.Tri(hub, from, to);
    }
}

// Around all of the shape that lies between two lines of z.
Rect SliceOf(const std::vector<Vec2>& shape, float z0, float z1) {
    Rect r{1e9f, 1e9f, -1e9f, -1e9f};
    for (size_t i = 0; i < shape.size(); ++i) {
        const Vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
        if (std::max(a.y, b.y) < z0 || std::min(a.y, b.y) > z1) continue;
        for (const Vec2 end : {a, b}) {
            const float z = std::clamp(end.y, z0, z1);
            const float x = z == end.y ? end.x : Blend(a.x, b.x, (z - a.y) / (b.y - a.y));
            r = {std::min(r.x0, x), std::min(r.z0, z), std::max(r.x1, x), std::max(r.z1, z)};
        }
    }
    return r;
}

// In slices, or its box would flood the river below it.
void Lake(Site& site, const Pond& lake) {
    std::vector<Vec2> shape = lake.shape;
    const Vec2 middle = MiddleOf(shape);
    for (Vec2& corner : shape) corner = middle + (corner - middle) * 1.03f; // under the banks
    Sheet(site, shape, lake.surface, kLake);
    const Rect all = BoxOf(shape);
    for (float z = all.z0; z < all.z1; z += kLakeSlice) {
        const Rect r = SliceOf(shape, z, z + kLakeSlice);
        site.Box({r.x0, lake.bed - 1, r.z0}, {r.x1, lake.surface, r.z1}, Layer::Water);
    }
}

void Ponds(Site& site) {
    for (const Pond& p : site.plan.ponds) {
        if (p.kind == "lake") {
            Lake(site, p);
            continue;
        }
        Sheet(site, p.shape, p.surface, p.kind == "pool" ? kPool : kPond);
        const Rect r = BoxOf(p.shape);
        site.Box({r.x0, p.bed, r.z0}, {r.x1, p.surface, r.z1}, Layer::Water);
    }
}

void FillRiver(Site& site, Vec3 a, Vec3 b) {
    const int parts = 1 + int(std::abs(a.y - b.y) / kRiverStep);
    const Vec3 way = Level(b - a);
    const float overlap = parts > 2 ? 0.8f : 2; // for the outside of bends
    for (int i = 0; i < parts; ++i)
        site.Block(Blend(a, b, (float(i) + 0.5f) / float(parts)) - Vec3{0, kRiverDepth / 2, 0},
                   {kRiverReach, kRiverDepth / 2, Length(way) / float(2 * parts) + overlap},
                   YawOf(way), Layer::Water);
}

// It runs south, from the lake's sheet to that of the sea.
void River(Site& site) {
    const std::vector<Vec3>& line = site.plan.river;
    const Vec3 side{kRiverReach, 0, 0};
    for (size_t i = 1; i + 1 < line.size() && line[i].z > kSeaBegins; ++i) {
        Vec3 a = line[i], b = line[i + 1];
        if (b.z < kSeaBegins) {
            b = Blend(a, b, (kSeaBegins - a.z) / (b.z - a.z));
            b.y = site.plan.sea;
        }
        FillRiver(site, a, b);
        if (i == 1) a += {0, 0.01f, 3}; // over the lake's edge
        site.Open(a.x, a.z)
            .mesh[Water]
            .Ink(kRiver, Surface::Satin)
            .Quad(a + side, b + side, b - side, a - side);
    }
}

void SeaStrip(Site& site, Rect r, Color landward, Color seaward) {
    Mesh& water = site.Open(std::clamp(r.Middle().x, -1800.f, 2100.f), r.z1 - 1).mesh[Water];
    water.Ink(landward, Surface::Satin);
    const float y = site.plan.sea;
    const Vec3 up{0, 1, 0};
    const uint32_t first = water.Put({r.x0, y, r.z1}, up, landward);
    water.Put({r.x1, y, r.z1}, up, landward);
    water.Put({r.x1, y, r.z0}, up, seaward);
    water.Put({r.x0, y, r.z0}, up, seaward);
    water.Tri(first, first + 1, first + 2);
    water.Tri(first, first + 2, first + 3);
}

// Waves break on sand: not in the harbour, nor where the river comes in.
void Sea(Site& site) {
    constexpr float kCuts[] = {-kFarAway, -1200, -560, -300, -120, 30,   182,     246,
                               492,       521,   800,  1100, 1400, 2000, kFarAway};
    for (size_t i = 0; i + 1 < std::size(kCuts); ++i) {
        const float x0 = kCuts[i], x1 = kCuts[i + 1];
        const bool isSand = site.land.Height((x0 + x1) / 2, kSurfFrom) > site.plan.sea;
        const Color edge = isSand ? kSurf : kShallowSea;
        SeaStrip(site, {x0, kSurfFrom, x1, kSeaBegins}, isSand ? kSurf : kRiver, edge);
        SeaStrip(site, {x0, kSurfTo, x1, kSurfFrom}, edge, kShallowSea);
        SeaStrip(site, {x0, kShallowsTo, x1, kSurfTo}, kShallowSea, kSea);
        SeaStrip(site, {x0, -700, x1, kShallowsTo}, kSea, kOpenSea);
        SeaStrip(site, {x0, -kFarAway, x1, -700}, kOpenSea, kOpenSea);
    }
    const Rect all = site.plan.bounds.Grown(50);
    site.Box({all.x0, -20, all.z0}, {all.x1, site.plan.sea, kSeaBegins}, Layer::Water);
}

// Buoys mark how far one may swim, and a net that nobody sees hangs below them.
void BuoyLine(Site& site, Vec2 from, Vec2 to) {
    const float y = site.plan.sea;
    const int count = int(Length(to - from) / 9);
    for (int i = 0; i < count; ++i) {
        const Vec2 a = from + (to - from) * (float(i) / float(count)),
                   b = a + (to - from) / float(count);
        Mesh& m = site.Open(a.x, a.y).mesh[Solid];
        m.Ink(i % 2 ? 0xffc23a : 0xf0603c, Surface::Satin)
            .Ball({a.x, y + 0.12f, a.y}, Vec3{0.4f}, 6, 4);
        const Seen near(m, Mesh::Near);
        m.Ink(pal::kWhite)
            .Rod({a.x, y + 0.04f, a.y}, {b.x, y + 0.04f, b.y}, 0.04f, 0.04f, 3, false);
    }
    const Rect net = BoxOf(std::array{from, to}).Grown(0.3f);
    site.Box({net.x0, -20, net.z0}, {net.x1, y + 4, net.z1});
}

} // namespace

void DrawWaters(Site& site) {
    Ponds(site);
    River(site);
    if (site.plan.IsInland()) return;
    Sea(site);
    const Rect& all = site.plan.bounds;
    BuoyLine(site, {all.x0, site.plan.shore}, {all.x0, all.z0});
    BuoyLine(site, {all.x0, all.z0}, {all.x1, all.z0});
    BuoyLine(site, {all.x1, all.z0}, {all.x1, site.plan.shore});
}

} // namespace art::town
