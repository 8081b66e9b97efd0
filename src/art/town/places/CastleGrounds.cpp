// Round the keep: its footing, the turrets of the wall, and a garden with a pond.
#include "art/town/ground/Masonry.h"
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"
#include "art/town/streets/Trees.h"

namespace art::town {

namespace {

// Lays out the castle yard at one fixed height, kYard, instead of asking the land. CastleGrounds
// rings the keep with a sloped stone footing, sets four turrets with the same kind of footing at
// the corners of the wall, then fills the garden. One Chance runs through Approach, Rockeries and
// CarpPond in that order, so an added or dropped draw changes what is placed after it. Shapes go
// into the meshes of cells, while blocks, boxes and ramps are registered apart and have to be
// moved along with them.
constexpr float kYard = 27.65f;
constexpr Color kRock = 0xaaa59c, kMoss = 0x86bf62;

// Leans against the wall from a to b, which has the outside on its right.
void Footing(Site& site, Mesh& m, Vec3 a, Vec3 b, float high, float deep, Vec2 mitre = {1, 1}) {
    // Up crossed with the way from a to b: for a wall running towards +x, `out` is -z. With a and
    // b swapped the slope would lean inwards.
    const Vec3 way = Normalize(b - a), out = Cross({0, 1, 0}, way), up{0, high, 0};
    // The two foot corners, then the top edge on the wall itself. A mitre of 1 draws the foot past
    // the corner by `deep`, so that two footings round a corner share one foot point; 0 cuts the
    // end off square, as beside a door.
    const std::array<Vec3, 4> face{a + (out - way * mitre.x) * deep,
                                   b + (out + way * mitre.y) * deep, b + up, a + up};
    LayStones(m, face, Normalize(out * high + Vec3{0, deep, 0}), kRock);
    m.Ink(kRock).Fan(std::array{a, face[3], face[0]});
    m.Fan(std::array{b, face[1], face[2]});
    // Holds to the end of the scope, so the plain quad has to come after the stones and the end
    // caps. Its corners run against the order of `face` to turn it outwards.
    const Seen far(m, Mesh::Far);
    m.Quad(face[3], face[2], face[1], face[0]);
    // An upright block, not a sloped one: it reaches from the wall to 0.7 of `deep`, or 0.63 for
    // the keep's 0.9, and leaves out the mitres.
    site.Block((a + b + out * deep * 0.7f + up) / 2, {deep * 0.35f, high / 2, Distance(a, b) / 2},
               YawOf(way), Layer::Wall);
}

// Goes sw, se, ne, nw, which keeps the outside on the right as Footing needs. The side at z0 comes
// in two halves with `door` between them; at 0 their square ends meet and the ring is closed.
void FootingAround(Site& site, Mesh& m, const Rect& r, float high, float deep, float door = 0) {
    const Vec3 sw{r.x0, kYard, r.z0}, se{r.x1, kYard, r.z0}, ne{r.x1, kYard, r.z1},
        nw{r.x0, kYard, r.z1};
    const Vec3 middle = (sw + se) / 2, gap{door / 2, 0, 0};
    Footing(site, m, sw, middle - gap, high, deep, {1, 0});
    Footing(site, m, middle + gap, se, high, deep, {0, 1});
    for (const auto& [a, b] : {std::pair{se, ne}, {ne, nw}, {nw, sw}})
        Footing(site, m, a, b, high, deep);
}

void Turret(Site& site, Vec2 at) {
    Structure b;
    Carpenter c(b);
    c.Box({-3.2f, -3, -3.2f}, {3.2f, 7, 3.2f}, pal::kWhite);
    c.Skirt({0, 6.6f, 0}, 3.2f, 3.2f, 0.9f, 0.9f, pal::kTile, 1.1f, 0.4f);
    c.Box({-2.3f, 7, -2.3f}, {2.3f, 9.9f, 2.3f}, pal::kWhite);
    c.Hip({0, 9.9f, 0}, 2.3f, 2.3f, 2.1f, 1.1f, pal::kTile, 1.2f, 0.5f, 12);
    // Written once for the +z wall and turned to all four. The panes stand 0.06 proud with their
    // backs on the wall, hence kNoBack.
    for (float yaw = 0; yaw < 360; yaw += 90) {
        const Local here(b.solid, Turn(yaw));
        for (const float x : {-1.6f, 0.f, 1.6f})
            c.Box({x - 0.3f, 4.7f, 3.2f}, {x + 0.3f, 5.6f, 3.26f}, 0x4a4e5c, Surface::Window,
                  kNoBack);
        c.Box({-0.6f, 8.3f, 2.3f}, {0.6f, 9.1f, 2.36f}, 0x4a4e5c, Surface::Window, kNoBack);
    }
    site.Add(b, {at.x, kYard, at.y}, 0);
    // 3.21 against the walls' 3.2 keeps the footing's top edge 0.01 clear of them. The box below
    // takes the same rectangle at full width up to 9.9, round the narrower upper storey too.
    const Rect r = Rect{at.x, at.y, at.x, at.y}.Grown(3.21f);
    FootingAround(site, site.Open(at.x, at.y).mesh[Solid], r, 3.4f, 1.1f);
    site.Box({r.x0, kYard - 3, r.z0}, {r.x1, kYard + 9.9f, r.z1});
}

// Of a rim that wanders; `turn` in radians.
Vec3 OnRim(Vec3 middle, Vec2 radius, float turn, float seed) {
    // Three and five whole waves fit into one turn, so the rim closes on itself, and `far` stays
    // between 0.81 and 1.19. Equal radius and seed give an equal rim; CarpPond needs this to set
    // its rocks along the water.
    const float far = 1 + 0.12f * std::sin(3 * turn + seed) + 0.07f * std::sin(5 * turn - seed);
    return middle + Vec3{radius.x * std::cos(turn), 0, radius.y * std::sin(turn)} * far;
}

// A low mound.
void Island(Mesh& m, Vec3 at, Vec2 radius, float high, Color color, float seed) {
    constexpr int kCorners = 20;
    // The rim is found by counting on from this index, so nothing else may be put into the mesh
    // before the loop below has ended.
    const uint32_t middle = m.Put(at + Vec3{0, high, 0}, {0, 1, 0}, Lighter(color, 0.1f));
    for (int i = 0; i < kCorners; ++i)
        m.Put(OnRim(at, radius, 2 * kPi * float(i) / kCorners, seed), {0, 1, 0}, color);
    // The remainder closes the fan: at i = 19 the next corner is 0 again.
    for (uint32_t i = 0; i < kCorners; ++i)
        m.Tri(middle, middle + 1 + (i + 1) % kCorners, middle + 1 + i);
}

void Rock(Site& site, float x, float z, float r, Chance& dice) {
    site.Open(x, z)
        .mesh[Solid]
        .Ink(Mixed(0xb8b2a6, 0x8f8a84, dice.Unit()))
        .Ball({x, kYard + 0.1f * r, z}, {r, r * dice.Between(0.6f, 1.2f), r * 0.8f}, 7, 4);
    site.Block({x, kYard + 0.3f, z}, {r * 0.7f, 0.4f, r * 0.6f}, 0, Layer::Furniture);
}

void Moss(Site& site, float x, float z, Vec2 radius) {
    Mesh& m = site.Open(x, z).mesh[Ground];
    Island(m.Ink(kMoss), {x, kYard + 0.015f, z}, radius, 0.05f, kMoss, x);
}

void Rockeries(Site& site, Chance& dice) {
    constexpr Vec2 kSpots[] = {{-341, 528}, {-341, 508}, {-354, 506}, {-388, 512}, {-349, 535},
                               {-346, 552}, {-394, 546}, {-402, 508}, {-392, 530}, {-362, 556}};
    for (const auto [x, z] : kSpots) {
        Moss(site, x + 0.6f, z, {4.4f, 3.2f});
        // Steps of 2.1 radians, about 120 degrees, spread three rocks round the spot; adding x
        // turns each group differently.
        for (const float turn : {0.f, 2.1f, 4.2f})
            Rock(site, x + 1.3f * std::cos(turn + x), z + 1.3f * std::sin(turn + x),
                 dice.Between(0.45f, 0.95f), dice);
        // Seeded from z because x is negative here, and converting a negative float such as -341
        // to unsigned is undefined.
        Put(site, Azalea(uint32_t(z)), x + 2.6f, z + 0.6f, 0, {1, 0.45f, 1});
    }
}

void Flagstones(Site& site, Vec3 from, Vec3 to, Chance& dice) {
    Mesh& m = site.Open(from.x, from.z).mesh[Ground];
    const Local here(m, Move(from) * Turn(YawOf(to - from)));
    // A row is laid if its whole stone fits before the end. The first stretch of 19.6 gets 15
    // rows, the last ending at 19.4.
    for (float z = 0; z + 1.2f < Distance(from, to); z += 1.3f)
        for (const float x : {-1.5f, -0.47f, 0.56f})
            m.Ink(Mixed(pal::kStone, kRock, dice.Unit()))
                .Box({x, 0, z}, {x + 0.94f, 0.02f, z + 1.2f}, kNoBottom);
}

// From the gate to the keep, under cherry trees.
void Approach(Site& site, Chance& dice) {
    static const Structure kLantern = StoneLantern();
    Flagstones(site, {-326, kYard, 519}, {-345.6f, kYard, 519}, dice);
    Flagstones(site, {-345.9f, kYard, 518.9f}, {-368.6f, kYard, 514.4f}, dice);
    Flagstones(site, {-370.3f, kYard, 512.7f}, {-370.3f, kYard, 522}, dice);
    constexpr float kOff = 7.8f; // banners stand before the trees
    for (float x = -331; x > -366; x -= 8) {
        // Follows the bend of the flagstones: 519 as far as x = -345, then 1 less for every 5, so
        // 517 at x = -355.
        const float z = 519 + std::min(x + 345, 0.f) / 5;
        for (const float side : kSides) {
            Put(site, kLantern, x - 4, z + side * 3.1f, 0, {0.25f, 0.7f, 0.25f});
            // Comes after the lantern, so that side loses its trees and moss but keeps its
            // lanterns.
            if (side > 0 && x < -350) continue; // the keep stands free
            Moss(site, x, z + side * kOff, {2.2f, 1.8f});
            PlantTree(site, "cherry", x, z + side * kOff, dice);
        }
    }
    for (const float x : {-376.f, -384.f}) PlaceBench(site, x, 506, 0);
}

std::vector<Vec3> ArchAlongZ(float half, float rise) {
    constexpr int kPlanks = 14;
    std::vector<Vec3> arch;
    for (int i = 0; i <= kPlanks; ++i) {
        // Runs from -1 to 1 and gives a parabola: height 0 at both ends, `rise` at i = 7. For the
        // bridge, half 5.2 and rise 1.1, point 1 lies at z = -4.46, y = 0.29.
        const float share = 2 * float(i) / kPlanks - 1;
        arch.push_back({0, rise * (1 - share * share), half * share});
    }
    return arch;
}

void Planks(Site& site, Mesh& m, Vec3 at, std::span<const Vec3> arch) {
    const Vec3 side{1, 0, 0};
    for (size_t i = 0; i + 1 < arch.size(); ++i) {
        const Vec3 from = arch[i], to = arch[i + 1];
        m.Ink(i % 2 ? pal::kWood : pal::kPaleWood)
            .Quad(to - side, to + side, from + side, from - side);
        // The same quad wound the other way, to show from below as well.
        m.Quad(from - side, from + side, to + side, to - side);
        // The quads are relative to the bridge, but the ramp is registered in the world, hence
        // `at`. The arch must run towards +z, or the half length would turn negative; 180 marks
        // the falling half.
        site.Ramp(at + (from + to) / 2, {1, std::abs(to.y - from.y) / 2, (to.z - from.z) / 2},
                  to.y > from.y ? 0 : 180);
    }
}

void ArchedRailing(Mesh& m, std::span<const Vec3> arch) {
    for (const float up : {-0.04f, 0.45f, 0.85f}) {
        const Local here(m, Move({0, up, 0}));
        m.Ink(pal::kVermilion, Surface::Satin).Tube(arch, up < 0 ? 0.13f : 0.05f, 5);
    }
    // Of 15 points 8 get a post, both ends among them, but not the crown at i = 7.
    for (size_t i = 0; i < arch.size(); i += 2) {
        m.Ink(pal::kVermilion, Surface::Satin)
            .Rod(arch[i], arch[i] + Vec3{0, 0.95f, 0}, 0.07f, 0.07f, 6);
        m.Ink(pal::kGold, Surface::Gloss)
            .Ball(arch[i] + Vec3{0, 1.02f, 0}, {0.08f, 0.11f, 0.08f}, 6, 4);
    }
}

// Along z, over the middle of the pond.
void ArchedBridge(Site& site, Vec3 at, float half) {
    const std::vector<Vec3> arch = ArchAlongZ(half, 1.1f);
    Structure b;
    Planks(site, b.solid, at, arch);
    for (const float x : kSides) {
        const Local here(b.solid, Move({x, 0, 0}));
        ArchedRailing(b.solid, arch);
        // Straight, from 0 to 2 above `at`; at the crown, where the deck is 1.1 up, 0.9 of it is
        // left above the boards.
        site.Block(at + Vec3{x * 1.05f, 1, 0}, {0.06f, 1, half}, 0, Layer::Wall);
    }
    site.Add(b, at, 0);
}

void CarpPond(Site& site, Chance& dice) {
    constexpr float kGap = 1.6f; // to each side of the bridge's middle
    const Vec3 at{-368, kYard, 492};
    const Vec2 radius{9.6f, 3.7f};
    Cell& cell = site.Open(at.x, at.z);
    Moss(site, at.x, at.z, {15, 8.5f});
    // Thin layers in a fixed order: moss up to 0.065, the bed at 0.08, water at 0.14. The carp are
    // centred at 0.11 and 0.045 thick each way, so their backs reach 0.155, just out of the water.
    // Bed and water share radius and seed to keep one edge.
    Island(cell.mesh[Ground], at + Vec3{0, 0.08f, 0}, radius, 0, 0x3f8f96, 0);
    Island(cell.mesh[Water].Ink(pal::kWater, Surface::Gloss), at + Vec3{0, 0.14f, 0}, radius, 0,
           pal::kWater, 0);
    for (float turn = 0; turn < 2 * kPi; turn += 0.115f) {
        const Vec3 rock = OnRim(at, radius, turn, 0);
        // Leaves both banks free of rocks where the bridge comes down.
        if (std::abs(rock.x - at.x) > kGap)
            Rock(site, rock.x, rock.z, dice.Between(0.45f, 0.7f), dice);
    }
    for (int i = 0; i < 12; ++i)
        cell.mesh[Solid]
            .Ink(dice.Pick({pal::kVermilion, pal::kWhite, pal::kGold}), Surface::Gloss)
            .Ball(at + Vec3{dice.Between(-7, 7), 0.11f, dice.Between(-1.8f, 1.8f)},
                  {0.3f, 0.045f, 0.09f}, 6, 4);
    ArchedBridge(site, at + Vec3{0, 0.045f, 0}, 5.2f); // over the moss
    for (const Vec2 off : {Vec2{-13, 3}, {12.5f, -3}, {-7, -6.5f}, {8, 6.5f}, {-22, -4}, {24, 2}})
        PlantTree(site, off.y > 0 ? "cherry" : "pine", at.x + off.x, at.z + off.y, dice);
}

} // namespace

void CastleGrounds(Site& site) {
    Chance dice(44);
    const House& keep = site.plan.FindHouse("keep");
    // The ring follows the keep's first part alone, 0.07 outside it. The opening of 7.4 lies 3.7
    // to each side of the middle of the z0 side.
    FootingAround(site, site.Shell(keep).mesh[Solid], keep.parts[0].rect.Grown(0.07f), 1.35f, 0.9f,
                  7.4f);
    for (const float x : {-421.f, -326.6f})
        for (const float z : {472.5f, 566.5f}) Turret(site, {x, z});
    Approach(site, dice);
    Rockeries(site, dice);
    CarpPond(site, dice);
}

} // namespace art::town
