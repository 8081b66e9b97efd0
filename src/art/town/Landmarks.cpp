// Buildings that are like no other.
#include "art/shapes/Forms.h"
#include "art/town/Frame.h"
#include "art/town/Houses.h"
#include "art/town/Ornaments.h"
#include "art/town/Outdoors.h"
#include "art/town/Soils.h"

#include <array>
#include <span>

namespace art::town {

namespace {

void RoofRail(Site& s, Mesh& m, Vec3 a, Vec3 b, float high, Color c) {
    const float len = Length(b - a);
    const int n = std::max(1, int(len / 1.6f));
    m.Ink(c, Surface::Satin);
    for (float y : {0.45f, 0.8f, high})
        m.Rod(a + Vec3{0, y, 0}, b + Vec3{0, y, 0}, 0.022f, 0.022f, 5);
    for (int i = 0; i <= n; ++i) {
        const Vec3 p = Blend(a, b, float(i) / float(n));
        m.Box(p - Vec3{0.025f, 0, 0.025f}, p + Vec3{0.025f, high, 0.025f}, kNoBottom);
    }
    // The block has its length on its own z, so yaw is measured from +z towards +x: a run along z
    // gives 0, one along +x gives 90. It is turned about the vertical only, so a and b have to lie
    // at the same height for it to match the rods.
    const float yaw = std::atan2(b.x - a.x, b.z - a.z) * 180 / kPi;
    s.Block((a + b) * 0.5f + Vec3{0, high / 2, 0}, {0.05f, high / 2, len / 2}, yaw, Layer::Wall);
}

// One that nobody looks through.
void PaintedWindow(Mesh& m, Vec3 foot, float yaw) {
    constexpr float kHalf = 0.8f, kSill = 0.95f, kHead = 2.2f;
    // From here z = 0 is the face of the wall and +z points out of it. Callers choose the yaw to
    // suit: 180 for a wall that looks to -z, 90 for +x, -90 for -x.
    const Local here(m, Move(foot) * Turn(yaw));
    m.Ink(pal::kWhite)
        .Box({-kHalf - 0.07f, kSill - 0.07f, 0}, {kHalf + 0.07f, kHead + 0.07f, 0.04f}, kNoBack);
    // Each pane is 0.77 wide, from -0.8 to -0.03 and from 0.03 to 0.8, which leaves 0.06 of the
    // white board between them as the middle bar. They lie at 0.045, just before the board's front
    // at 0.04, as two sheets in one plane would flicker.
    for (const float x : {-kHalf, 0.03f})
        Sheet(Pane(m, 0x9fc8e0, foot), x, kSill, kHalf - 0.03f, kHead - kSill, 0.045f);
}

// Pupils spend their breaks on the school's roof: lawns round a path, and a court. What comes first
// lies on what comes later.
struct Field {
    Rect rect;
    Color color;
    Surface surface = Surface::Matt;
};
constexpr float kLine = 0.08f;
constexpr Rect kCourt{99, 90.4f, 127, 100.8f};
// A painted line is a white rectangle kLine larger than the field listed before it. With the
// smaller one cut out, a rim 0.08 wide is left: the inner court starts at x = 99.6, its white
// partner at 99.52. The two small end fields grow on three sides only, because their fourth side
// already lies on the court's own line.
const Field kRoofFields[] = {
    {{33, 90.4f, 44.4f, 94.4f}, 0x9bd56e, kLawn},
    {{46.6f, 90.4f, 58, 94.4f}, 0x9bd56e, kLawn},
    {{60.2f, 90.4f, 71.6f, 94.4f}, 0x9bd56e, kLawn},
    {{33, 96.8f, 44.4f, 100.8f}, 0x9bd56e, kLawn},
    {{46.6f, 96.8f, 58, 100.8f}, 0x9bd56e, kLawn},
    {{60.2f, 96.8f, 71.6f, 100.8f}, 0x9bd56e, kLawn},
    {{113 - kLine / 2, 90.4f, 113 + kLine / 2, 100.8f}, pal::kPaint},
    {{99.6f, 93.2f, 103.4f, 98}, 0xd98a6a},
    {{99.6f, 93.2f - kLine, 103.4f + kLine, 98 + kLine}, pal::kPaint},
    {{122.6f, 93.2f, 126.4f, 98}, 0xd98a6a},
    {{122.6f - kLine, 93.2f - kLine, 126.4f, 98 + kLine}, pal::kPaint},
    {kCourt.Grown(-0.6f), 0x6fb59a},
    {kCourt.Grown(-0.6f + kLine), pal::kPaint},
    {kCourt, 0xd98a6a},
};

// Covers the roof with rectangles that all lie at height y and never overlap, so nothing flickers
// and no layer needs an offset. The list bare holds the floor without its openings and is used up
// as fields are taken from it. Fields themselves are not cut by the openings, so a new field has
// to keep clear of the stair well, which spans x from 88.03 to 94.03.
void PaintRoof(Mesh& m, std::vector<Rect> bare, float y) {
    // The corners run counterclockwise as seen from above, which makes the quad face up.
    const auto lay = [&](const Rect& r) {
        m.Quad({r.x0, y, r.z1}, {r.x1, y, r.z1}, {r.x1, y, r.z0}, {r.x0, y, r.z0});
    };
    for (size_t i = 0; i < std::size(kRoofFields); ++i) {
        const Field& field = kRoofFields[i];
        std::vector<Rect> shown{field.rect};
        // The span holds the first i entries, which are the ones lying on top of this field. For i
        // = 0 it is empty and the field is drawn whole.
        for (const Field& above : std::span(kRoofFields, i)) shown = Without(shown, above.rect);
        m.Ink(field.color, field.surface);
        for (const Rect& r : shown) lay(r);
        // The full rectangle is taken off, not just the pieces shown; whatever hides the rest of
        // it has been taken off already.
        bare = Without(bare, field.rect);
    }
    // What no field has claimed becomes paving, so this has to follow the loop.
    m.Ink(0xe2d6c0, kPaving);
    for (const Rect& r : bare) lay(r);
}

} // namespace

// Builds what the plain shell lacks: roof, stair house, entrance and car ramp. Shapes take two
// ways: some go straight into the shell's mesh m, others into b, which reaches the cell through
// one Add further down. Collision is given to s separately, so a shape that is moved needs its Box
// or Block moved as well. Many places are fixed world coordinates and do not follow the house if
// its rectangle changes.
void SchoolFront(Site& s, const House& h) {
    Cell& c = s.Shell(h);
    Mesh& m = c.mesh[Solid];
    const Rect r = h.parts[0].rect;
    const float top = h.roof;
    const Rect well{88.03f, 88, 94.03f, 97.85f}; // the stair house
    const std::vector<Rect> floor = Without({r}, well);
    PaintRoof(m, floor, top);
    // The slab to stand on has its upper face exactly at the painted roof and reaches 0.19 down.
    for (const Rect& q : floor) s.Box({q.x0, top - 0.19f, q.z0}, {q.x1, top, q.z1}, Layer::Ground);
    // The floor above leaves out the whole well, so whatever part of it the stairs' own hole does
    // not take gets its collision here. Only flights of this house that end no more than 0.1 below
    // the roof count; lower ones have no business with this slab.
    for (const Stairs& stairs : s.plan.stairs) // its landing is drawn with the stairs
        if (stairs.building == h.id && stairs.y1 > top - 0.1f)
            for (const Rect& q : Without({well}, StairHole(stairs)))
                s.Box({q.x0, top - 0.19f, q.z0}, {q.x1, top, q.z1}, Layer::Ground);
    const Rect in = r.Grown(-0.22f);
    RoofRail(s, m, {in.x0, top, in.z0}, {in.x1, top, in.z0}, 1.2f, pal::kMint);
    RoofRail(s, m, {in.x0, top, in.z1}, {in.x1, top, in.z1}, 1.2f, pal::kMint);
    RoofRail(s, m, {in.x0, top, in.z0}, {in.x0, top, in.z1}, 1.2f, pal::kMint);
    // The side at x1 is railed in two runs that leave z from 93 to 98.2 open, where cars come up
    // the ramp. The white edging below has the same gap. Both are plain numbers, so moving the
    // ramp in the plan means changing them too.
    RoofRail(s, m, {in.x1, top, in.z0}, {in.x1, top, 93.0f}, 1.2f, pal::kMint);
    RoofRail(s, m, {in.x1, top, 98.2f}, {in.x1, top, in.z1}, 1.2f, pal::kMint);
    for (const Rect& q : {Rect{r.x0 - 0.1f, r.z0 - 0.1f, r.x1 + 0.1f, r.z0 + 0.12f},
                          {r.x0 - 0.1f, r.z1 - 0.12f, r.x1 + 0.1f, r.z1 + 0.1f},
                          {r.x0 - 0.1f, r.z0 + 0.12f, r.x0 + 0.12f, r.z1 - 0.12f},
                          {r.x1 - 0.12f, r.z0 - 0.1f, r.x1 + 0.1f, 93.0f},
                          {r.x1 - 0.12f, 98.2f, r.x1 + 0.1f, r.z1 + 0.1f}})
        m.Ink(pal::kWhite).Box({q.x0, top - 0.12f, q.z0}, {q.x1, top + 0.16f, q.z1});
    // the stair house
    const float up = top + 2.95f;
    m.Ink(0xfff3dc);
    // Draws and blocks with the same two corners, so what is seen and what is bumped into cannot
    // drift apart. The walls rely on the ink set just before, which is why they come ahead of the
    // windows, as PaintedWindow changes it.
    auto wall = [&](Vec3 lo, Vec3 hi) {
        m.Box(lo, hi);
        s.Box(lo, hi);
    };
    // The two long walls take the corners and the others fit between them, from x0 + 0.19 to x1 -
    // 0.19. The side at z1 comes in three pieces round a doorway 1.6 wide, x from 90.2 to 91.8,
    // and 2.2 high.
    wall({well.x0 - 0.15f, top, well.z0 - 0.15f}, {well.x0 + 0.19f, up, well.z1 + 0.15f});
    wall({well.x1 - 0.19f, top, well.z0 - 0.15f}, {well.x1 + 0.15f, up, well.z1 + 0.15f});
    wall({well.x0 + 0.19f, top, well.z0 - 0.15f}, {well.x1 - 0.19f, up, well.z0 + 0.16f});
    wall({well.x0 + 0.19f, top, well.z1 - 0.19f}, {90.2f, up, well.z1 + 0.15f});
    wall({91.8f, top, well.z1 - 0.19f}, {well.x1 - 0.19f, up, well.z1 + 0.15f});
    wall({90.2f, top + 2.2f, well.z1 - 0.19f}, {91.8f, up, well.z1 + 0.15f});
    // Each foot lies on the outer face of a wall, 0.15 outside the well. The side with the door
    // gets none.
    for (const auto& [at, yaw] : {std::pair{Vec3{89.5f, top, well.z0 - 0.15f}, 180.f},
                                  {Vec3{92.56f, top, well.z0 - 0.15f}, 180.f},
                                  {Vec3{well.x0 - 0.15f, top, 90.4f}, -90.f},
                                  {Vec3{well.x0 - 0.15f, top, 93}, -90.f},
                                  {Vec3{well.x0 - 0.15f, top, 95.6f}, -90.f},
                                  {Vec3{well.x1 + 0.15f, top, 90.4f}, 90.f},
                                  {Vec3{well.x1 + 0.15f, top, 93}, 90.f},
                                  {Vec3{well.x1 + 0.15f, top, 95.6f}, 90.f}})
        PaintedWindow(m, at, yaw);
    // What goes into b is already in world coordinates, as it is added later at the origin with no
    // turn.
    Building b;
    Carpenter k(b);
    for (float x : {34.f, 46.f, 58.f, 118.f, 132.f}) // planters and benches for the lunch break
        for (float z : {89.4f, 101.8f}) {
            k.Box({x - 1.6f, top, z - 0.35f}, {x + 1.6f, top + 0.5f, z + 0.35f}, 0xc98a5a);
            s.Box({x - 1.6f, top, z - 0.35f}, {x + 1.6f, top + 0.5f, z + 0.35f}, Layer::Furniture);
            // Balls 0 and 3 are blossoms. For the others the blend is exactly 0 or 1, so 2 and 4
            // are plain leaf and 1 and 5 deep leaf. They run from x - 1.3 to x + 1.3, which keeps
            // the row centred in its box.
            for (int i = 0; i < 6; ++i)
                b.solid
                    .Ink(i % 3 ? Mixed(pal::kLeaf, pal::kDeepLeaf, float(i % 2))
                               : pal::kBlossomDeep)
                    .Ball({x - 1.3f + 0.52f * float(i), top + 0.62f, z}, {0.34f, 0.28f, 0.32f}, 7,
                          4);
            k.Box({x + 2.2f, top + 0.40f, z - 0.2f}, {x + 4.2f, top + 0.46f, z + 0.2f}, pal::kWood);
            for (float u : {2.4f, 3.9f})
                k.Box({x + u, top, z - 0.16f}, {x + u + 0.1f, top + 0.40f, z + 0.16f}, pal::kSteel);
            // The bench is blocked from the roof up to its seat, so nothing gets in between the
            // legs.
            s.Box({x + 2.2f, top, z - 0.2f}, {x + 4.2f, top + 0.46f, z + 0.2f}, Layer::Furniture);
        }
    k.Hip({91.03f, up + 0.1f, 92.9f}, 3.15f, 5.0f, 1.1f, 0.6f, pal::kRoofTeal, 0.35f, 0, 12);
    // clock and name above the entrance
    k.Box({77.6f, top - 0.6f, r.z0 - 0.30f}, {86.4f, top + 2.4f, r.z0 + 0.10f}, 0xfff3dc);
    k.Box({77.4f, top + 2.4f, r.z0 - 0.42f}, {86.6f, top + 2.62f, r.z0 + 0.2f}, pal::kRoofTeal);
    // The clock stands at 0.303, a hair before the board's front at 0.30, so that the two do not
    // share a plane. It draws into b.solid and therefore has to come before b is added.
    s.Clock(b.solid, {82, top + 0.05f, r.z0 - 0.303f}, 180, 2.1f);
    // canopy over the steps
    k.Canopy({78.2f, 3.75f, r.z0 - 3.0f}, {85.8f, 4.0f, r.z0}, pal::kWhite);
    for (float x : {78.6f, 85.4f}) {
        b.solid.Ink(pal::kWhite)
            .Rod({x, 0, r.z0 - 2.7f}, {x, 3.75f, r.z0 - 2.7f}, 0.15f, 0.15f, 10, false);
        s.Box({x - 0.15f, 0, r.z0 - 2.85f}, {x + 0.15f, 3.7f, r.z0 - 2.55f});
    }
    for (float x : {31.f, 52.f, 62.f, 76.f, 88.f, 104.3f, 124.6f})
        k.Box({x - 0.18f, 0, r.z0 - 0.16f}, {x + 0.18f, top, r.z0}, pal::kWhite);
    b.lamps.push_back({{82, 2.5f, r.z0 - 1.6f}, pal::kLamp, 90, 10});
    b.solid
        .Ink(0xffe6b8, Surface::Lamp) // over the door to the roof
        .Ball({91, top + 2.5f, well.z1 + 0.2f}, {0.16f, 0.13f, 0.12f}, 10, 6);
    b.lamps.push_back({{91, top + 2.4f, well.z1 + 0.7f}, pal::kLamp, 150, 12});
    b.solid.Ink(pal::kSkyWall, Surface::Satin)
        .Rod({28, top, 100}, {28, top + 1.9f, 100}, 1.1f, 1.1f, 14);
    // Shapes and lamps put into b after this call would not be part of what is added here.
    s.Add(c, b, {0, 0, 0}, 0);
    // A square of 28 ± 1.1 by 100 ± 1.1 stands in for the round body of radius 1.1 drawn above.
    s.Box({26.9f, top, 98.9f}, {29.1f, top + 1.9f, 101.1f});
    s.Sign(c, "school", h.id, {82, 4.02f, r.z0 - 2.92f}, 180, 0.66f, 0.07f);
    // the car ramp
    const Thing& t = s.plan.FindThing("roof_ramp");
    const float x0 = t.rect.x0, x1 = t.rect.x1, z0 = t.rect.z0, z1 = t.rect.z1;
    // The deck falls from roof height at x0 to 0.02 at x1, so it ends just above the ground
    // instead of in its plane. The second quad is the underside, 0.42 lower at both ends, with its
    // corners in the opposite order so that it faces down.
    m.Ink(0xc4c1ba).Quad({x0, top, z1}, {x1, 0.02f, z1}, {x1, 0.02f, z0}, {x0, top, z0});
    m.Ink(0xe4dfd4).Quad({x1, -0.4f, z1}, {x0, top - 0.42f, z1}, {x0, top - 0.42f, z0},
                         {x1, -0.4f, z0});
    const Mat4 keep = m.frame;
    for (float z : {z0, z1 - 0.16f}) { // kerb walls
        const Vec3 a{x0, top, z}, e{x1, 0.02f, z};
        m.Ink(pal::kWhite);
        // A kerb is two slanted faces 0.16 apart, from 0.45 below the deck's edge to 0.5 above it,
        // closed by the mint strip on top. The face at side 0 lists its corners backwards, so that
        // the two look away from each other.
        for (float side : {0.f, 0.16f}) {
            const Vec3 q[4] = {a + Vec3{0, -0.45f, side}, e + Vec3{0, -0.45f, side},
                               e + Vec3{0, 0.5f, side}, a + Vec3{0, 0.5f, side}};
            side > 0 ? m.Quad(q[0], q[1], q[2], q[3]) : m.Quad(q[3], q[2], q[1], q[0]);
        }
        m.Ink(pal::kMint)
            .Quad(a + Vec3{0, 0.5f, 0.16f}, e + Vec3{0, 0.5f, 0.16f}, e + Vec3{0, 0.5f, 0},
                  a + Vec3{0, 0.5f, 0});
        // These blocks stay upright, so 16 short ones step down the slope where a single one could
        // not follow it. Each is a sixteenth of the ramp long and spans from 0.3 below to 0.8
        // above the deck's height at its middle. The first sits at u = 1/32, where y is 31/32 of
        // top.
        for (int i = 0; i < 16; ++i) {
            const float u = (float(i) + 0.5f) / 16, y = top * (1 - u);
            s.Block({Blend(x0, x1, u), y + 0.25f, z + 0.08f}, {(x1 - x0) / 32, 0.55f, 0.08f}, 0,
                    Layer::Wall);
        }
    }
    m.frame = keep;
    // The half sizes are in the ramp's own axes, with its length on z. The turn of -90 points that
    // z to -x, towards the high end at x0.
    s.Ramp({(x0 + x1) / 2, top / 2, (z0 + z1) / 2}, {(z1 - z0) / 2, top / 2, (x1 - x0) / 2}, -90);
    // Pillars stand 8 apart and stop 14 short of the foot, where the deck gets low. A ramp 60 long
    // has them at 6, 14, 22, 30 and 38 from x0. Each ends 0.4 under the line of the deck, which is
    // inside its thickness of 0.42, so no gap shows.
    for (float x = x0 + 6; x < x1 - 14; x += 8) {
        const float y = top * (1 - (x - x0) / (x1 - x0)) - 0.4f;
        for (float z : {z0 + 0.7f, z1 - 0.7f}) {
            m.Ink(pal::kWhite).Rod({x, 0, z}, {x, y, z}, 0.26f, 0.26f, 8, false);
            s.Box({x - 0.26f, 0, z - 0.26f}, {x + 0.26f, y, z + 0.26f});
        }
    }
}

// Dresses a stack of storeys. The loop takes h.parts as ordered from the bottom up: each part gets
// timber bands, each but the last a skirt of roof round its top, and the last one the main roof
// with its fish. A part put in out of order would land the main roof on the wrong storey.
void Keep(Site& s, const House& h) {
    Building b;
    Carpenter c(b);
    for (size_t i = 0; i < h.parts.size(); ++i) {
        const Part& p = h.parts[i];
        // Middle gives a Vec2, so m.y is a z coordinate here and in the functions below.
        const Vec2 m = p.rect.Middle();
        const float hx = p.rect.Width() / 2, hz = p.rect.Depth() / 2;
        for (float q : {0.55f, 3.1f}) // dark timber bands
            for (float t : {-1.f, 1.f}) {
                // The band is 0.1 thick and centred on the wall's face, so half of it shows. It
                // runs 0.05 past both corners, where it meets the band of the next side.
                c.Box({p.rect.x0 - 0.05f, p.y0 + q, m.y + t * hz - 0.05f},
                      {p.rect.x1 + 0.05f, p.y0 + q + 0.16f, m.y + t * hz + 0.05f}, 0x4a4e5c);
                c.Box({m.x + t * hx - 0.05f, p.y0 + q, p.rect.z0 - 0.05f},
                      {m.x + t * hx + 0.05f, p.y0 + q + 0.16f, p.rect.z1 + 0.05f}, 0x4a4e5c);
            }
        if (i + 1 < h.parts.size()) {
            c.Skirt({m.x, p.y1 - 0.45f, m.y}, hx, hz, 1.35f, 1.1f, pal::kTile, 1.5f, 0.55f);
            // The gables change sides from storey to storey: those of part 1 look along z, those
            // of parts 0 and 2 along x. The sign picked from yaw puts each on the side it looks
            // to, so yaw 180 goes with -z and yaw 90 with +x.
            if (i == 1)
                for (float yaw : {0.f, 180.f})
                    c.Dormer({m.x, p.y1 - 0.5f, m.y + (yaw > 0 ? -1 : 1) * (hz + 1.0f)}, yaw, 2.9f,
                             2.1f, 2.6f, pal::kTile);
            if (i == 0 || i == 2)
                for (float yaw : {90.f, -90.f})
                    c.Dormer({m.x + (yaw > 0 ? 1 : -1) * (hx + 1.0f), p.y1 - 0.5f, m.y}, yaw, 2.6f,
                             1.9f, 2.6f, pal::kTile);
        } else {
            c.Hip({m.x, p.y1, m.y}, hx, hz, 4.2f, hx * 0.55f, pal::kTile, 1.6f, 0.8f, 30);
            for (float t : {-1.f, 1.f}) { // the golden fish
                // The ridge reaches hx * 0.55 to either side and rises 4.2. The fish repeat both
                // numbers to stand on its ends, so they have to change together.
                const float x = m.x + t * hx * 0.55f, y = p.y1 + 4.2f;
                std::vector<Ring> fish;
                // Five rings from the foot, u = 0, to the tail, u = 1, bend the body. Its centre
                // starts 0.1 towards the middle of the roof and ends 0.4 away from it, while the
                // rings shrink, 0.24 becoming 0.096 one way and 0.17 becoming 0.085 the other. The
                // flat ball drawn afterwards at 0.5 is the tail fin.
                for (int k = 0; k < 5; ++k) {
                    const float u = float(k) / 4;
                    fish.push_back(
                        {{x - t * (0.25f * u - 0.75f * u * u + 0.1f), y + 0.1f + 1.25f * u, m.y},
                         {0.24f * (1 - 0.6f * u), 0, 0},
                         {0, 0, 0.17f * (1 - 0.5f * u)}});
                }
                b.solid.Ink(pal::kGold, Surface::Gloss).Loft(fish, 8, true, true);
                b.solid.Ball({x + t * 0.50f, y + 1.42f, m.y}, {0.30f, 0.16f, 0.06f}, 7, 4);
            }
        }
    }
    for (float t : {-1.f, 1.f}) b.lamps.push_back({{-370.3f + t * 6, 31, 520}, 0xffd9a0, 700, 28});
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
    s.Sign(s.Shell(h), "castle", h.id, {-367.2f, 29.4f, 523.42f}, 180, 1.7f, 0.06f);
}

void Chapel(Site& s, const House& h) {
    Building b;
    Carpenter c(b);
    c.outside = pal::kWhite;
    const Rect r = h.parts[0].rect;
    const Vec2 m = r.Middle();
    const float top = h.parts[0].y1, hx = r.Width() / 2, hz = r.Depth() / 2;
    // The gable is drawn in a frame turned by 90, where its own x runs along the world's z. That
    // is why hz is passed before hx.
    b.solid.frame = Move({m.x, top, m.y}) * Turn(90);
    c.Gable({0, 0, 0}, hz, hx, 4.2f, 0x5f8fc8, 0.5f);
    // What follows is in world coordinates again and would land in the wrong place if the turned
    // frame stayed.
    b.solid.frame = {};
    // the tower over the door
    const float z = r.z1 - 1.7f;
    c.Box({m.x - 1.6f, top + 1.2f, z - 1.6f}, {m.x + 1.6f, top + 7.4f, z + 1.6f}, pal::kWhite);
    // One side of the tower is described looking to +z and repeated at four turns, with heights
    // counted from top. The second Hold names the tip twice, which makes its four corners a
    // triangle, one face of the spire.
    for (float yaw : {0.f, 90.f, 180.f, 270.f}) {
        const Mat4 keep = b.solid.frame;
        b.solid.frame = Move({m.x, top, z}) * Turn(yaw);
        b.solid.Ink(0x3f5a7a).Box({-0.55f, 4.4f, 1.58f}, {0.55f, 6.4f, 1.63f}, kNoBack);
        b.solid.Ink(pal::kGold, Surface::Gloss).Ball({0, 5.3f, 1.62f}, {0.34f, 0.4f, 0.1f}, 8, 5);
        c.Hold({-1.6f, 1.2f, 1.6f}, {1.6f, 1.2f, 1.6f}, {1.6f, 7.4f, 1.6f}, {-1.6f, 7.4f, 1.6f});
        c.Hold({-2.05f, 7.4f, 2.05f}, {2.05f, 7.4f, 2.05f}, {0, 13, 0}, {0, 13, 0});
        b.solid.frame = keep;
    }
    const Ring spire[] = {FlatRing({m.x, top + 7.4f, z}, 2.05f, 2.05f, 0, 1),
                          FlatRing({m.x, top + 13, z}, 0.05f, 0.05f, 0, 1)};
    b.solid.Ink(0x5f8fc8).Loft(spire, 8, true);
    c.Box({m.x - 0.06f, top + 12.8f, z - 0.06f}, {m.x + 0.06f, top + 14.6f, z + 0.06f}, pal::kGold,
          Surface::Gloss);
    c.Box({m.x - 0.5f, top + 13.7f, z - 0.06f}, {m.x + 0.5f, top + 13.85f, z + 0.06f}, pal::kGold,
          Surface::Gloss);
    // This height is a fixed 12 above the world's zero, unlike the tower, whose heights follow
    // top. The petals below use the same 12.
    b.solid.Ink(0xffc0d0).Rod({m.x, 12.0f, r.z1 - 0.02f}, {m.x, 12.0f, r.z1 + 0.08f}, 1.05f, 1.05f,
                              20); // rose window
    // Eight petals stand 45 degrees apart on a circle of 0.62. Neighbours are about 0.47 from
    // centre to centre and 0.24 in radius, so they just touch. With four tones for eight petals,
    // opposite ones have the same colour.
    for (int i = 0; i < 8; ++i) {
        const float a = kPi * float(i) / 4;
        constexpr Color tones[] = {0x7fc8f0, 0xffd76a, 0xf07a9a, 0x9adf9a};
        b.solid.Ink(tones[i % 4], Surface::Window)
            .Ball({m.x + 0.62f * std::cos(a), 12 + 0.62f * std::sin(a), r.z1 + 0.09f},
                  {0.24f, 0.24f, 0.03f}, 8, 4);
    }
    b.lamps.push_back({{m.x, 11, r.z1 + 2}, pal::kLamp, 200, 14});
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
}

// Drawn in a turned frame, as seen from the front. The frame acts on what goes into b.solid, but s
// and b.lamps know nothing of it: blocks pass through Apply one by one, and the lamps are moved
// together at the end.
void Shrine(Site& s, const House& h) { // looks east
    Building b;
    Carpenter c(b);
    const Rect r = h.parts[0].rect;
    const Vec2 m = r.Middle();
    const float y = h.floors[0], H = h.parts[0].y1 - y;
    b.solid.frame = Move({m.x, 0, m.y}) * Turn(90); // front +z, x runs south
    // The turn by 90 swaps the sides, so the half length along x comes from the depth and the one
    // along z from the width.
    const float X = r.Depth() / 2, Z = r.Width() / 2;
    // The comma after the Rod ties the Block to it as one loop body, so each column is drawn and
    // blocked. The pair at ±2.4 flanks the entrance. All stand 0.06 out from the wall line.
    for (float x : {-X, -X * 0.6f, -2.4f, 2.4f, X * 0.6f, X})
        for (float z : {Z, -Z})
            b.solid.Ink(pal::kVermilion, Surface::Satin)
                .Rod({x, y, z + (z > 0 ? 0.06f : -0.06f)}, {x, y + H, z + (z > 0 ? 0.06f : -0.06f)},
                     0.16f, 0.16f, 8, false),
                s.Block(Apply(b.solid.frame, {x, y + H / 2, z + (z > 0 ? 0.06f : -0.06f)}),
                        {0.15f, H / 2, 0.15f}, 0, Layer::Wall);
    c.Box({-X - 0.2f, y + H - 0.4f, Z}, {X + 0.2f, y + H - 0.1f, Z + 0.24f}, pal::kVermilion);
    for (const float x : {-X * 0.8f, -X * 0.3f - 1.2f, X * 0.3f + 1.2f, X * 0.8f}) { // lattices
        c.Box({x - 0.7f, y + 1.1f, Z}, {x + 0.7f, y + 2.5f, Z + 0.05f}, pal::kDarkWood);
        // Eight bars of 0.08 with gaps as wide: the first starts at -0.6, the last at 0.52 and
        // ends at 0.6, which leaves a margin of 0.1 on the panel.
        for (float u = -0.6f; u < 0.6f; u += 0.16f)
            c.Box({x + u, y + 1.2f, Z + 0.05f}, {x + u + 0.08f, y + 2.4f, Z + 0.09f}, 0x5fae8a);
    }
    // For q = -1 the end at q * X is the smaller one, so min and max put the corners in order. The
    // rail leaves the entrance free between -2.4 and 2.4.
    for (const float q : {-1.f, 1.f})
        c.Box({std::min(q * 2.4f, q * X), y + 0.7f, Z},
              {std::max(q * 2.4f, q * X), y + 0.88f, Z + 0.12f}, pal::kVermilion);
    c.Hip({0, y + H, 0}, X, Z, 4.4f, X * 0.55f, 0x5a7f78, 1.7f, 0.7f, 30);
    for (float q : {-1.f, 1.f}) {
        b.solid.Ink(pal::kGold, Surface::Gloss)
            .Ball({q * (X * 0.55f + 0.1f), y + H + 4.5f, 0}, {0.2f, 0.28f, 0.22f}, 8, 5);
        // The two rods lean opposite ways, from ∓0.3 below to ±0.7 above, and so cross over the
        // ridge 0.39 above their lower ends.
        for (float k : {-1.f, 1.f})
            b.solid.Ink(pal::kDarkWood)
                .Rod({q * X * 0.5f, y + H + 4.2f, -k * 0.3f},
                     {q * X * 0.5f, y + H + 5.5f, k * 0.7f}, 0.07f, 0.06f, 4);
    }
    // porch: two posts, rope with paper strips, bell
    for (float q : {-1.f, 1.f}) {
        // The posts start at the ground and not at the floor y, as they stand out in front of the
        // building.
        b.solid.Ink(pal::kVermilion, Surface::Satin)
            .Rod({q * 2.6f, h.ground, Z + 2.6f}, {q * 2.6f, y + 3.0f, Z + 2.6f}, 0.16f, 0.15f, 8,
                 false);
        const Vec3 p = Apply(b.solid.frame, {q * 2.6f, h.ground + 1.5f, Z + 2.6f});
        s.Block(p, {0.16f, 1.5f, 0.16f}, 0, Layer::Wall);
    }
    c.Hip({0, y + 3.0f, Z + 2.05f}, 2.9f, 1.4f, 1.2f, 1.7f, 0x5a7f78, 0.6f, 0.3f, 14);
    b.solid.Add(StrawRope(5), b.solid.frame * Move({0, y + 2.66f, Z + 2.64f}));
    b.solid.Ink(pal::kGold, Surface::Gloss).Ball({0, y + 2.4f, Z + 1.2f}, {0.2f, 0.2f, 0.2f}, 9, 6);
    b.solid.Rod({0, y + 2.5f, Z + 1.2f}, {0, y + 3.44f, Z + 1.2f}, 0.03f, 0.03f, 6, false);
    constexpr int kTwists = 12; // of the bell's rope
    // Twelve pieces of 0.1 make a rope from y + 1.1 to y + 2.3. The bell's lower edge is at y +
    // 2.2, so the top piece ends inside it. Each piece widens upwards, which gives the notched
    // outline of a twist.
    for (int i = 0; i < kTwists; ++i) {
        const float foot = y + 1.1f + 0.1f * float(i);
        b.solid.Ink(i % 2 ? pal::kWhite : pal::kVermilion)
            .Rod({0, foot, Z + 1.2f}, {0, foot + 0.1f, Z + 1.2f}, 0.04f, 0.055f, 6);
    }
    for (float q : {-1.f, 1.f})
        b.lamps.push_back({{q * 1.8f, y + 2.3f, Z + 1.2f}, 0xffb870, 110, 9});
    b.solid.frame = {};
    // The lamps were noted in the shrine's own axes. This takes them to the world, once, after the
    // last one has been pushed. The matrix is written out anew because the frame has just been
    // reset.
    for (Building::Lamp& l : b.lamps) l.at = Apply(Move({m.x, 0, m.y}) * Turn(90), l.at);
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
}

// Places are world coordinates throughout; h serves only to find the shell that everything is
// added to.
void Palace(Site& s, const House& h) { // corner towers with golden tips
    Building b;
    Carpenter c(b);
    c.outside = 0xfffaf0;
    for (auto [x, z] : {std::pair{-42.5f, 1007.8f},
                        {-18.9f, 1007.8f},
                        {3.2f, 1007.8f},
                        {26.7f, 1007.8f},
                        {-42.5f, 1098.2f},
                        {26.7f, 1098.2f}}) {
        b.solid.Ink(0xfffaf0).Rod({x, 61.7f, z}, {x, 73.5f, z}, 2.2f, 2.2f, 16, false);
        b.solid.Ink(0xf2d488).Rod({x, 73.2f, z}, {x, 73.9f, z}, 2.45f, 2.45f, 16);
        b.solid.Ink(0x4f7fc4).Rod({x, 73.9f, z}, {x, 80.5f, z}, 2.7f, 0.06f, 16);
        c.HoldRound({x, 0, z}, {{2.2f, 72}, {2.7f, 73.9f}, {0, 80.6f}});
        b.solid.Ink(pal::kGold, Surface::Gloss).Ball({x, 80.7f, z}, {0.3f, 0.45f, 0.3f}, 8, 6);
        for (float y : {64.f, 68.2f})
            for (int k = 0; k < 4; ++k) {
                // Windows look out at 45, 135, 225 and 315 degrees. The test point lies 2.4 from
                // the axis, just outside the tower's radius of 2.2. If it falls within the palace,
                // that window would open into the building and is left out.
                const float a = 45 + 90 * float(k);
                const Vec3 p = Away({x, y, z}, a, 2.4f);
                if (s.plan.FindHouse("palace").Bounds().Has(p.x, p.z)) continue;
                b.solid.frame = Move({x, y, z}) * Turn(a);
                // The frame's back at 1.9 is inside the round wall and its front at 2.26 outside,
                // so no gap shows where flat meets curved. The pane lies 0.01 further out.
                b.solid.Ink(0xe6c26a).Box({-0.5f, -0.1f, 1.9f}, {0.5f, 1.75f, 2.26f}, kNoBack);
                b.solid.Ink(0x9fc8e0, Surface::Window)
                    .Quad({-0.4f, 0, 2.27f}, {0.4f, 0, 2.27f}, {0.4f, 1.65f, 2.27f},
                          {-0.4f, 1.65f, 2.27f});
                b.solid.frame = {};
            }
        s.Block({x, 67, z}, {2.0f, 6, 2.0f}, 0, Layer::Wall);
    }
    // the great gable of the hall
    c.Dormer({-7.9f, 71.0f, 1066.6f}, 180, 7, 5.2f, 9, 0x4f7fc4);
    // The porch is symmetric about x = -7.9, the middle of the gable: columns at 3.3 and 6.1 to
    // either side, the canopy 7.1. Columns end at 66.2, where the canopy begins.
    for (float x : {-14.f, -11.2f, -4.6f, -1.8f}) {
        b.solid.Ink(0xfffaf0).Rod({x, 61.9f, 1064.6f}, {x, 66.2f, 1064.6f}, 0.42f, 0.38f, 12,
                                  false);
        s.Block({x, 64, 1064.6f}, {0.4f, 2.2f, 0.4f}, 0, Layer::Wall);
    }
    c.Canopy({-15, 66.2f, 1063.9f}, {-0.8f, 66.7f, 1067}, 0xf2d488);
    b.solid.Ink(0xfffaf0).Box({-15, 66.7f, 1063.9f}, {-0.8f, 67.5f, 1064.1f});
    for (float x : {-13.f, -3.f}) b.lamps.push_back({{x, 65, 1062}, pal::kLamp, 400, 20});
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
}

void Tower(Site& s, const House& h) {
    Mesh& m = s.Shell(h).mesh[Solid];
    const Rect r = h.parts[0].rect;
    const float top = h.roof;
    // The roof is cut round the lift's hole and each piece is both drawn and made solid, so the
    // shaft stays open for the car.
    for (const Rect& p : Without({r}, LiftHole(s.plan))) {
        m.Ink(0xd4d2cc).Quad({p.x0, top, p.z1}, {p.x1, top, p.z1}, {p.x1, top, p.z0},
                             {p.x0, top, p.z0});
        s.Box({p.x0, top - 0.3f, p.z0}, {p.x1, top, p.z1}, Layer::Ground);
    }
    const Rect in = r.Grown(-0.2f);
    for (auto [a, b] : {std::pair{Vec3{in.x0, top, in.z0}, Vec3{in.x1, top, in.z0}},
                        {Vec3{in.x0, top, in.z1}, Vec3{in.x1, top, in.z1}},
                        {Vec3{in.x0, top, in.z0}, Vec3{in.x0, top, in.z1}},
                        {Vec3{in.x1, top, in.z0}, Vec3{in.x1, top, in.z1}}})
        RoofRail(s, m, a, b, 1.2f, pal::kSteel);
    // blue strips up the facade, a crown of light
    for (int side = 0; side < 4; ++side) {
        const Mat4 keep = m.frame;
        const Vec2 c = r.Middle();
        // Half the width of the face and its distance from the middle. They swap on odd sides: for
        // a roof 20 by 30, side 0 has w = 10 and d = 15, side 1 has w = 15 and d = 10.
        const float w = side % 2 ? r.Depth() / 2 : r.Width() / 2,
                    d = side % 2 ? r.Width() / 2 : r.Depth() / 2;
        m.frame = Move({c.x, 0, c.y}) * Turn(90.f * float(side));
        for (float x : {-w + 0.35f, w - 0.35f})
            m.Ink(0x6f9fd8).Box({x - 0.34f, 4.6f, d}, {x + 0.34f, top + 0.3f, d + 0.22f}, kNoBack);
        // The band of light is 0.16 deep and the blue strips are 0.22, so the strips stand out in
        // front of it at the corners.
        m.Ink(0xffe9b0, Surface::Lamp)
            .Box({-w, top - 0.25f, d}, {w, top - 0.05f, d + 0.16f}, kNoBack);
        // Needed before the next turn and for the world coordinates used after the loop.
        m.frame = keep;
    }
    m.Ink(pal::kSteel, Surface::Satin).Rod({-40, top, 268}, {-40, top + 9, 268}, 0.09f, 0.03f, 6);
    m.Ink(0xff4a3a, Surface::Lamp).Ball({-40, top + 9, 268}, {0.16f, 0.16f, 0.16f}, 8, 5);
    m.Ink(pal::kWhite).Box({-36.5f, 3.6f, r.z0 - 2.6f}, {-27.5f, 3.85f, r.z0});
    s.Box({-36.5f, 3.6f, r.z0 - 2.6f}, {-27.5f, 3.85f, r.z0});
    for (float x : {-36.f, -28.f}) {
        m.Rod({x, 0, r.z0 - 2.3f}, {x, 3.6f, r.z0 - 2.3f}, 0.16f, 0.16f, 10, false);
        s.Box({x - 0.16f, 0, r.z0 - 2.46f}, {x + 0.16f, 3.6f, r.z0 - 2.14f});
    }
    for (const float x : {-34.5f, -29.5f}) { // in the canopy
        // The panel hangs 0.04 below the canopy's underside at 3.6. Its top is buried in the
        // canopy and so is not drawn.
        m.Ink(pal::kLamp, Surface::Lamp)
            .Box({x - 0.9f, 3.56f, r.z0 - 1.5f}, {x + 0.9f, 3.61f, r.z0 - 1.1f}, kNoTop);
        s.Lamp({x, 2.3f, r.z0 - 1.3f}, pal::kLamp, 50, 11, false);
    }
    s.Sign(s.Shell(h), "tower", h.id, {-32, 3.87f, r.z0 - 2.5f}, 180, 0.72f, 0.07f);
    Chance dice(21); // a garden on the roof
    for (float x : {-40.f, -24.f})
        for (float z : {249.f, 255.f, 261.f}) {
            m.Add(Planter(4, dice), Move({x, top, z}));
            s.Box({x - 2, top, z - 0.3f}, {x + 2, top + 0.8f, z + 0.3f}, Layer::Furniture);
            s.Prop(s.Shell(h), "Obj/ChairBenchPark", {x, top, z - 0.75f}, 180, "tower_roof");
        }
    // the lift: its shaft, and the places of the car and of the landings
    const Thing& lift = s.plan.FindThing("lift");
    const Rect q = lift.rect;
    const auto& stops = kLiftStops;
    const Vec2 mid = q.Middle();
    // The shaft reaches 2.7 above the last stop. The loop below uses the same 2.7 as the height of
    // the uppermost walls, so both have to change together.
    s.out.shafts.push_back({"lift", h.id, {q.x0, stops[0], q.z0}, {q.x1, stops[3] + 2.7f, q.z1}});
    s.out.movers.push_back({Mover::LiftCar,
                            "TowerLift",
                            h.id,
                            {{"Shaft", -1, {mid.x, stops[0], mid.y}, 180}},
                            {std::begin(stops), std::end(stops)}});
    // Each stop gets a door that is a mover of its own, and a piece of shaft wall with a doorway.
    // The wall's height depends on the storey: 4.35 at the lowest stop, 3.3 at the next two, 2.7
    // on the roof.
    for (int i = 0; i < 4; ++i) {
        const float y = stops[i], high = i == 3 ? 2.7f : i == 0 ? 4.35f : 3.3f;
        s.out.movers.push_back({Mover::ShaftDoor,
                                "TowerLift door " + std::to_string(i),
                                h.id,
                                {{"Landing", -1, {mid.x, y, q.z0}, 180}},
                                {}});
        // The piece on the roof goes into the shell, the others into the inside cells numbered 0,
        // 11 and 20. Tying these to i means that a change in kLiftStops needs a change here.
        Mesh& w = i == 3 ? m : s.Inside(h, i == 0 ? 0 : i == 1 ? 11 : 20, mid.x).mesh[Solid];
        w.Ink(i == 3 ? 0xdfe6ee : 0xe9dfd0);
        auto wall = [&](Vec3 lo, Vec3 hi) {
            w.Box(lo, hi, kNoBottom);
            s.Box(lo, hi);
        };
        // The front is two sides and a lintel round an opening 1.36 wide and 2.1 high. The side
        // walls start behind the front and the back fits between them, so no two pieces fill the
        // same space.
        wall({q.x0, y, q.z0}, {mid.x - 0.68f, y + high, q.z0 + 0.12f});
        wall({mid.x + 0.68f, y, q.z0}, {q.x1, y + high, q.z0 + 0.12f});
        wall({mid.x - 0.68f, y + 2.1f, q.z0}, {mid.x + 0.68f, y + high, q.z0 + 0.12f});
        wall({q.x0, y, q.z0 + 0.12f}, {q.x0 + 0.12f, y + high, q.z1});
        wall({q.x1 - 0.12f, y, q.z0 + 0.12f}, {q.x1, y + high, q.z1});
        wall({q.x0 + 0.12f, y, q.z1 - 0.12f}, {q.x1 - 0.12f, y + high, q.z1});
        // Only the piece on the roof gets a lid, as it stands in the open. It overhangs by 0.2,
        // and by 0.5 over the door.
        if (i == 3)
            w.Ink(pal::kWhite)
                .Box({q.x0 - 0.2f, y + high, q.z0 - 0.5f},
                     {q.x1 + 0.2f, y + high + 0.2f, q.z1 + 0.2f});
    }
}

// Two quite different gates share this function. Both get a solid box for each part; the id then
// picks the looks, round towers with an arch or stone piers with leaves that move.
void Gate(Site& s, const House& h) {
    Cell& c = s.Shell(h);
    Building b;
    Carpenter k(b);
    for (const Part& p : h.parts) s.Box({p.rect.x0, p.y0, p.rect.z0}, {p.rect.x1, p.y1, p.rect.z1});
    if (h.id == "yuenchi_gate") {
        for (const Part& p : h.parts) {
            const Vec2 m = p.rect.Middle();
            constexpr Color tones[] = {0xff8fb0, 0xfff3d8};
            // Seven bands of 0.75 climb from 7.8 to 13.05, which is where the cone of the roof
            // starts.
            for (int i = 0; i < 7; ++i)
                b.solid.Ink(tones[i % 2])
                    .Rod({m.x, 7.8f + 0.75f * float(i), m.y},
                         {m.x, 7.8f + 0.75f * float(i + 1), m.y}, 2, 2, 16, false);
            b.solid.Ink(0x5f8fe0).Rod({m.x, 13.05f, m.y}, {m.x, 17.2f, m.y}, 2.5f, 0.05f, 16);
            k.HoldRound({m.x, 0, m.y}, {{2, 12.8f}, {2.5f, 13.05f}, {0, 17.2f}});
            b.solid.Ink(pal::kGold, Surface::Gloss)
                .Ball({m.x, 17.4f, m.y}, {0.3f, 0.3f, 0.3f}, 8, 6);
        }
        std::vector<Ring> arch;
        // Seventeen rings follow a parabola: at t = 0 the middle is at 14.4, at t = ±1 it is 5.6
        // to the side and down at 12.8. Odd rings are pink, on the left too, where i % 2 is -1 and
        // still counts as true. Rings are 0.7 apart and each box is 0.7 wide, so the boxes meet
        // without a gap.
        for (int i = -8; i <= 8; ++i) {
            const float t = float(i) / 8;
            Ring q{{-140 + t * 5.6f, 14.4f - 1.6f * t * t, -10},
                   {0, 0.9f, 0},
                   {0, 0, 0.5f},
                   i % 2 ? Color(0xf0609a) : Color(0xffe28a)};
            q.square = 0.9f;
            arch.push_back(q);
            s.Box(q.c - Vec3{0.35f, 0.9f, 0.45f}, q.c + Vec3{0.35f, 0.9f, 0.45f});
        }
        b.solid.Loft(arch, 8, true, true);
        // The bulbs sit on the arch's upper edge, 14.4 + 0.9, raised by 0.04. The factor 0.037 is
        // the arch's own curve at steps of 0.85: 1.6 * (0.85 / 5.6)², about 0.0369. Another span
        // or rise needs another factor.
        for (int i = -6; i <= 6; ++i)
            b.solid.Ink(0xfff0b0, Surface::Lamp)
                .Ball({-140 + float(i) * 0.85f, 15.34f - 0.037f * float(i * i), -10},
                      {0.16f, 0.16f, 0.16f}, 7, 5);
        for (float x : {-144.f, -136.f}) b.lamps.push_back({{x, 13, -7}, 0xffd6f0, 350, 18});
        s.Add(c, b, {0, 0, 0}, 0);
        s.Sign(c, "yuenchi_gate", h.id, {-140, 13.1f, -9.35f}, 0, 1.25f, 0.25f, Surface::Lamp);
    } else { // the castle's gate looks east
        for (const Part& p : h.parts)
            k.Box({p.rect.x0, p.y0 - 0.5f, p.rect.z0}, {p.rect.x1, p.y1 - 2.2f, p.rect.z1},
                  0xb8b0a2);
        k.Box({-325.4f, 31.6f, 510.86f}, {-322.6f, 34.2f, 527.14f}, pal::kWhite);
        k.Box({-325.6f, 31.4f, 510.8f}, {-322.4f, 31.7f, 527.2f}, 0x5a4030);
        // The roof's long side, 8.1 to either side, has to run along the world's z, over the beam
        // from 510.8 to 527.2.
        b.solid.frame = Move({-324, 34.2f, 519}) * Turn(90);
        k.Hip({0, 0, 0}, 8.1f, 1.35f, 2.4f, 6.4f, pal::kTile, 1.5f, 0.5f, 24);
        b.solid.frame = {};
        s.Add(c, b, {0, 0, 0}, 0);
        // One model serves both leaves. Its origin is the middle of the foot, and the nodes below
        // place it by that point.
        const int leaf = s.Model("Castle gate leaf", [](Building& g) {
            g.solid.Ink(0x6a4834).Box({-1.7f, 0, -0.09f}, {1.7f, 3.6f, 0.09f});
            for (float y : {0.5f, 1.8f, 3.1f})
                g.solid.Ink(0x3a3434).Box({-1.7f, y, -0.11f}, {1.7f, y + 0.16f, 0.11f});
            for (float x : {-1.2f, 0.f, 1.2f})
                for (float y : {0.58f, 1.88f, 3.18f})
                    for (float z : {-0.12f, 0.12f})
                        g.solid.Ink(pal::kGold, Surface::Gloss)
                            .Ball({x, y, z}, {0.07f, 0.07f, 0.04f}, 6, 4);
        });
        Mover g{Mover::Gate, "Castle gate", h.id, {{"Gate", -1, {-324, 27.66f, 519}, 90}}, {}};
        for (float q : {-1.f, 1.f}) {
            // Node 0 is the gate itself, and both hinges hang on it, 3.45 to either side. The
            // leaf's centre is 1.72 back towards the middle; with a half width of 1.7 it covers
            // 0.03 to 3.43, so a slit of 0.06 stays between the closed leaves.
            Node hinge{q < 0 ? "GateL" : "GateR", 0, {q * 3.45f, 0, 0}, 0};
            // The angles mirror each other because the leaves do, so both swing to the same side.
            hinge.turn = q * 84;
            g.nodes.push_back(hinge);
            // The parent is the hinge pushed just before, hence size minus one: 1 for the left
            // leaf, 3 for the right. Pushing anything between the two would hang the leaf on the
            // wrong node.
            Node n{q < 0 ? "LeafL" : "LeafR", int(g.nodes.size()) - 1, {-q * 1.72f, 0, 0}, 0, leaf};
            n.colliders.push_back({Collider::Box, Layer::Wall, {0, 1.8f, 0}, {1.7f, 1.8f, 0.1f}});
            g.nodes.push_back(n);
        }
        s.out.movers.push_back(g);
    }
}

// A short piece of road under a hill, along z from 352 to a blind end at 404, with its axis at x =
// 7.5. All of it is in world coordinates; h gives the solid parts and the cell.
void Tunnel(Site& s, const House& h) {
    Building b;
    Carpenter c(b);
    const float x0 = 1.5f, x1 = 13.5f, z1 = 405.5f, top = 7.8f, ceiling = 5.6f;
    for (const Part& p : h.parts)
        s.Box({p.rect.x0, p.y0 - 1, p.rect.z0}, {p.rect.x1, p.y1, p.rect.z1});
    // The hill is solid from the crown of the vault, 2.9 + 2.7 = 5.6, up to the grass at 7.8, and
    // counts as ground to stand on.
    s.Box({x0, ceiling, 352}, {x1, top, z1}, Layer::Ground);
    // vault
    constexpr int N = 10;
    // A point on half an ellipse, 4.5 wide and 2.7 high to its axes: i = 0 is the right foot at x
    // = 12, i = 5 the crown, i = N the left foot at x = 3. The feet are at 2.9, where the straight
    // walls below end.
    auto arch = [&](int i, float z) {
        const float a = kPi * float(i) / N;
        return Vec3{7.5f + 4.5f * std::cos(a), 2.9f + 2.7f * std::sin(a), z};
    };
    // The higher i comes first in each quad, which turns the vault's face inwards. The shade
    // changes every 4 along the road.
    for (float z = 352; z < 404; z += 4)
        for (int i = 0; i < N; ++i)
            b.solid.Ink(int(z / 4) % 2 ? 0xd8d2c4 : 0xe6e0d2)
                .Quad(arch(i + 1, z), arch(i, z), arch(i, z + 4), arch(i + 1, z + 4));
    for (float q : {3.0f, 12.0f}) {
        const Vec3 a{q, 0, 352}, e{q, 0, 404}, f{q, 2.9f, 404}, g{q, 2.9f, 352};
        b.solid.Ink(0xcfc8ba);
        // The corner order depends on the side, so that both walls face the road.
        q < 7 ? b.solid.Quad(g, f, e, a) : b.solid.Quad(a, e, f, g);
    }
    c.Box({2.9f, 0, 403.9f}, {12.1f, 5.7f, 404.1f}, 0x3a4048);
    // A barrier with warning lights says why the road ends in the dark.
    for (const float y : {0.5f, 0.95f}) {
        c.Box({4, y, 402.9f}, {11, y + 0.25f, 403}, 0xffc83a);
        // The dark stripes stick out 0.01 above and below the plank and 0.02 in front, so they
        // show on its edges as well and share no plane with it.
        for (const float x : {4.9f, 6.9f, 8.9f})
            c.Box({x, y - 0.01f, 402.88f}, {x + 1, y + 0.26f, 402.99f}, 0x2c3145);
    }
    for (const float x : {4.4f, 7.5f, 10.6f}) {
        c.Box({x - 0.05f, 0, 403.001f}, {x + 0.05f, 1.3f, 403.1f}, pal::kStone);
        b.solid.Ink(0xff5a3a, Surface::Lamp).Ball({x, 1.38f, 403.05f}, {0.1f, 0.1f, 0.1f}, 6, 4);
    }
    // One box across the whole road, from the barrier to the end wall, stops whatever comes in;
    // the single planks need none.
    s.Box({3, 0, 402.9f}, {12, 1.4f, 404});
    // Walkways along the walls; the hill above, whose outside keeps the sun out.
    for (const float x : {3.01f, 11.f})
        c.Box({x, -0.1f, 352.5f}, {x + 0.99f, 0.06f, 403.8f}, pal::kCurb);
    // The face towards the entrance is left out, as it would stand across the road like a wall.
    c.Box({2.6f, -0.2f, 352.5f}, {12.4f, 6, 404.3f}, pal::kStone, Surface::Matt,
          kNoBack | kNoBottom);
    // the portal
    for (int i = 0; i < N; ++i) {
        const Vec3 p = arch(i, 351.9f), q = arch(i + 1, 351.9f);
        b.solid.Ink(i % 2 ? 0xc9bca4 : 0xdccfb6);
        const float px = 7.5f + (p.x - 7.5f) * 1.4f, qx = 7.5f + (q.x - 7.5f) * 1.4f;
        b.solid.Quad({px, std::min(p.y * 1.0f + 1.2f, top), 351.9f},
                     {qx, std::min(q.y * 1.0f + 1.2f, top), 351.9f}, q, p);
    }
    c.Box({0.4f, 0, 351.6f}, {2.97f, top + 0.7f, 352.4f}, 0xd6cab2);
    c.Box({12.03f, 0, 351.6f}, {14.6f, top + 0.7f, 352.4f}, 0xd6cab2);
    c.Box({2.97f, 5.8f, 351.6f}, {12.03f, top + 0.7f, 352.4f}, 0xd6cab2);
    c.Box({0.1f, top + 0.7f, 351.4f}, {14.9f, top + 1.0f, 352.7f}, 0xb8ab94);
    b.solid.Ink(0x86c45c).Quad({x0 - 1.4f, top, z1 + 1}, {x1 + 1.4f, top, z1 + 1},
                               {x1 + 1.4f, top, 352.3f}, {x0 - 1.4f, top, 352.3f});
    // Six lamps, from z = 356 to 396. Each is a box just under the crown, with its light lower
    // down at 5 and at the middle of its length of 1.6.
    for (float z = 356; z < 402; z += 8) {
        b.solid.Ink(0xffc87a, Surface::Lamp).Box({7.1f, 5.5f, z}, {7.9f, 5.6f, z + 1.6f});
        b.lamps.push_back({{7.5f, 5, z + 0.8f}, 0xffb868, 140, 11});
    }
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
    s.Sign(s.Shell(h), "tunnel", h.id, {7.5f, 6.3f, 351.55f}, 180, 0.9f, 0.06f);
}

void CoasterStation(Site& s, const House& h) {
    Cell& c = s.Shell(h);
    Building b;
    Carpenter k(b);
    const Rect r = h.parts[0].rect;
    const float y = h.floors[0];
    // the platform lies on both sides of the track
    for (const Rect& q : {Rect{r.x0, r.z0, r.x1, -45.3f}, {r.x0, -42.7f, r.x1, r.z1}}) {
        k.Slab({q.x0, h.ground - 0.3f, q.z0}, {q.x1, y, q.z1}, 0xf2dcb8, 0xd8604a);
        s.Box({q.x0, h.ground - 0.3f, q.z0}, {q.x1, y, q.z1}, Layer::Ground);
    }
    // This piece closes the last 1.6 of the gap at x1, so one can walk from one side of the track
    // to the other.
    k.Slab({r.x1 - 1.6f, h.ground - 0.3f, -45.3f}, {r.x1, y, -42.7f}, 0xf2dcb8, 0xd8604a);
    s.Box({r.x1 - 1.6f, h.ground - 0.3f, -45.3f}, {r.x1, y, -42.7f}, Layer::Ground);
    for (float x = r.x0 + 0.4f; x < r.x1; x += 5.8f)
        for (float z : {r.z0 + 0.3f, r.z1 - 0.3f}) {
            b.solid.Ink(0xfff3d8).Rod({x, y, z}, {x, h.roof - 0.5f, z}, 0.13f, 0.13f, 8, false);
            s.Box({x - 0.13f, y, z - 0.13f}, {x + 0.13f, h.roof - 0.6f, z + 0.13f});
        }
    k.Gable({r.Middle().x, h.roof - 0.6f, r.Middle().y}, r.Width() / 2, r.Depth() / 2, 2.2f,
            0x3f7fd0, 0.7f);
    b.lamps.push_back({{r.Middle().x, h.roof - 1.2f, r.Middle().y}, pal::kLamp, 200, 14});
    s.Add(c, b, {0, 0, 0}, 0);
    s.Sign(c, "coaster_st", h.id, {r.x1 + 0.08f, h.roof - 0.5f, r.Middle().y}, 90, 0.8f, 0.09f,
           Surface::Lamp);
}

void Hideout(Site& s, const House& h) { // the roof is where the second exit leads
    Mesh& m = s.Shell(h).mesh[Solid];
    const Rect r = h.parts[0].rect, in = r.Grown(-0.2f);
    const float top = h.roof, eaves = top + 3.3f;
    m.Ink(0xd8cabc).Quad({r.x0, top, r.z1}, {r.x1, top, r.z1}, {r.x1, top, r.z0},
                         {r.x0, top, r.z0});
    for (auto [a, b] : {std::pair{Vec3{in.x0, top, in.z0}, Vec3{in.x1, top, in.z0}},
                        {Vec3{in.x0, top, in.z1}, Vec3{in.x1, top, in.z1}},
                        {Vec3{in.x0, top, in.z0}, Vec3{in.x0, top, in.z1}},
                        {Vec3{in.x1, top, in.z0}, Vec3{in.x1, top, in.z1}}})
        RoofRail(s, m, a, b, 1.2f, pal::kWhite);
    s.Box({r.x0, top - 0.3f, r.z0}, {r.x1, top, r.z1}, Layer::Ground);
    // A tiled roof on posts shades the terrace.
    for (float x : {in.x0, r.Middle().x, in.x1})
        for (float z : {in.z0, in.z1}) {
            m.Ink(0x8a6a54).Rod({x, top, z}, {x, eaves, z}, 0.16f, 0.16f, 6, false);
            s.Box({x - 0.16f, top, z - 0.16f}, {x + 0.16f, eaves, z + 0.16f}, Layer::Wall);
        }
    // The ceiling's corners go round the other way than the roof floor's above, so it faces down
    // to the terrace.
    m.Ink(0xe8d8c0).Quad({r.x0, eaves, r.z0}, {r.x1, eaves, r.z0}, {r.x1, eaves, r.z1},
                         {r.x0, eaves, r.z1});
    Building roof;
    // The roof is built round the origin and turned by 90 when it is added, so the depth is given
    // as its x and the width as its z.
    Carpenter(roof).Hip({0, 0, 0}, r.Depth() / 2, r.Width() / 2, 4.2f, 4, pal::kTile, 1.4f, 0.5f,
                        22);
    s.Add(s.Shell(h), roof, {r.Middle().x, eaves, r.Middle().y}, 90);
    Chance dice(5);
    // The trees stand at fixed places in the world. Each draws a number first, and below 0.4 it
    // becomes a cherry.
    for (const Vec2 tree : {Vec2{290, 512},
                            {290.5f, 520},
                            {297, 526},
                            {305, 527},
                            {313, 525.5f},
                            {318, 516},
                            {318.5f, 507},
                            {316, 499},
                            {307, 490.6f},
                            {297, 490.5f}})
        Plant(s, dice.Unit() < 0.4f ? "cherry" : "garden", tree.x, tree.y, dice);
}

} // namespace art::town
