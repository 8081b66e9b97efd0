// What stands still in the amusement park; its rides are machines.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Furnishes the park on a plateau whose height, kGround, is shared by the pier, the booths, the
// railing and the recorded ride places. The rides themselves only get an entry in the list of
// places. Wide park paths are walked from point to point to set benches, lamps and pennants
// wherever IsFree finds room. Flowers, booths and the railing stand at fixed spots instead, and
// AmusementPark runs all the steps on one Site.
constexpr float kGround = 7.8f;
constexpr Color kTones[] = {0xff7a8a, 0xffc23a, 0x5fb7e8, 0x8fd07a, 0xb88ae8};

void Rides(Site& site) {
    for (const char* id : {"wheel", "cups", "freefall", "swing", "carousel", "balloon"}) {
        const Vec2 middle = site.plan.FindThing(id).rect.Middle();
        site.out.places.push_back(
            {std::string("Ride ") + id, {middle.x, kGround, middle.y}, 0, "yuenchi"});
    }
}

// Where the swan boats land.
void SwanPier(Site& site) {
    const Rect pier = site.plan.FindThing("swan_pier").rect;
    // The pier reaches 4 to the west of the planned rectangle and is 2 shorter at either end. The
    // same two corners serve the slab and the box added below, so that both stay the same size.
    const Vec3 lo{pier.x0 - 4, kGround - 0.3f, pier.z0 + 2},
        hi{pier.x0, kGround + 0.06f, pier.z1 - 2};
    Structure b;
    Carpenter(b).Slab(lo, hi, 0xd8a870, 0xb98358);
    for (const float z : {lo.z + 0.1f, hi.z - 0.1f})
        b.solid.Ink(pal::kWhite)
            .Rod({lo.x + 0.1f, kGround - 1.5f, z}, {lo.x + 0.1f, kGround + 1, z}, 0.1f, 0.1f, 7);
    // The pier was built in world coordinates, hence the zero offset.
    site.Add(site.Open(lo.x, lo.z), b, {0, 0, 0}, 0);
    site.Box(lo, hi, Layer::Ground);
}

// The number picks the tone and must not be negative, as it indexes kTones. After five booths the
// tones repeat.
Structure Booth(int number) {
    const Color tone = kTones[number % 5];
    Structure b;
    Mesh& m = b.solid;
    m.Ink(tone).Box({-1.3f, 0, -0.9f}, {1.3f, 0.95f, 0.9f});
    m.Ink(pal::kWhite).Box({-1.4f, 0.95f, -0.95f}, {1.4f, 1.02f, 1.05f});
    for (const float x : {-1.25f, 1.25f})
        for (const float z : {-0.85f, 0.85f})
            m.Rod({x, 1, z}, {x, 2.5f, z}, 0.04f, 0.04f, 5, false);
    const Ring tent[] = {FlatRing({0, 2.4f, 0}, 1.9f, 1.5f, tone, 0.8f),
                         FlatRing({0, 2.6f, 0}, 1.9f, 1.5f, pal::kWhite, 0.8f),
                         FlatRing({0, 3.7f, 0}, 0.06f, 0.06f, tone, 0)};
    m.Loft(tent, 12, true);
    for (int i = 0; i < 5; ++i) // prizes
        m.Ink(kTones[(number + 1 + i) % 5], Surface::Satin)
            .Ball({-1 + 0.5f * float(i), 1.12f, 0.2f}, Vec3{0.14f}, 8, 5);
    b.lamps.push_back({{0, 2.2f, 0}, 0xffe0b0, 90, 8});
    return b;
}

void Booths(Site& site) {
    constexpr Placed kBooths[] = {{-147, -20, 0},          {-123.5f, -38, -90},
                                  {-123.5f, -104.4f, -90}, {-137.2f, -152, 90},
                                  {-99.6f, -178.6f, 0},    {-72, -52, 90}};
    int number = 0;
    for (const auto& [x, z, yaw] : kBooths) {
        site.Add(Booth(number++), {x, kGround, z}, yaw);
        // The block is given by its middle and half sizes, so it reaches from the ground to 1
        // above it, about the height of the counter, and turns with the booth.
        site.Block({x, kGround + 0.5f, z}, {1.4f, 0.5f, 1.0f}, yaw, Layer::Furniture);
    }
}

bool IsFree(const Site& site, Vec3 at) {
    const auto isIn = [&](const House& house) { return house.Bounds().Has(at.x, at.z, 0.8f); };
    const auto isBy = [&](const Point& p) {
        return std::hypot(p.at.x - at.x, p.at.z - at.z) < 1.5f;
    };
    // A spot is free if it is unpainted, at most 0.3 below kGround, outside the houses and at
    // least 1.5 from every point of the plan, measured flat.
    return !site.land.IsPainted(at.x, at.z) && site.land.Height(at.x, at.z) >= 7.5f &&
           std::ranges::none_of(site.plan.houses, isIn) &&
           std::ranges::none_of(site.plan.points, isBy);
}

// Seen from both sides.
void Pennant(Site& site, float x, float z, Color color) {
    const Vec3 top{x, site.land.Height(x, z) + 2.9f, z + 0.05f},
        tip = top + Vec3{0.7f, -0.2f, 0}, low = top - Vec3{0, 0.5f, 0}, back{0, 0, -0.01f};
    Mesh& m = site.Open(x, z).mesh[Solid];
    // Naming the tip twice folds the quad into a triangle. The second quad runs the other way
    // round and lies 0.01 behind, so the two faces don't coincide.
    m.Ink(color).Quad(top, tip, tip, low);
    m.Quad(tip + back, top + back, low + back, tip + back);
}

// Lamps with pennants on one side, benches on the other.
void AlongWay(Site& site, const Road& way) {
    constexpr float kStep = 17;
    float walked = 9;
    for (size_t i = 0; i + 1 < way.line.size(); ++i) {
        const Vec3 from = way.line[i], ahead = way.line[i + 1] - from;
        // The length of a piece counts before the test, yet things are set at its start. Counting
        // begins at 9, so with pieces of 5 the sums are 14 and 19, and the first spot is the start
        // of the second piece. Anything beyond 17 is dropped, and a long piece still gets one
        // spot.
        walked += std::hypot(ahead.x, ahead.z);
        if (walked < kStep) continue;
        walked = 0;
        const float yaw = YawOf(ahead), aside = way.width / 2 + 0.7f;
        const Vec3 left = Away(from, yaw, 0, -aside), right = Away(from, yaw, 0, aside);
        if (IsFree(site, left)) PlaceBench(site, left.x, left.z, yaw + 90);
        // A blocked right side costs only the lamp and its pennant; the bench on the left was
        // decided on its own.
        if (!IsFree(site, right)) continue;
        Lamp(site, right.x, right.z, yaw - 90);
        Pennant(site, right.x, right.z, kTones[i % 5]);
    }
}

void FlowerRings(Site& site) {
    for (const auto& [x, z] : {Vec2{-140, -26}, {-118, -108}, {-152, -160}})
        if (!site.land.IsPainted(x, z))
            Flowers(site, Rect{x, z, x, z}.Grown(2.5f), 60, uint32_t(-x));
}

// At the edge of the plateau.
void Railing(Site& site) {
    constexpr float kX = -57.4f, kFrom = -234, kTo = -6, kBay = 4, kPost = 0.24f;
    for (float z = kFrom; z < kTo; z += kBay) {
        Mesh& m = site.Open(kX, z).mesh[Solid];
        m.Ink(0xfff3d8).Box({kX - 0.12f, kGround - 0.1f, z},
                            {kX + 0.12f, kGround + 1.1f, z + kPost}, kNoBottom);
        m.Ink(0x5f8fe0, Surface::Satin);
        // Rails start behind their post and end at the next bay. The length of 228 makes 57 whole
        // bays; with another length, min would cut the last rails at kTo.
        for (const float y : {kGround + 0.5f, kGround + 0.95f})
            m.Rod({kX, y, z + kPost}, {kX, y, std::min(z + kBay, kTo)}, 0.035f, 0.035f, 5, false);
    }
    site.Box({kX - 0.1f, kGround, kFrom}, {kX + 0.1f, kGround + 1.1f, kTo});
}

} // namespace

void AmusementPark(Site& site) {
    Rides(site);
    SwanPier(site);
    for (const Road& way : site.plan.roads)
        if (way.id.starts_with("yuenchi_") && way.kind == "path" && way.width >= 4.5f)
            AlongWay(site, way);
    FlowerRings(site);
    Booths(site);
    Railing(site);
}

} // namespace art::town
