// The park along the promenade: its waterway, the pavilion and the fighters' arena.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Walks each road whose id starts with "promenade" and sets a lamp or a bench at every fifth point
// of its line, from index 4 on. The count runs on from one path to the next, so the pattern
// doesn't start afresh.
void LampsAndBenches(Site& site) {
    int number = 0;
    for (const Road& path : site.plan.roads) {
        if (!path.id.starts_with("promenade") || path.line.size() < 8) continue;
        // The count goes up in the loop header, so a spot passed over by `continue` still uses up
        // its number, and what stands further on keeps its side and kind. The bound also keeps `i
        // + 1` in range: a line of 8 points gets one spot, at index 4.
        for (size_t i = 4; i + 2 < path.line.size(); i += 5, ++number) {
            const Vec3 from = path.line[i], way = path.line[i + 1] - from;
            const float yaw = YawOf(way), side = number % 2 ? 1.f : -1.f;
            // The spot lies 0.8 beyond the path's edge: a path 4 wide puts it 2.8 from the middle
            // line.
            const Vec3 at = Away(from, yaw, 0, side * (path.width / 2 + 0.8f));
            const bool isInWaterway = at.x > 284 && at.x < 298 && at.z < 140;
            if (isInWaterway || site.land.IsPainted(at.x, at.z)) continue;
            // Numbers 0, 3, 6 and so on become benches, the rest lamps. As sides change with every
            // number, benches change sides too: 0 on one, 3 on the other.
            const auto place = number % 3 ? Lamp : PlaceBench;
            place(site, at.x, at.z, yaw - side * 90);
        }
    }
}

// On the lookout.
void Pavilion(Site& site) {
    const Vec2 middle = site.plan.FindThing("lookout").rect.Middle();
    const Vec3 foot = site.land.At(middle.x, middle.y);
    Structure b;
    for (int i = 0; i < 6; ++i) {
        // Six posts, 60 degrees apart, on a circle of radius 3.4. The roof starts at 4.4, so its
        // eaves reach about 1 past them.
        const float turn = kPi * float(i) / 3 + 0.9f;
        const Vec3 post{3.4f * std::cos(turn), 0, 3.4f * std::sin(turn)}, thick{0.13f, 0, 0.13f};
        // Posts go 0.3 below the foot, so that none hangs in the air where the ground dips. The
        // mesh is built around the origin and moved by `foot` at the end, whereas the boxes need
        // `foot` added here.
        b.solid.Ink(pal::kWhite)
            .Rod(post - Vec3{0, 0.3f, 0}, post + Vec3{0, 3, 0}, 0.13f, 0.13f, 8, false);
        site.Box(foot + post - thick, foot + post + thick + Vec3{0, 3, 0}, Layer::Furniture);
    }
    b.solid.Ink(pal::kRoofTeal).Rod({0, 3, 0}, {0, 5, 0}, 4.4f, 0.1f, 12);
    b.solid.Ink(pal::kGold, Surface::Gloss).Ball({0, 5.1f, 0}, {0.2f, 0.28f, 0.2f}, 8, 6);
    site.Add(b, foot, 0);
}

// Leads over the water.
void Lid(Site& site) {
    constexpr float kTop = 1.9f, kBay = 2;
    const Rect r = site.plan.FindThing("canal_lid").rect;
    const Vec3 lo{r.x0, 1.5f, r.z0}, hi{r.x1, 1.92f, r.z1};
    Structure b;
    Carpenter(b).Slab(lo, hi, 0xe0d6c2, 0xb8b0a0);
    site.Box(lo, hi, Layer::Ground);
    b.solid.Ink(0x4a7f78, Surface::Satin);
    for (const float z : {r.z0, r.z1})
        for (int i = 0; i <= 4; ++i) {
            // Five posts make four bays, 8 in all from x0 + 0.4, whatever the width of the rect. A
            // lid of another length needs other counts here.
            const float x = r.x0 + 0.4f + kBay * float(i);
            b.solid.Rod({x, kTop, z}, {x, kTop + 1, z}, 0.05f, 0.05f, 6);
            if (i == 4) break;
            b.solid.Rod({x, 2.85f, z}, {x + kBay, 2.85f, z}, 0.04f, 0.04f, 5);
            b.solid.Rod({x, 2.4f, z}, {x + kBay, 2.4f, z}, 0.03f, 0.03f, 5);
            site.Box({x, kTop, z - 0.05f}, {x + kBay, kTop + 1, z + 0.05f});
        }
    // The mesh already holds world positions, so it's added without an offset, and the cell has to
    // be picked by hand from the lid's middle.
    site.Add(site.Open(r.Middle().x, r.Middle().y), b, {0, 0, 0}, 0);
}

void Grate(Structure& b) {
    b.solid.Ink(0x5a6a70, Surface::Satin);
    // The last bar stands at -3.9 + 20 * 0.39 = 3.9. The limit is a little higher so that rounding
    // can't drop it.
    for (float x = -3.9f; x <= 3.95f; x += 0.39f)
        b.solid.Box({x - 0.03f, 0, -0.03f}, {x + 0.03f, 2.0f, 0.03f});
    for (const float y : {0.1f, 1.0f, 1.9f})
        b.solid.Box({-3.95f, y, -0.05f}, {3.95f, y + 0.1f, 0.05f});
}

// The frame is fixed and has boxes. The grate is a separate mover, so that it can slide within the
// frame.
void WaterGate(Site& site, float z, int number) {
    constexpr float kMiddle = 291, kHalf = 4;
    constexpr Color kConcrete = 0x9c968e;
    Structure b;
    Carpenter c(b);
    for (const float x : {-3.95f, 3.95f}) {
        const Vec3 lo{x - 0.18f, -0.8f, -0.25f}, hi{x + 0.18f, 2.9f, 0.25f}, at{kMiddle, 0, z};
        c.Box(lo, hi, kConcrete);
        site.Box(at + lo, at + hi);
    }
    c.Box({-kHalf, 2.9f, -0.3f}, {kHalf, 3.1f, 0.3f}, kConcrete);
    site.Add(b, {kMiddle, 0, z}, 0);
    Mover gate{Mover::Gate,
               "Suiro gate " + std::to_string(number),
               "",
               {{"Gate", -1, {kMiddle, -0.77f, z}, 0, site.Model("Waterway gate", Grate)}},
               {}};
    // At rest the grate reaches from -0.77 to 1.23. Slid up by 1.62 it ends at 2.85, just under
    // the lintel at 2.9.
    gate.nodes[0].slide = {0, 1.62f, 0};
    site.out.movers.push_back(gate);
}

// One row behind and above the other.
void Row(Site& site, int row) {
    constexpr float kStep = 0.35f, kSeat = 0.42f;
    // Both rows take their height from the same point, so they stay level with each other on
    // uneven ground: row 0 is 0.35 above it, row 1 0.7.
    const float z = 231 + float(row), ground = site.land.Height(389, 231),
                top = ground + kStep * float(row + 1);
    const Vec3 lo{378, ground - 0.5f, z}, hi{400, top, z + 1};
    site.Open(389, 231).mesh[Solid].Ink(row % 2 ? 0xe8c8a0 : 0xf4dcb8).Box(lo, hi);
    site.Box(lo, hi, Layer::Furniture);
    // Ten ids a row keep them apart: arena.0 to arena.9, then arena.10 to arena.19. A seat's
    // position lies kSeat below the step's top, so position plus seat height gives the surface one
    // sits on.
    for (int i = 0; i < 10; ++i)
        site.out.seats.push_back({"arena." + std::to_string(row * 10 + i),
                                  {379.2f + 2.2f * float(i), top - kSeat, z + 0.2f},
                                  180,
                                  "yuhodo",
                                  kSeat});
}

// On a footing, in the slope.
void BreakableHouse(Site& site, const char* id, float z, float half) {
    constexpr float kMiddle = 431;
    // Counts on ground that falls towards greater x. The bottom is taken from the low side and the
    // top from the high side: with 6 and 4 the footing runs from 3 to 6.1, so no edge floats and
    // the house stands clear of the slope.
    const Vec3 lo{kMiddle - half, site.land.Height(kMiddle + half, z) - 1, z - half},
        hi{kMiddle + half, site.land.Height(kMiddle - half, z) + 0.1f, z + half};
    site.Open(kMiddle, z).mesh[Solid].Ink(pal::kStone).Box(lo, hi, kNoBottom);
    site.Box(lo, hi, Layer::Furniture);
    site.out.places.push_back({id, {kMiddle, hi.y, z}, -90, "yuhodo"});
}

} // namespace

void Promenade(Site& site) {
    LampsAndBenches(site);
    Pavilion(site);
}

void Waterway(Site& site) {
    Lid(site);
    int number = 1;
    // The order of this list gives the gates their names: z 100 is "Suiro gate 1", z 36 is "Suiro
    // gate 4".
    for (const float z : {100.f, 82.f, 50.f, 36.f}) WaterGate(site, z, number++);
}

void Arena(Site& site) {
    for (const int row : {0, 1}) Row(site, row);
    BreakableHouse(site, "Breakable office", 257.5f, 3.2f);
    BreakableHouse(site, "Breakable shop", 245.5f, 2.3f);
}

} // namespace art::town
