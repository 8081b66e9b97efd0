// What stands by the moat, the river and the lake, and in the sea.
#include "art/town/places/Waterside.h"

#include "art/town/Jobs.h"

namespace art::town {

namespace {

void Moat(Site& site) {
    constexpr float kSurface = 24.2f, kBed = 22.2f;
    for (const float z : {500.f, 560.f})
        WaterSteps(site, {-314, site.land.Height(-312.9f, z), z}, 0, kSurface, kBed);
    WaterSteps(site, {-385, site.land.Height(-385, 455.9f), 457}, -90, kSurface, kBed);
}

// Seven blades around a spot. size.x is a blade's thickness, size.y its greatest height: with
// {0.1, 2} the tips are 1.3 to 2 above the feet.
void Tuft(Site& site, float x, float z, Color color, Vec2 size, Chance& dice) {
    Mesh& m = site.Open(x, z).mesh[Solid];
    const Seen near(m, Mesh::Near);
    for (int i = 0; i < 7; ++i) {
        const Vec3 aside{dice.Between(-0.6f, 0.6f), 0, dice.Between(-0.6f, 0.6f)};
        // Each foot asks for its own ground and goes 0.2 into it, so none floats on a slope.
        const Vec3 foot = site.land.At(x + aside.x, z + aside.z) - Vec3{0, 0.2f, 0};
        // The tip leans out the same way as the foot is set, so the tuft spreads.
        const Vec3 tip = foot + aside * 0.6f + Vec3{0, size.y * dice.Between(0.65f, 1), 0};
        Spike(m.Ink(Lighter(color, dice.Between(0, 0.25f))), foot, tip, size.x);
    }
}

// Goes from the water towards the land, and adorns the spot where it comes out.
void Bank(Site& site, Vec3 water, Vec3 land, Chance& dice) {
    // Two tries for each unit of length, so 16 gives 32. Ends less than 0.5 apart give none, and
    // nothing is placed.
    const int steps = int(Distance(water, land) * 2);
    for (int i = 0; i < steps; ++i) {
        const Vec3 p = Blend(water, land, float(i) / float(steps));
        const float ground = site.land.Height(p.x, p.z);
        // Still too deep, so go on towards the land. Only the height of `water` counts as the
        // surface.
        if (ground < water.y - 0.15f) continue;
        // Painted ground, or a bank that rises more than 0.4 at once, stays bare.
        if (site.land.IsPainted(p.x, p.z) || ground > water.y + 0.4f) return;
        if (dice.Unit() < 0.25f) return ShoreRock(site, p.x, p.z, dice.Between(0.4f, 1), dice);
        return Tuft(site, p.x, p.z, 0x8fb44e, {0.1f, 2}, dice);
    }
}

// Something for divers to find.
void SeaBed(Site& site) {
    // The rocks and tufts all draw from this one dice. One draw more or less in Tuft or ShoreRock
    // shifts everything placed after it.
    Chance dice(3);
    for (int i = 0; i < 90; ++i) {
        const float x = dice.Between(-100, 170), z = dice.Between(-322, -288);
        ShoreRock(site, x, z, dice.Between(0.5f, 1.3f), dice);
        Tuft(site, x + 1.5f, z + 0.6f, 0x2f9a62, {0.16f, 2.2f}, dice);
        Tuft(site, x - 1.3f, z - 0.9f, dice.Pick({0xff6a8a, 0xff9a4a, 0xb87ae8}), {0.2f, 1}, dice);
    }
}

constexpr Vec3 kUp{0, 1, 0}, kHalfDeck{0, 0, 1.3f};

// One stretch of the deck with its beams, rails and collision. `b` must have the greater x, as
// half the difference is used as a size.
void Span(Site& site, Vec3 a, Vec3 b, Color planks) {
    Mesh& m = site.Open(a.x, a.z).mesh[Solid].Ink(planks);
    const Vec3 middle = (a + b) / 2, low = kUp * -0.25f;
    m.Quad(a + kHalfDeck, b + kHalfDeck, b - kHalfDeck, a - kHalfDeck);
    // The same corners in reverse order, so that this face looks down.
    m.Quad(a - kHalfDeck + low, b - kHalfDeck + low, b + kHalfDeck + low, a + kHalfDeck + low);
    // The ramp takes half the rise without its sign. The yaw tells which end is higher: 90 when it
    // climbs towards greater x.
    site.Ramp(middle, {kHalfDeck.z, std::abs(b.y - a.y) / 2, (b.x - a.x) / 2},
              b.y > a.y ? 90 : -90);
    m.Ink(pal::kVermilion, Surface::Satin);
    for (const Vec3 edge : {kHalfDeck, -kHalfDeck}) {
        m.Rod(a + edge + low / 2, b + edge + low / 2, 0.2f, 0.2f, 4, false);
        for (const float high : {0.5f, 1.f})
            m.Rod(a + edge + kUp * high, b + edge + kUp * high, 0.055f, 0.055f, 5, false);
        site.Block(middle + edge + kUp * 0.5f, {(b.x - a.x) / 2, 0.5f, 0.06f}, 0, Layer::Wall);
    }
}

void Post(Site& site, Vec3 at, bool carries) {
    Mesh& m = site.Open(at.x, at.z).mesh[Solid].Ink(pal::kVermilion, Surface::Satin);
    // A carrying post goes down into the ground, the others start at the deck.
    const float foot = carries ? site.land.Height(at.x, at.z) - 0.3f : at.y;
    m.Rod({at.x, foot, at.z}, at + kUp * 1.15f, carries ? 0.2f : 0.08f, 0.08f, 6, false);
    m.Ink(pal::kGold, Surface::Gloss).Ball(at + kUp * 1.22f, {0.11f, 0.14f, 0.11f}, 6, 3);
}

// An arch from bank to bank, along x.
void Footbridge(Site& site, float x, float z) {
    constexpr int kSpans = 12;
    constexpr float kReach = 19, kRise = 1.9f;
    const auto deck = [&](int i) {
        const float t = float(i) / kSpans;
        const float ends =
            Blend(site.land.Height(x - kReach, z), site.land.Height(x + kReach, z), t);
        // 4t(1 - t) is 0 at both banks and 1 halfway: the deck rises by 1.9 in the middle and by
        // 1.425 at a quarter. It starts 0.05 below the land, which leaves no lip.
        return Vec3{x + kReach * (2 * t - 1), ends - 0.05f + kRise * 4 * t * (1 - t), z};
    };
    for (int i = 0; i < kSpans; ++i) Span(site, deck(i), deck(i + 1), i % 2 ? 0xc99a66 : 0xd6a872);
    // One more pair of posts than spans, to close the far end. Pairs 0, 4, 8 and 12 carry the
    // bridge.
    for (int i = 0; i <= kSpans; ++i)
        for (const Vec3 edge : {kHalfDeck, -kHalfDeck}) Post(site, deck(i) + edge, i % 4 == 0);
}

void River(Site& site) {
    Chance dice(31);
    const std::vector<Vec3>& line = site.plan.river;
    // Stops for good at the first point with z of -215 or less, and leaves out the river's first
    // point.
    for (size_t i = 1; i + 1 < line.size() && line[i].z > -215; ++i)
        for (const float share : {0.2f, 0.3f, 0.7f})
            for (const float side : {-16.f, 16.f}) {
                const Vec3 p = Blend(line[i], line[i + 1], share);
                Bank(site, p, p + Vec3{side, 0, 0}, dice);
            }
    Footbridge(site, 511, 60);
}

void GateInWater(Site& site, float x, float z) {
    constexpr float kWidth = 8;
    const Vec3 foot = site.land.At(x, z) - Vec3{0, 0.2f, 0};
    site.Add(Torii(kWidth), foot, 0);
    for (const float side : {-kWidth / 2, kWidth / 2})
        site.Box(foot + Vec3{side - 0.35f, 0, -0.35f}, foot + Vec3{side + 0.35f, 7, 0.35f});
}

void Lake(Site& site) {
    const Pond& lake = *std::ranges::find(site.plan.ponds, "lake", &Pond::id);
    const Vec3 middle{690, lake.surface, 1170};
    const Rect pier = site.plan.FindThing("pier").rect;
    Chance dice(17);
    for (size_t i = 0; i < lake.shape.size(); ++i) {
        // In a shape, y holds the world's z. The remainder joins the last point to the first.
        const Vec2 a = lake.shape[i], way = lake.shape[(i + 1) % lake.shape.size()] - a;
        const bool isByHotel = a.y > pier.z0;
        // Spots are 2 to 6 apart beyond the pier's near edge and up to 36 elsewhere. A side of no
        // length skips the loop, so the division below never meets zero.
        for (float t = 0; t < Length(way); t += dice.Between(2, isByHotel ? 6 : 36)) {
            const Vec2 q = a + way * (t / Length(way));
            const Vec3 edge{q.x, lake.surface, q.y};
            // Crosses the shore along the line from the lake's middle: for an edge 200 away it
            // looks from 194 to 206. Spots within 4 of the pier are left out.
            if (!pier.Has(q.x, q.y, 4))
                Bank(site, Blend(middle, edge, 0.97f), Blend(middle, edge, 1.03f), dice);
        }
    }
    GateInWater(site, 740, 1428);
}

} // namespace

void WaterSteps(Site& site, Vec3 top, float yaw, float surface, float bed) {
    constexpr float kHalf = 1, kSlope = 0.55f;
    // The lowest step is 1.6 under water, so a swimmer can reach it. The run follows from the
    // rise: 5.5 up needs 10 along.
    const float foot = surface - 1.6f, rise = top.y - foot, run = rise / kSlope;
    // Goes back from the landing's middle by the run and half the landing, so the last step meets
    // its edge.
    const Vec3 start = Away({top.x, foot, top.z}, yaw, -run - kHalf);
    Steps(site, start, yaw, 2 * kHalf, run, rise, 0xd6cfc0);
    Mesh& m = site.Open(top.x, top.z).mesh[Solid].Ink(0xcbc3b2);
    const Local here(m, Move({start.x, 0, start.z}) * Turn(yaw));
    // Fills the space under the steps, drawn in by 0.01 so that its sides don't coincide with
    // theirs. Heights are absolute here, as `here` moves only x and z.
    m.Box({0.01f - kHalf, bed - 0.2f, 0.01f}, {kHalf - 0.01f, foot - 0.3f, run - 0.01f});
    m.Box({-kHalf, bed - 0.2f, run}, {kHalf, top.y, run + 2 * kHalf});
    const auto prop = [&](float from, float to, float height) {
        site.Block(Away({start.x, (bed + height) / 2, start.z}, yaw, (from + to) / 2),
                   {kHalf, (height - bed) / 2, (to - from) / 2}, yaw, Layer::Ground);
    };
    prop(run, run + 2 * kHalf, top.y);
    prop(0, run, foot - 0.02f); // nobody swims under it
}

void ShoreRock(Site& site, float x, float z, float size, Chance& dice) {
    const Vec3 at = site.land.At(x, z) + kUp * (0.15f * size);
    site.Open(x, z)
        .mesh[Solid]
        .Ink(Mixed(0xc4bcae, 0x8f8a84, dice.Unit()))
        .Ball(at, Vec3{1, dice.Between(0.55f, 0.9f), dice.Between(0.7f, 1)} * size, 6, 4);
    // Smaller rocks are only drawn and stop nobody.
    if (size > 0.6f) site.Block(at, Vec3{0.65f, 0.55f, 0.55f} * size, 0, Layer::Furniture);
}

void WatersideJobs(std::vector<Job>& jobs) {
    for (auto* job : {Moat, SeaBed, River, Lake}) jobs.push_back(job);
}

} // namespace art::town
