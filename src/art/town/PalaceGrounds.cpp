// Before and upon the palace: railing and gate, clipped beds, cornices, a dome.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

namespace {

// Dresses the yard before the palace and the eaves above it, in world x and z. PalaceGrounds runs
// the parts in a fixed order, and one Chance goes through the flower beds and then the court, so a
// changed draw shifts the colours and plants after it. Shapes are gathered in a local Building and
// handed over with s.Add, while boxes given to s itself use the same numbers and must be moved
// along with them. kAxis is the x about which the grounds are mirrored, kYard the height they
// stand on and kEaves that of the cornices.
constexpr float kYard = 62, kAxis = -8, kEaves = 71;
constexpr Color kMarble = 0xfffaf0, kBlue = 0x4f7fc4, kHedge = 0x57a452;

Building Pillar(float half, float high) {
    Building b;
    Carpenter c(b);
    c.Box({-half, -0.3f, -half}, {half, high, half}, kMarble);
    c.Box({-half - 0.08f, high, -half - 0.08f}, {half + 0.08f, high + 0.16f, half + 0.08f},
          0xf2d488);
    b.solid.Ink(pal::kLamp, Surface::Lamp)
        .Ball({0, high + 0.14f + half * 0.7f, 0}, Vec3{half * 0.7f}, 8, 5);
    return b;
}

// The bowl is one skin drawn through four rings, and the narrow second ring makes the stem. Steps
// of 52 degrees give seven blooms, the last at 312.
Building Urn(Color bloom) {
    Building b;
    b.solid.Ink(kMarble).Box({-0.4f, 0, -0.4f}, {0.4f, 0.7f, 0.4f}, kNoBottom);
    const Ring bowl[] = {FlatRing({0, 0.7f, 0}, 0.28f, 0.28f), FlatRing({0, 0.85f, 0}, 0.1f, 0.1f),
                         FlatRing({0, 1.1f, 0}, 0.42f, 0.42f),
                         FlatRing({0, 1.4f, 0}, 0.52f, 0.52f)};
    b.solid.Loft(bowl, 10);
    b.solid.Ink(pal::kLeaf).Ball({0, 1.45f, 0}, {0.52f, 0.3f, 0.52f}, 8, 4);
    b.solid.Ink(bloom).lod = Mesh::Near;
    for (float yaw = 0; yaw < 360; yaw += 52)
        b.solid.Ball(Away({0, 1.66f, 0}, yaw, 0.3f), Vec3{0.13f}, 5, 3);
    return b;
}

// The gate has no leaves: everybody is welcome.
void Railing(Site& s) {
    // Posts are built once and shared. The rails reach 2.7 either way because a bay is 6 long and
    // half a post, 0.3, is taken off at each end.
    constexpr float z = 985.2f, kBay = 6;
    static const Building kPost = Pillar(0.3f, 2), kGatePost = Pillar(0.6f, 4.2f);
    Building bay;
    for (const float y : {0.3f, 1.5f})
        bay.solid.Ink(pal::kIron, Surface::Satin).Box({-2.7f, y, -0.03f}, {2.7f, y + 0.06f, 0.03f});
    // The level of detail stays set on the mesh for what follows, so the thin bars are near detail
    // while the two rails above are not.
    bay.solid.lod = Mesh::Near;
    // Thirteen bars, from -2.4 to 2.4. The limit of 2.5 leaves room for the rounding that adds up
    // in x.
    for (float x = -2.4f; x < 2.5f; x += 0.4f) {
        bay.solid.Ink(pal::kIron, Surface::Satin)
            .Rod({x, 0, 0}, {x, 1.8f, 0}, 0.022f, 0.022f, 3, false);
        bay.solid.Ink(pal::kGold, Surface::Gloss)
            .Rod({x, 1.7f, 0}, {x, 1.92f, 0}, 0.055f, 0, 3, false);
    }
    for (const float side : {-1.f, 1.f}) {
        Put(s, kGatePost, kAxis + side * 4.6f, z, 0, {0.6f, 2.1f, 0.6f});
        s.Lamp({kAxis + side * 4.6f, kYard + 4, z - 1.2f}, pal::kLamp, 200, 14, false);
        // Seven bays a side, at 4.9, 10.9 and so on to 40.9. The first rail begins at 5.2 from the
        // axis, just where the gate post ends (4.6 + 0.6).
        for (float away = 4.9f; away < 46; away += kBay) {
            Put(s, bay, kAxis + side * (away + kBay / 2), z, 0, {kBay / 2, 0.9f, 0.1f});
            Put(s, kPost, kAxis + side * (away + kBay), z, 0, {0.3f, 1, 0.3f});
        }
    }
    Building arch;
    for (const float lift : {0.f, 0.45f}) {
        std::vector<Vec3> line;
        // Steps of 0.125 are exact in a float, so the line ends at u = 1. The curve is 3.6 high at
        // the posts and 5.1 in the middle, and its ends at 4.1 reach 0.1 into the gate posts,
        // whose inner faces are at 4.0.
        for (float u = -1; u < 1.05f; u += 0.125f)
            line.push_back({4.1f * u, 3.6f + lift + 1.5f * (1 - u * u), 0});
        arch.solid.Ink(pal::kGold, Surface::Gloss).Tube(line, 0.06f, 5);
        for (const Vec3 p : line)
            if (lift == 0) arch.solid.Ball(p + Vec3{0, 0.22f, 0}, {0.12f, 0.2f, 0.04f}, 6, 3);
    }
    s.Add(arch, {kAxis, kYard, z}, 0);
}

// Low hedges round four beds of one colour each.
void Parterre(Site& s, const Rect& r, Chance& dice) {
    Building b;
    const Vec2 mid = r.Middle();
    // Paths 2 wide cross in the middle. For the bed from x -54 to -36.6 the middle is -45.3, so
    // the first quarter ends at -46.3.
    for (const Rect& quarter : {Rect{r.x0, r.z0, mid.x - 1, mid.y - 1},
                                {mid.x + 1, r.z0, r.x1, mid.y - 1},
                                {r.x0, mid.y + 1, mid.x - 1, r.z1},
                                {mid.x + 1, mid.y + 1, r.x1, r.z1}}) {
        const Rect bed = quarter.Grown(-0.5f);
        const Color bloom = dice.Pick({0xf0506au, 0xff9ab8u, 0xffd04au, 0xb088e8u});
        // Set anew for each quarter, since the blooms of the one before left the mesh at Near.
        b.solid.lod = Mesh::Both;
        // The hedge is a full block, not a ring. The bed is 0.5 smaller all round and its top, at
        // 0.53, lies just above the hedge's 0.5, which leaves a green border.
        b.solid.Ink(kHedge).RoundBox({quarter.x0, -0.2f, quarter.z0},
                                     {quarter.x1, 0.5f, quarter.z1}, 0.12f);
        b.solid.Ink(Darker(bloom, 0.15f))
            .Box({bed.x0, 0.4f, bed.z0}, {bed.x1, 0.53f, bed.z1}, kNoBottom);
        b.solid.lod = Mesh::Near;
        // Each bloom draws for its tint and its height, so another spacing changes everything
        // drawn later from the same dice.
        for (float x = bed.x0 + 0.3f; x < bed.x1; x += 0.75f)
            for (float z = bed.z0 + 0.3f; z < bed.z1; z += 0.75f)
                b.solid.Ink(Lighter(bloom, dice.Between(0, 0.4f)))
                    .Rod({x, 0.5f, z}, {x, dice.Between(0.7f, 0.85f), z}, 0.36f, 0.1f, 5, false);
        s.Box({quarter.x0, kYard, quarter.z0}, {quarter.x1, kYard + 0.6f, quarter.z1},
              Layer::Furniture);
    }
    s.Add(s.Open(mid.x, mid.y), b, {0, kYard, 0}, 0);
    // Bushes within 7 of the axis are left out to keep the way to the door open: the second bed
    // would have a pair at -14.2, which is 6.2 from it.
    for (const float x : {r.x0 - 1.4f, r.x1 + 1.4f})
        for (const float z : {r.z0 + 0.6f, r.z1 - 0.6f})
            if (std::abs(x - kAxis) > 7) Plant(s, "topiary", x, z, dice);
}

// Along the eaves from a to b, which have the outside on their right.
void Cornice(Mesh& m, Vec2 a, Vec2 b) {
    const float length = Length(b - a);
    // Puts the origin at a, with z running towards b and x pointing outwards. An edge along +x
    // gives a yaw of 90, which turns local x to -z.
    m.frame = Move({a.x, kEaves, a.y}) * Turn(std::atan2(b.x - a.x, b.y - a.y) * 180 / kPi);
    m.Ink(0xf2d488).Box({0, -0.75f, 0.01f}, {0.32f, -0.45f, length - 0.01f}, kNoLeft);
    m.Ink(kMarble).lod = Mesh::Near;
    for (float z = 0.3f; z < length - 0.4f; z += 0.9f)
        m.Box({0, -1.05f, z}, {0.22f, -0.75f, z + 0.35f}, kNoLeft | kNoTop);
    // The mesh is shared by further cornices, the dormers and the dome, so both settings are put
    // back.
    m.lod = Mesh::Both;
    m.frame = {};
}

// Parts overlap so that no gap shows: the ball's top is at 13.5, and the lantern on it starts at
// 13. With its foot at 76 the spire ends at 94.4.
void Dome(Building& b, Vec3 foot) {
    Mesh& m = b.solid;
    m.frame = Move(foot);
    m.Ink(kMarble).Rod({0, 0, 0}, {0, 7.5f, 0}, 5, 5, 16, false);
    m.Ink(0xf2d488).Rod({0, 7.2f, 0}, {0, 7.9f, 0}, 5.5f, 5.5f, 16);
    m.Ink(kBlue, Surface::Satin).Ball({0, 7.9f, 0}, {4.9f, 5.6f, 4.9f}, 16, 12);
    m.Ink(kMarble).Rod({0, 13, 0}, {0, 15.2f, 0}, 0.9f, 0.9f, 8, false);
    m.Ink(pal::kGold, Surface::Gloss).Rod({0, 15.2f, 0}, {0, 18.4f, 0}, 1.2f, 0.03f, 8);
    // Pairs of radius and height along the outline, to be changed with the shapes above. At radius
    // 2.5, for instance, the ball is 7.9 + 4.8 = 12.7 high.
    Carpenter(b).HoldRound({}, {{5, 0},
                                {5, 7.9f},
                                {4.2f, 10.8f},
                                {2.5f, 12.7f},
                                {0.9f, 13.4f},
                                {0.9f, 15.2f},
                                {0, 18.4f}});
    // The turn comes after the move, so each window swings about the dome's own axis. The glass
    // stands 0.03 before its frame, or the two would flicker.
    for (float yaw = 0; yaw < 360; yaw += 45) {
        m.frame = Move(foot) * Turn(yaw);
        m.Ink(0xe6c26a).Box({-0.75f, 3.8f, 4.6f}, {0.75f, 6.6f, 5.04f}, kNoBack);
        m.Ink(0x9fc8e0, Surface::Window).Box({-0.6f, 3.95f, 5}, {0.6f, 6.45f, 5.07f}, kNoBack);
    }
    m.frame = {};
}

void Crown(Site& s) {
    const House& palace = s.plan.FindHouse("palace");
    Building b;
    // These are positions in the plan's list of parts, so reordering that list moves the cornices
    // and the dormers. The corners run so that the outside stays on the right, as Cornice needs.
    for (const size_t wing : {0u, 1u, 4u}) {
        const Rect& r = palace.parts[wing].rect;
        const Vec2 corners[] = {{r.x0, r.z0}, {r.x1, r.z0}, {r.x1, r.z1}, {r.x0, r.z1}};
        for (size_t i = 0; i < 4; ++i) Cornice(b.solid, corners[i], corners[(i + 1) % 4]);
        if (wing < 2)
            Carpenter(b).Dormer({r.Middle().x, kEaves, r.z0 - 0.4f}, 180, 4.2f, 3, 7, kBlue);
    }
    Dome(b, {kAxis, 76, 1082});
    s.Add(s.Shell(palace), b, {0, 0, 0}, 0);
}

void Fountain(Site& s) {
    Building b;
    Carpenter c(b);
    const Vec2 f = s.plan.FindThing("fountain").rect.Middle();
    // Each basin is 0.8 higher and 1.15 narrower than the one below. They are 0.5 deep, so the
    // column further down has to bridge the 0.3 between them.
    for (int i = 0; i < 3; ++i)
        b.solid.Ink(i % 2 ? 0xe6ddcc : 0xfffaf0)
            .Rod({f.x, 62 + 0.5f * float(i) * 1.6f, f.y},
                 {f.x, 62.5f + 0.5f * float(i) * 1.6f, f.y}, 3.4f - 1.15f * float(i),
                 3.5f - 1.15f * float(i), 28);
    b.solid.Ink(0xe6ddcc).Rod({f.x, 62.4f, f.y}, {f.x, 63.7f, f.y}, 0.6f, 0.6f, 12, false);
    // Water goes into a mesh of its own, not into b. Its surface is 0.03 above the rim and its
    // radius 0.3 less, so a stone edge stays visible.
    for (int i = 0; i < 3; ++i)
        s.Open(f.x, f.y)
            .mesh[Water]
            .Ink(0x7fd0ea, Surface::Gloss)
            .Rod({f.x, 62.47f + 0.8f * float(i), f.y}, {f.x, 62.53f + 0.8f * float(i), f.y},
                 3.2f - 1.15f * float(i), 3.2f - 1.15f * float(i), 28);
    b.solid.Ink(pal::kGold, Surface::Gloss).Ball({f.x, 64.5f, f.y}, {0.35f, 0.6f, 0.35f}, 10, 7);
    s.Block({f.x, 62.5f, f.y}, {3.1f, 0.5f, 3.1f}, 0, Layer::Furniture);
    s.out.places.push_back({"Fountain", {f.x, 64.8f, f.y}, 0, "palace_hill"});
    // Two hedges a side, at z 992 and 997. The comma keeps the shape and its box in one statement,
    // so both belong to the loop.
    for (float z = 992; z < 1000; z += 5)
        for (float q : {-1.f, 1.f})
            c.Box({-8 + q * 4.2f - 0.6f, 61.9f, z}, {-8 + q * 4.2f + 0.6f, 62.8f, z + 3.6f},
                  0x5fae56),
                s.Box({-8 + q * 4.2f - 0.6f, 62, z}, {-8 + q * 4.2f + 0.6f, 62.8f, z + 3.6f},
                      Layer::Furniture);
    for (float z : {1012.f, 1020.5f, 1046.f, 1058.f})
        for (float q : {-1.f, 1.f}) Lamp(s, -8 + q * 12.4f, z, q * -90);
    Flowers(s, {-19, 1014, -16.4f, 1036}, 70, 3), Flowers(s, {0.4f, 1014, 3, 1036}, 70, 4);
    s.Add(s.Open(f.x, f.y), b, {0, 0, 0}, 0);
}

// A red carpet leads between urns to the door of the hall.
void Court(Site& s, Chance& dice) {
    static const Building kUrns[] = {Urn(0xf0506a), Urn(0xffd04a)};
    Building carpet;
    Carpenter c(carpet);
    // The red cloth lies on the gold one and is 0.2 smaller on each side, which leaves a hem. The
    // different heights keep them from flickering.
    c.Box({-1.9f, 0, 0}, {1.9f, 0.012f, 22}, 0xf2d488, Surface::Matt, kNoBottom);
    c.Box({-1.7f, 0.012f, 0.2f}, {1.7f, 0.024f, 21.8f}, 0xc8384a, Surface::Matt, kNoBottom);
    s.Add(carpet, {kAxis, kYard, 1044.6f}, 0);
    for (const float side : {-1.f, 1.f}) {
        for (int i = 0; i < 4; ++i)
            Put(s, kUrns[i % 2], kAxis + side * 3.4f, 1046 + 5 * float(i), 0, {0.4f, 0.7f, 0.4f});
        for (const float z : {1049.f, 1055.f}) PlaceBench(s, kAxis + side * 11, z, side * -90);
        for (const float z : {1043.f, 1052.f, 1061.f})
            Plant(s, "topiary", kAxis + side * 14.5f, z, dice);
    }
}

} // namespace

void PalaceGrounds(Site& s) {
    Chance dice(9);
    Railing(s);
    // The beds are 17.4 wide and mirror each other about the axis: -54 to -36.6 answers 20.6 to
    // 38. Between the inner two 15.2 stays free for the gate and the way in.
    for (const float x : {-54.f, -33.f, -0.4f, 20.6f})
        Parterre(s, {x, 988.5f, x + 17.4f, 1000.5f}, dice);
    Fountain(s);
    Court(s, dice);
    Crown(s);
}

} // namespace art::town
