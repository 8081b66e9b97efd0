/*
 * Furnishes a one-room shop of boat gear and paints sea emblems on its outer walls. Casks, the
 * anchor, portholes and the painted anchor are modelled here round their own origin; the room
 * functions then stand or hang them, and Front does so outside. Shop first sets counter and
 * shelves along the walls, then fills the middle and what is left of the walls.
 */
#include "art/town/premises/PaintedWalls.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

Mesh Cask() {
    Mesh m;
    const Ring staves[] = {FlatRing({0, 0, 0}, 0.28f, 0.28f), FlatRing({0, 0.42f, 0}, 0.35f, 0.35f),
                           FlatRing({0, 0.84f, 0}, 0.28f, 0.28f)};
    m.Ink(0xa8743f, Surface::Satin).Loft(staves, 12, false, true);
    m.Ink(0x3a3d48, Surface::Satin);
    // The staves swell from 0.28 to 0.35 at half height. At the hoops they measure about 0.31, so
    // a radius of 0.335 lies visibly outside them. Both hoops keep 0.16 from their end of the
    // cask.
    for (const float up : {0.16f, 0.62f})
        m.Rod({0, up, 0}, {0, up + 0.06f, 0}, 0.335f, 0.335f, 12, false);
    return m;
}

Mesh IronAnchor() {
    Mesh m;
    m.Ink(0x4a5878, Surface::Satin).Rod({0, 0.12f, 0}, {0, 1.5f, 0}, 0.06f, 0.05f, 7);
    m.Rod({-0.36f, 1.28f, 0}, {0.36f, 1.28f, 0}, 0.04f, 0.04f, 6);
    const Vec3 arms[] = {
        {-0.62f, 0.62f, 0}, {-0.4f, 0.24f, 0}, {0, 0.1f, 0}, {0.4f, 0.24f, 0}, {0.62f, 0.62f, 0}};
    m.Tube(Bent(arms, 2), 0.06f, 6);
    for (const float x : {-0.62f, 0.62f}) {
        const Vec2 tip[] = {{x - 0.16f, 0.52f}, {x + 0.16f, 0.52f}, {x, 0.8f}};
        m.Prism(tip, -0.03f, 0.03f);
    }
    // Hoop draws in this frame, which stands the ring upright. Its lowest point, 1.6 - 0.11 =
    // 1.49, meets the top of the shank at 1.5.
    const Local ring(m, Move({0, 1.6f, 0}) * Tilt(90));
    Hoop(m, 0.11f, 0.03f, 10, 4);
    return m;
}

void ToysOnWall(In& in) { // each before a board of its own
    float x = 8.5f;
    for (const char* toy : {"Weapon/AssaultRifleFunny", "Weapon/ShotGunFunny",
                            "Weapon/RocketLauncherFunny", "Weapon/SniperRifleFunny"}) {
        in.Box(x - 0.6f, 8.25f, x + 0.6f, 8.39f, 1, 1.8f, 0xf2e0c0, false);
        in.OnTop(toy, x, 8.15f, 1.4f, 90);
        // Boards 1.2 wide on a step of 1.8, so 0.6 of wall shows between them. Four toys end at x
        // = 13.9; a fifth would need 1.8 more of the wall.
        x += 1.8f;
    }
}

void Barrels(In& in) {
    // Vec2 calls its second member y; the binding uses it as the room's z.
    for (const auto& [x, z] : {Vec2{9.9f, 4.5f}, {10.9f, 5.1f}, {10.7f, 3.9f}})
        Stand(in, Cask(), x, z);
    for (const float z : {1.5f, 3.5f, 7.1f}) StandAt(in, Cask(), East, z);
}

void NetsAndLifeRings(In& in) {
    for (const float x : {2.1f, 5.3f}) Hang(in, LifeRing(), South, x, 1.4f);
    for (const float z : {2.1f, 6.1f}) Hang(in, FishingNet(in.dice), East, z, 1.3f);
    Hang(in, FishingNet(in.dice), North, 4.3f, 1.5f);
}

void Shop(In& in) { // whatever a boat needs, and what the dealer has
    in.wares = wares::Parcels;
    in.Counter(3.9f, 1.7f, 4.6f, 6.7f, 0x5a4030, pal::kWood, "Clerks[4]", 90, true);
    in.Shelf(West, 0.7f, 7.7f, 0.4f, 2.2f, 4, pal::kDarkWood);
    in.Shelf(South, 6.7f, 14.2f, 0.4f, 2, 4, pal::kDarkWood);
    ToysOnWall(in);
    Beams(in, 2, kTimber);
    in.Rug(6.1f, 2.7f, 13.3f, 6.3f, pal::kIndigo, 0xc9b890);
    Stand(in, IronAnchor(), 7.3f, 4.3f, 90);
    Barrels(in);
    NetsAndLifeRings(in);
    StandAt(in, Borrowed(in, "Scene/Andon"), South, 6.1f);
}

void Porthole(Mesh& m) {
    m.Ink(0xf6ecd8, Surface::Satin).Rod({}, {0, 0, 0.08f}, 0.56f, 0.526f, 14);
    // The glass lies on the front of the white disc, from 0.08 on, and is smaller, so the rest of
    // the disc shows as a frame.
    m.Ink(0x8fc4dc, Surface::Window).Rod({0, 0, 0.08f}, {0, 0, 0.086f}, 0.42f, 0.395f, 14);
}

void Bow(Mesh& m, float up, float radius, float from, float to, float thick) {
    std::vector<Vec3> line;
    for (int i = 0; i <= 10; ++i) {
        // Angles are in degrees, counted from the positive x axis towards up, and ten pieces span
        // them. The caller sets the ink.
        const float turn = Rad(Blend(from, to, float(i) / 10));
        line.push_back({radius * std::cos(turn), up + radius * std::sin(turn), 0});
    }
    m.Tube(line, thick, 6);
}

void PaintedAnchor(Mesh& m) {
    m.Ink(0xfff6e4);
    // A full turn, so the end meets the start: the ring. Its lowest point is at 0.79, where the
    // shank begins.
    Bow(m, 0.95f, 0.16f, -90, 270, 0.05f);
    // From 195 to 345 by way of 270, so the bow hangs down. Its lowest point, 0.1 - 0.72 = -0.62,
    // is the foot of the shank, and the flukes start near its ends at x = ±0.7.
    Bow(m, 0.1f, 0.72f, 195, 345, 0.08f);
    m.Rod({0, 0.8f, 0}, {0, -0.62f, 0}, 0.07f, 0.08f, 6);
    m.Rod({-0.36f, 0.52f, 0}, {0.36f, 0.52f, 0}, 0.06f, 0.06f, 6);
    for (const float side : kSides)
        m.Rod({side * 0.7f, -0.12f, 0}, {side * 0.78f, 0.18f, 0}, 0.17f, 0.01f, 6);
}

void Front(Outside& out) {
    PlainFront(out);
    PaintBands(out, 0x4f8f9a);
    HangEmblems(out, Porthole, 2.35f);
    // The wall across from the first entrance, so the house must have at least one. It follows if
    // the house is turned.
    const OuterWall back = WallTowards(out, Opposite(SideFacing(out.house.entrances[0].yaw)));
    // Enlarges the anchor by a quarter in width and height but leaves its depth as it is. The
    // frame must last until PaintedAnchor has drawn.
    const Local high(out.m, back.frame * Move({0, 4.6f, 0.24f}) * Mat4::Scaling({1.25f, 1.25f, 1}));
    PaintedAnchor(out.m);
}

// The blind sides are those that hold the shelves and the toy boards.
constexpr Interior kRooms[] = {
    {.id = "buki_in", .furnish = Shop, .blind = On(South) | On(North) | On(West)}};

} // namespace

extern const Premises kHarbourStore{"buki", kRooms, Front};

} // namespace art::town
