/*
 * Furnishes two workshops, one for repairs and one for paint, and the yards beside them. Both
 * rooms go through Workshop and differ in shelf colour and in the name of the place for the car.
 * Both fronts share GarageFront and add their own things along the east wall. Tyres serves inside
 * and outside, and its caller makes an obstacle of the bounds it answers.
 */
#include "art/town/places/Outdoors.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kTyre = 0x3a3d48;

// Answers the room that they take.
Bounds Tyres(Mesh& m, Vec3 foot, int count, float pitch = 0.2f) {
    // With the default pitch of 0.2 the tyres touch, as they are 0.2 wide; Workshop's 0.21 leaves
    // a slit of 0.01.
    constexpr float kRadius = 0.32f, kWide = 0.2f;
    for (int i = 0; i < count; ++i) {
        const Vec3 tyre = foot + Vec3{0, pitch * float(i), 0};
        m.Ink(kTyre).Rod(tyre, tyre + Vec3{0, kWide, 0}, kRadius, kRadius, 12);
    }
    // 0.9 of the radius gives a box of half width 0.288, between the round tyre and the square
    // around it. Four tyres at 0.21 reach 3 x 0.21 + 0.2 = 0.83. `count` has to be at least 1.
    const Vec3 aside{0.9f * kRadius, 0, 0.9f * kRadius};
    return {foot - aside, foot + aside + Vec3{0, pitch * float(count - 1) + kWide, 0}};
}

// `car`: where it is worked on.
void Workshop(In& in, Color shelves, const char* car) {
    const Rect& q = in.floor;
    in.wares = wares::Paints;
    in.Shelf(West, 0.5f, q.z1 - 0.5f, 0.45f, 2, 4, shelves);
    in.Counter(1.1f, q.z1 - 0.75f, 8.7f, q.z1 - 0.1f, 0x9a3a34, pal::kSteel);
    const Bounds tyres = Tyres(in.m, in.At(11.7f, q.z1 - 0.5f), 4, 0.21f);
    // Tyres was given a point that At had already turned into the site's coordinates, so its
    // bounds go to the site and not to in.Solid.
    in.site.Box(tyres.lo, tyres.hi, Layer::Furniture);
    for (const float line : {2.2f, q.z1 - 3})
        in.Box(2.2f, line - 0.12f, 12.7f, line + 0.12f, 0.001f, 0.012f, 0xf5c542, false);
    in.Place(car, 7.5f, q.Middle().y, 0, -90);
}

void RepairShop(In& in) { Workshop(in, 0x3f6fa8, "Repair place"); }
void PaintShop(In& in) { Workshop(in, 0xd05a9a, "Paint place"); }

void GarageFront(Outside& out) {
    out.Name(4.35f, 0.85f, 0.1f, Surface::Lamp);
    out.Lamp({out.walls.x1 + 1.5f, 4, 6.5f}, pal::kLamp, 200, 12);
}

void RepairFront(Outside& out) {
    const Vec3 bench = out.At({out.walls.x1 + 0.5f, 0, 1.2f});
    PlaceBench(out.site, bench.x, bench.z, 90);
    // Counts back from the end of the shared list, so it must come straight after PlaceBench,
    // before anything else adds a seat.
    out.site.out.seats.end()[-2].id = "Mechanic's seat"; // in its middle
    GarageFront(out);
    const Bounds tyres = Tyres(out.m, {out.walls.x1 + 0.6f, 0, 12.1f}, 3);
    out.Solid(tyres.lo, tyres.hi, Layer::Furniture);
}

void PaintFront(Outside& out) {
    GarageFront(out);
    for (const float z : {12.1f, 11.75f, 11.4f}) { // tins
        const Vec3 foot{out.walls.x1 + 0.6f, 0, z};
        out.m.Ink(out.dice.Pick({0xe5483au, 0x3f8fe0u, 0xffc23au}))
            .Rod(foot, foot + Vec3{0, 0.36f, 0}, 0.15f, 0.15f, 10);
    }
}

constexpr Interior kRepairRooms[] = {{"repair_in", RepairShop}};
constexpr Interior kPaintRooms[] = {{"paint_in", PaintShop}};

} // namespace

extern const Premises kRepairShop{"repair", kRepairRooms, RepairFront};
extern const Premises kPaintShop{"paint", kPaintRooms, PaintFront};

} // namespace art::town
