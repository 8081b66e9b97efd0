// Pupils spend their breaks on the roof: lawns round a path, and a court.
#include "art/town/ground/Soils.h"
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

// In the house's own metres. Paint, floor, walls, windows and door lamp are placed from it, but
// the roof over it and the door have numbers of their own.
constexpr Rect kStairHouse{68, 0.03f, 74, 9.88f};

struct Field {
    Rect rect;
    Color color;
    Surface surface = Surface::Matt;
};
// Lines are not drawn as strips but left over: a painted rectangle larger by kLine lies under the
// coloured one and shows as an edge 8 cm wide. The line across the middle of the court is the
// exception, a strip of its own.
constexpr float kLine = 0.08f;
constexpr Color kGreen = 0x9bd56e, kClay = 0xd98a6a;
constexpr Rect kCourt{78.97f, 2.43f, 106.97f, 12.83f};
// What comes first lies on what comes later.
const Field kFields[] = {
    {{12.97f, 2.43f, 24.37f, 6.43f}, kGreen, kLawn},
    {{26.57f, 2.43f, 37.97f, 6.43f}, kGreen, kLawn},
    {{40.17f, 2.43f, 51.57f, 6.43f}, kGreen, kLawn},
    {{12.97f, 8.83f, 24.37f, 12.83f}, kGreen, kLawn},
    {{26.57f, 8.83f, 37.97f, 12.83f}, kGreen, kLawn},
    {{40.17f, 8.83f, 51.57f, 12.83f}, kGreen, kLawn},
    {{92.97f - kLine / 2, 2.43f, 92.97f + kLine / 2, 12.83f}, pal::kPaint},
    {{79.57f, 5.23f, 83.37f, 10.03f}, kClay},
    {{79.57f, 5.23f - kLine, 83.37f + kLine, 10.03f + kLine}, pal::kPaint},
    {{102.57f, 5.23f, 106.37f, 10.03f}, kClay},
    {{102.57f - kLine, 5.23f - kLine, 106.37f, 10.03f + kLine}, pal::kPaint},
    {kCourt.Grown(-0.6f), 0x6fb59a},
    {kCourt.Grown(-0.6f + kLine), pal::kPaint},
    {kCourt, kClay},
};

void Paint(Outside& out, const std::vector<Rect>& shown, Color color, Surface surface) {
    // All paint lies at one height, so the rectangles handed in must not overlap one another.
    // PaintFields sees to that by cutting.
    const float y = out.house.roof;
    out.m.Ink(color, surface);
    for (const Rect& r : shown) FaceUp(out.m, r, y);
}

void PaintFields(Outside& out) {
    // Begins as the whole roof without the stair house and loses each field in turn. What is left
    // at the end is paved.
    std::vector<Rect> bare = Without({out.walls}, kStairHouse);
    for (const Field& field : kFields) {
        std::vector<Rect> shown{field.rect};
        // Cuts away the fields listed before this one. The end of the loop is the address of the
        // field, so the outer loop has to go by reference: a copy would lie outside the array. The
        // clay of the court comes last, is cut by the 13 before it and keeps a border of 0.52 m.
        for (const Field* above = kFields; above != &field; ++above)
            shown = Without(shown, above->rect);
        Paint(out, shown, field.color, field.surface);
        bare = Without(bare, field.rect);
    }
    Paint(out, bare, 0xe2d6c0, kPaving);
}

// What one stands on, while PaintFields makes what one sees. The stair house is left out first,
// then its landing is put back without the hole of the stairs.
void Floor(Outside& out) {
    const float top = out.house.roof;
    std::vector<Rect> floor = Without({out.walls}, kStairHouse);
    // Picks the stairs of this house that end at the roof, comparing heights in the town's measure
    // with 0.1 to spare.
    for (const Stairs& stairs : out.site.plan.stairs) // its landing is drawn with the stairs
        if (stairs.building == out.house.id && stairs.y1 > out.inTown.roof - 0.1f)
            for (const Rect& landing : Without({kStairHouse}, out.Own(StairHole(stairs))))
                floor.push_back(landing);
    for (const Rect& r : floor) out.Solid(r, top - 0.19f, top, Layer::Ground);
}

// Both are open where the ramp arrives.
void Railings(Outside& out) {
    const float top = out.house.roof;
    // The railings run 0.22 inside the walls. The gap is the ramp's rectangle with 0.1 more on
    // each side, and only its z range is used, to split the east railing in two.
    const Rect q = out.walls.Grown(-0.22f), gap = RampOf(out).Grown(0.1f);
    out.Railing({q.x0, top, q.z0}, {q.x1, top, q.z0}, pal::kMint);
    out.Railing({q.x0, top, q.z1}, {q.x1, top, q.z1}, pal::kMint);
    out.Railing({q.x0, top, q.z0}, {q.x0, top, q.z1}, pal::kMint);
    out.Railing({q.x1, top, q.z0}, {q.x1, top, gap.z0}, pal::kMint);
    out.Railing({q.x1, top, gap.z1}, {q.x1, top, q.z1}, pal::kMint);
}

void Rim(Outside& out) {
    const float top = out.house.roof;
    const Rect outer = out.walls.Grown(0.1f), inner = out.walls.Grown(-0.12f),
               gap = RampOf(out).Grown(0.1f);
    // Two strips along the long sides, one at the west end, and two at the east end that stop at
    // either side of the ramp. They reach from 0.1 outside the walls to 0.12 inside.
    for (const Rect& r : {Rect{outer.x0, outer.z0, outer.x1, inner.z0},
                          {outer.x0, inner.z1, outer.x1, outer.z1},
                          {outer.x0, inner.z0, inner.x0, inner.z1},
                          {inner.x1, outer.z0, outer.x1, gap.z0},
                          {inner.x1, gap.z1, outer.x1, outer.z1}})
        out.carpenter.Box({r.x0, top - 0.12f, r.z0}, {r.x1, top + 0.16f, r.z1}, pal::kWhite);
}

constexpr float kStairHouseHigh = 2.95f;

// With from above zero the wall begins that far over the roof and leaves an opening below it; the
// piece over the door uses this. What is drawn and what is solid are the same box.
void StairHouseWall(Outside& out, const Rect& ground, float from = 0) {
    const float roof = out.house.roof;
    const Vec3 lo{ground.x0, roof + from, ground.z0},
        hi{ground.x1, roof + kStairHouseHigh, ground.z1};
    out.carpenter.Box(lo, hi, 0xfff3dc);
    out.Solid(lo, hi);
}

void StairHouseWalls(Outside& out) {
    constexpr float kDoor0 = 70.17f, kDoor1 = 71.77f, kLintel = 2.2f;
    // Walls extend 0.15 outside the rectangle and 0.19 inside, 0.34 in all.
    const Rect outer = kStairHouse.Grown(0.15f), inner = kStairHouse.Grown(-0.19f);
    StairHouseWall(out, {outer.x0, outer.z0, inner.x0, outer.z1});
    StairHouseWall(out, {inner.x1, outer.z0, outer.x1, outer.z1});
    StairHouseWall(out, {inner.x0, outer.z0, inner.x1, kStairHouse.z0 + 0.16f});
    // The side with the door takes three pieces: one left of it, one right of it, and one above
    // from 2.2 to 2.95. The opening is 71.77 - 70.17 = 1.6 wide.
    StairHouseWall(out, {inner.x0, inner.z1, kDoor0, outer.z1});
    StairHouseWall(out, {kDoor1, inner.z1, inner.x1, outer.z1});
    StairHouseWall(out, {kDoor0, inner.z1, kDoor1, outer.z1}, kLintel);
}

// One that nobody looks through.
void PaintedWindow(Outside& out, float x, float z, float yaw) {
    constexpr float kHalf = 0.8f, kSill = 0.95f, kHead = 2.2f;
    const Vec3 foot{x, out.house.roof, z};
    Mesh& m = out.m;
    // From here on the window is drawn about its own foot, looking to +z, and yaw turns it to the
    // wall it belongs to.
    const Local here(m, Move(foot) * Turn(yaw));
    m.Ink(pal::kWhite)
        .Box({-kHalf - 0.07f, kSill - 0.07f, 0}, {kHalf + 0.07f, kHead + 0.07f, 0.04f}, kNoBack);
    // Each pane is 0.77 wide, from -0.8 to -0.03 and from 0.03 to 0.8. The 6 cm between them show
    // the white box behind as a bar, and 0.045 keeps the glass 5 mm in front of it.
    for (const float left : {-kHalf, 0.03f})
        Sheet(Pane(m, 0x9fc8e0, out.At(foot)), left, kSill, kHalf - 0.03f, kHead - kSill, 0.045f);
}

void StairHouse(Outside& out) {
    const float top = out.house.roof + kStairHouseHigh;
    const Rect walls = kStairHouse.Grown(0.15f);
    StairHouseWalls(out);
    for (const float x : {69.47f, 72.53f}) PaintedWindow(out, x, walls.z0, 180);
    for (const float z : {2.43f, 5.03f, 7.63f}) {
        PaintedWindow(out, walls.x0, z, -90);
        PaintedWindow(out, walls.x1, z, 90);
    }
    // 3.15 is half the 6 m of the stair house and the 0.15 by which its walls stand out, so the
    // two have to change together.
    out.carpenter.Hip({71, top + 0.1f, 4.93f}, 3.15f, 5, 1.1f, 0.6f, pal::kRoofTeal, 0.35f, 0, 12);
    const Vec3 lamp{70.97f, top - 0.45f, kStairHouse.z1 + 0.2f}; // over the door
    out.m.Ink(0xffe6b8, Surface::Lamp).Ball(lamp, {0.16f, 0.13f, 0.12f}, 10, 6);
    // The light is set half a metre out from the drawn lamp and a little lower, away from the
    // wall.
    out.Lamp(lamp + Vec3{0, -0.1f, 0.5f}, pal::kLamp, 150, 12);
}

void FlowerBox(Outside& out, float x, float z) {
    const float foot = out.house.roof, top = foot + 0.5f;
    const Vec3 lo{x - 1.6f, foot, z - 0.35f}, hi{x + 1.6f, top, z + 0.35f};
    out.carpenter.Box(lo, hi, 0xc98a5a);
    out.Solid(lo, hi, Layer::Furniture);
    for (int i = 0; i < 6; ++i) {
        const Color leaves = i % 2 ? pal::kDeepLeaf : pal::kLeaf;
        // Bushes 0 and 3 blossom. The rest are green, the odd ones 1 and 5 darker than 2 and 4.
        out.m.Ink(i % 3 ? leaves : pal::kBlossomDeep)
            .Ball({x - 1.3f + 0.52f * float(i), top + 0.12f, z}, {0.34f, 0.28f, 0.32f}, 7, 4);
    }
}

void Bench(Outside& out, float x, float z) {
    const float foot = out.house.roof, seat = foot + 0.4f, top = foot + 0.46f;
    out.carpenter.Box({x - 1, seat, z - 0.2f}, {x + 1, top, z + 0.2f}, pal::kWood);
    // leg is the left edge of a leg 0.1 wide, so -0.8 and 0.7 are even about the middle.
    for (const float leg : {x - 0.8f, x + 0.7f})
        out.carpenter.Box({leg, foot, z - 0.16f}, {leg + 0.1f, seat, z + 0.16f}, pal::kSteel);
    out.Solid({x - 1, foot, z - 0.2f}, {x + 1, top, z + 0.2f}, Layer::Furniture);
}

void WaterTank(Outside& out, float x, float z) {
    constexpr float kRadius = 1.1f;
    const float foot = out.house.roof, top = foot + 1.9f;
    out.m.Ink(pal::kSkyWall, Surface::Satin).Rod({x, foot, z}, {x, top, z}, kRadius, kRadius, 14);
    // The solid is the square round the tank, so its corners stand out beyond the curve.
    out.Solid({x - kRadius, foot, z - kRadius}, {x + kRadius, top, z + kRadius});
}

} // namespace

void Roof(Outside& out) {
    PaintFields(out);
    Floor(out);
    Railings(out);
    Rim(out);
    StairHouse(out);
    // Box and bench go in pairs outside the long edges of the lawns. The box ends at x + 1.6 and
    // the bench begins at x + 2.2, which leaves 0.6 between them.
    for (const float x : {13.97f, 25.97f, 37.97f, 97.97f, 111.97f})
        for (const float z : {1.43f, 13.83f}) {
            FlowerBox(out, x, z);
            Bench(out, x + 3.2f, z);
        }
    WaterTank(out, 7.97f, 12.03f);
}

} // namespace art::town::school
