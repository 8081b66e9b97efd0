// Before the palace: railing and gate, clipped beds, a fountain, and the way to its door.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"
#include "art/town/streets/Trees.h"

namespace art::town {

namespace {

// The height of the yard, and the x about which gate, beds, hedges and urns are mirrored.
constexpr float kYard = 62, kAxis = -8;
constexpr Color kMarble = 0xfffaf0, kHedge = 0x57a452;

Structure Pillar(float half, float high) {
    Structure b;
    Carpenter c(b);
    c.Box({-half, -0.3f, -half}, {half, high, half}, kMarble);
    c.Box({-half - 0.08f, high, -half - 0.08f}, {half + 0.08f, high + 0.16f, half + 0.08f},
          0xf2d488);
    // The globe's underside is at high + 0.14, 2 cm inside the cap, so it never seems to float.
    b.solid.Ink(pal::kLamp, Surface::Lamp)
        .Ball({0, high + 0.14f + half * 0.7f, 0}, Vec3{half * 0.7f}, 8, 5);
    return b;
}

Structure Urn(Color bloom) {
    Structure b;
    b.solid.Ink(kMarble).Box({-0.4f, 0, -0.4f}, {0.4f, 0.7f, 0.4f}, kNoBottom);
    const Ring bowl[] = {FlatRing({0, 0.7f, 0}, 0.28f, 0.28f), FlatRing({0, 0.85f, 0}, 0.1f, 0.1f),
                         FlatRing({0, 1.1f, 0}, 0.42f, 0.42f),
                         FlatRing({0, 1.4f, 0}, 0.52f, 0.52f)};
    b.solid.Loft(bowl, 10);
    b.solid.Ink(pal::kLeaf).Ball({0, 1.45f, 0}, {0.52f, 0.3f, 0.52f}, 8, 4);
    // The lod stays set for whatever is added afterwards, so the blossoms must come last. Leaves
    // and bowl keep showing from afar.
    b.solid.Ink(bloom).lod = Mesh::Near;
    // Steps of 52 degrees give seven blossoms, from 0 to 312.
    for (float yaw = 0; yaw < 360; yaw += 52)
        b.solid.Ball(Away({0, 1.66f, 0}, yaw, 0.3f), Vec3{0.13f}, 5, 3);
    return b;
}

Structure RailingBay() {
    Structure bay;
    // A bar is 5.4 long in a bay of 6, which leaves 0.3 at either end for half a post.
    for (const float y : {0.3f, 1.5f})
        bay.solid.Ink(pal::kIron, Surface::Satin).Box({-2.7f, y, -0.03f}, {2.7f, y + 0.06f, 0.03f});
    bay.solid.lod = Mesh::Near;
    // The limit lies past the last picket at 2.4, so that rounding in the repeated sum cannot drop
    // it.
    for (float x = -2.4f; x < 2.5f; x += 0.4f) {
        bay.solid.Ink(pal::kIron, Surface::Satin)
            .Rod({x, 0, 0}, {x, 1.8f, 0}, 0.022f, 0.022f, 3, false);
        bay.solid.Ink(pal::kGold, Surface::Gloss)
            .Rod({x, 1.7f, 0}, {x, 1.92f, 0}, 0.055f, 0, 3, false);
    }
    return bay;
}

Structure GateArch() {
    Structure arch;
    for (const float lift : {0.f, 0.45f}) {
        std::vector<Vec3> line;
        // Seventeen points from -1 to 1 make a parabola, 3.6 high at the ends and 5.1 in the
        // middle. The ends at 4.1 reach 0.1 into the gate posts, whose inner faces are at 4.0.
        for (float u = -1; u < 1.05f; u += 0.125f)
            line.push_back({4.1f * u, 3.6f + lift + 1.5f * (1 - u * u), 0});
        arch.solid.Ink(pal::kGold, Surface::Gloss).Tube(line, 0.06f, 5);
        // Ornaments stand on the lower tube only and fill the 0.45 up to the upper one.
        for (const Vec3 p : line)
            if (lift == 0) arch.solid.Ball(p + Vec3{0, 0.22f, 0}, {0.12f, 0.2f, 0.04f}, 6, 3);
    }
    return arch;
}

// The gate has no leaves: everybody is welcome.
void Railing(Site& site) {
    constexpr float kZ = 985.2f, kBay = 6;
    static const Structure kPost = Pillar(0.3f, 2), kGatePost = Pillar(0.6f, 4.2f),
                           kRails = RailingBay();
    for (const float side : kSides) {
        Put(site, kGatePost, kAxis + side * 4.6f, kZ, 0, {0.6f, 2.1f, 0.6f});
        site.Lamp({kAxis + side * 4.6f, kYard + 4, kZ - 1.2f}, pal::kLamp, 200, 14, false);
        // Seven bays a side, the last post 46.9 from the axis. The first starts at 4.9, so its
        // bars begin at 5.2, just where the gate post ends.
        for (float away = 4.9f; away < 46; away += kBay) {
            // The box is as wide as the whole bay and meets its neighbours inside the posts, which
            // leaves no gap to slip through.
            Put(site, kRails, kAxis + side * (away + kBay / 2), kZ, 0, {kBay / 2, 0.9f, 0.1f});
            Put(site, kPost, kAxis + side * (away + kBay), kZ, 0, {0.3f, 1, 0.3f});
        }
    }
    // Posts take their height from the land but the arch from kYard, so the ground at the gate has
    // to lie at 62 for them to meet.
    site.Add(GateArch(), {kAxis, kYard, kZ}, 0);
}

// Low hedges round four beds of one colour each.
void Parterre(Site& site, const Rect& r, Chance& dice) {
    // Shapes are built in the town's x and z, with only the height local. That is why the
    // structure is added at {0, kYard, 0} while its middle picks the spot to open.
    Structure b;
    const Vec2 mid = r.Middle();
    for (const Rect& quarter : {Rect{r.x0, r.z0, mid.x - 1, mid.y - 1},
                                {mid.x + 1, r.z0, r.x1, mid.y - 1},
                                {r.x0, mid.y + 1, mid.x - 1, r.z1},
                                {mid.x + 1, mid.y + 1, r.x1, r.z1}}) {
        // Leaves a rim of hedge half a metre wide. The hedge is a solid block up to 0.5, and the
        // coloured bed shows because it ends 3 cm higher.
        const Rect bed = quarter.Grown(-0.5f);
        const Color bloom = dice.Pick({0xf0506au, 0xff9ab8u, 0xffd04au, 0xb088e8u});
        b.solid.Ink(kHedge).RoundBox({quarter.x0, -0.2f, quarter.z0},
                                     {quarter.x1, 0.5f, quarter.z1}, 0.12f);
        b.solid.Ink(Darker(bloom, 0.15f))
            .Box({bed.x0, 0.4f, bed.z0}, {bed.x1, 0.53f, bed.z1}, kNoBottom);
        const Seen near(b.solid, Mesh::Near);
        // Each flower draws from the shared dice, so another bed size or spacing also changes the
        // later beds and the trees.
        for (float x = bed.x0 + 0.3f; x < bed.x1; x += 0.75f)
            for (float z = bed.z0 + 0.3f; z < bed.z1; z += 0.75f)
                b.solid.Ink(Lighter(bloom, dice.Between(0, 0.4f)))
                    .Rod({x, 0.5f, z}, {x, dice.Between(0.7f, 0.85f), z}, 0.36f, 0.1f, 5, false);
        site.Box({quarter.x0, kYard, quarter.z0}, {quarter.x1, kYard + 0.6f, quarter.z1},
                 Layer::Furniture);
    }
    site.Add(site.Open(mid.x, mid.y), b, {0, kYard, 0}, 0);
    // Trees stand outside the four corners, except within 7 of the axis: the inner rows at x -14.2
    // and -1.8 are 6.2 away and left out, which keeps the way open.
    for (const float x : {r.x0 - 1.4f, r.x1 + 1.4f})
        for (const float z : {r.z0 + 0.6f, r.z1 - 0.6f})
            if (std::abs(x - kAxis) > 7) PlantTree(site, "topiary", x, z, dice);
}

// Three bowls, one above the other.
void Fountain(Site& site) {
    const Vec2 middle = site.plan.FindThing("fountain").rect.Middle();
    const Vec3 foot{middle.x, kYard, middle.y};
    Structure b;
    // Kept apart from the stone because it goes into the Water mesh, and so has to be moved to
    // `foot` by itself.
    Mesh water;
    for (int i = 0; i < 3; ++i) {
        // Bowls stand at 0, 0.8 and 1.6 with radii 3.4, 2.25 and 1.1. The water ends 3 cm above
        // each rim.
        const float y = 0.8f * float(i), radius = 3.4f - 1.15f * float(i);
        b.solid.Ink(i % 2 ? 0xe6ddcc : 0xfffaf0)
            .Rod({0, y, 0}, {0, y + 0.5f, 0}, radius, radius + 0.1f, 28);
        water.Ink(0x7fd0ea, Surface::Gloss)
            .Rod({0, y + 0.47f, 0}, {0, y + 0.53f, 0}, radius - 0.2f, radius - 0.2f, 28);
    }
    b.solid.Ink(0xe6ddcc).Rod({0, 0.4f, 0}, {0, 1.7f, 0}, 0.6f, 0.6f, 12, false);
    b.solid.Ink(pal::kGold, Surface::Gloss).Ball({0, 2.5f, 0}, {0.35f, 0.6f, 0.35f}, 10, 7);
    site.Add(b, foot, 0);
    site.Open(foot.x, foot.z).mesh[Water].Add(water, Move(foot));
    site.Block(foot + Vec3{0, 0.5f, 0}, {3.1f, 0.5f, 3.1f}, 0, Layer::Furniture);
    site.out.places.push_back({"Fountain", foot + Vec3{0, 2.8f, 0}, 0, "palace_hill"});
}

// Beside the way from the gate to the hall.
void HedgesAndLamps(Site& site) {
    for (const float side : kSides) {
        for (const float z : {992.f, 997.f}) {
            const Vec3 lo{kAxis + side * 4.2f - 0.6f, kYard - 0.1f, z},
                hi = lo + Vec3{1.2f, 0.9f, 3.6f};
            site.Open(lo.x, lo.z).mesh[Solid].Ink(0x5fae56).Box(lo, hi);
            // The visible hedge starts 0.1 under the yard, but its box starts level with it.
            site.Box(lo + Vec3{0, 0.1f, 0}, hi, Layer::Furniture);
        }
        for (const float z : {1012.f, 1020.5f, 1046.f, 1058.f})
            Lamp(site, kAxis + side * 12.4f, z, side * -90);
    }
    // The two strips mirror each other about x -8; different seeds keep the flowers from doing so.
    Flowers(site, {-19, 1014, -16.4f, 1036}, 70, 3);
    Flowers(site, {0.4f, 1014, 3, 1036}, 70, 4);
}

// A red carpet leads between urns to the door of the hall.
void Court(Site& site, Chance& dice) {
    static const Structure kUrns[] = {Urn(0xf0506a), Urn(0xffd04a)};
    Structure carpet;
    Carpenter c(carpet);
    c.Box({-1.9f, 0, 0}, {1.9f, 0.012f, 22}, 0xf2d488, Surface::Matt, kNoBottom);
    // Lies on top of the gold and 0.2 inside it all round, which leaves a border and keeps the two
    // faces from flickering. Neither is blocked, so one walks over them.
    c.Box({-1.7f, 0.012f, 0.2f}, {1.7f, 0.024f, 21.8f}, 0xc8384a, Surface::Matt, kNoBottom);
    site.Add(carpet, {kAxis, kYard, 1044.6f}, 0);
    for (const float side : kSides) {
        for (int i = 0; i < 4; ++i)
            Put(site, kUrns[i % 2], kAxis + side * 3.4f, 1046 + 5 * float(i), 0,
                {0.4f, 0.7f, 0.4f});
        for (const float z : {1049.f, 1055.f}) PlaceBench(site, kAxis + side * 11, z, side * -90);
        for (const float z : {1043.f, 1052.f, 1061.f})
            PlantTree(site, "topiary", kAxis + side * 14.5f, z, dice);
    }
}

} // namespace

void PalaceGrounds(Site& site) {
    // Parterre and Court draw from these dice in turn, so swapping the calls alters both.
    Chance dice(9);
    Railing(site);
    // Beds 17.4 wide, in pairs about the axis: -54 to -36.6 answers 20.6 to 38.
    for (const float x : {-54.f, -33.f, -0.4f, 20.6f})
        Parterre(site, {x, 988.5f, x + 17.4f, 1000.5f}, dice);
    Fountain(site);
    HedgesAndLamps(site);
    Court(site, dice);
}

} // namespace art::town
