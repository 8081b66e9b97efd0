/*
 * Builds the palace's outside and tells which function furnishes which room. Front sets the
 * carpenter's colour and then adds cornices, dormers, dome, towers and porch, all into the same
 * mesh and in the building's own metres. Cornices and the wings' dormers follow the plan's parts
 * and roof, but dome, towers and porch stand at fixed numbers that must be kept in step with the
 * plan. Ceiling and Portraits lie outside the unnamed namespace, so that rooms furnished in other
 * files can use them.
 */
#include "art/town/premises/Palace.h"

#include "art/town/premises/Premises.h"

namespace art::town {

namespace palace {

void Ceiling(In& in) {
    Beams(in, 4, 0xf2dca8, true);
    Band(in, 3.45f, 3.6f, pal::kGilt);
}

void Portraits(In& in) {
    // Hangs facing pairs every 7.1 m and stops 2 m before the north wall. A hall ending at z 20
    // gets them at 3.3, 10.4 and 17.5.
    for (float z = 3.3f; z < in.floor.z1 - 2; z += 7.1f)
        for (const Side side : {West, East}) in.Picture(side, z, 1.4f, 0.7f, 1);
}

namespace {

constexpr Color kTiles = 0x4f7fc4, kTrim = 0xf2d488;
constexpr float kDoor = 33.2f; // of the hall

void TowerWindow(Mesh& m, Vec3 middle, float yaw) { // nobody looks through it
    const Local here(m, Move(middle) * Turn(yaw));
    // The frame starts inside the tower, whose radius is 2.2, so no gap opens behind it on the
    // curve. The pane lies 1 cm before the frame.
    m.Ink(pal::kGilt).Box({-0.5f, -0.1f, 1.9f}, {0.5f, 1.75f, 2.26f}, kNoBack);
    Sheet(m.Ink(0x9fc8e0, Surface::Window), -0.4f, 0, 0.8f, 1.65f, 2.27f);
}

void Tower(Outside& out, float x, float z) {
    Mesh& m = out.m;
    m.Ink(kIvory).Rod({x, -0.3f, z}, {x, 11.5f, z}, 2.2f, 2.2f, 16, false);
    m.Ink(kTrim).Rod({x, 11.2f, z}, {x, 11.9f, z}, 2.45f, 2.45f, 16);
    m.Ink(kTiles).Rod({x, 11.9f, z}, {x, 18.5f, z}, 2.7f, 0.06f, 16);
    m.Ink(pal::kGold, Surface::Gloss).Ball({x, 18.7f, z}, {0.3f, 0.45f, 0.3f}, 8, 6);
    for (const float floor : {2.f, 6.2f})
        for (const float yaw : {45.f, 135.f, 225.f, 315.f}) {
            // Tests a point 0.2 m outside the tower's wall and leaves the window out if the palace
            // is there. For the tower at -1.4, -1.4 the north-eastern point is about 0.3, 0.3.
            const Vec3 middle{x, floor, z}, outside = Away(middle, yaw, 2.4f);
            if (!out.house.Bounds().Has(outside.x, outside.z)) TowerWindow(m, middle, yaw);
        }
    // These pairs of radius and height repeat the outline drawn above and have to change with it.
    out.carpenter.HoldRound({x, 0, z}, {{2.2f, -1}, {2.2f, 11}, {2.7f, 11.9f}, {0, 18.6f}});
    // A square body whose corners reach 2.12 m from the middle, so that they stay within the round
    // wall.
    out.Solid({x - 1.5f, -1, z - 1.5f}, {x + 1.5f, 11, z + 1.5f});
}

void Porch(Outside& out) { // before the great hall, below its gable
    Mesh& m = out.m;
    out.carpenter.Dormer({kDoor, 9, 57.4f}, 180, 7, 5.2f, 9, kTiles);
    // The columns leave 6.6 m free before the door and 2.8 m at each side. Their tops at 4.2 meet
    // the underside of the canopy.
    for (const float aside : {-6.1f, -3.3f, 3.3f, 6.1f}) {
        const float x = kDoor + aside, z = 55.4f;
        m.Ink(kIvory).Rod({x, -0.1f, z}, {x, 4.2f, z}, 0.42f, 0.38f, 12, false);
        out.Solid({x - 0.4f, -0.2f, z - 0.4f}, {x + 0.4f, 4.2f, z + 0.4f});
    }
    out.carpenter.Canopy({kDoor - 7.1f, 4.2f, 54.7f}, {kDoor + 7.1f, 4.7f, 57.8f}, kTrim);
    m.Ink(kIvory).Box({kDoor - 7.1f, 4.7f, 54.7f}, {kDoor + 7.1f, 5.5f, 54.9f});
    for (const float x : {28.1f, 38.1f}) out.Lamp({x, 3, 52.8f}, pal::kLamp, 400, 20);
}

// Along the eaves from a to b, which have the outside on their right.
void Cornice(Mesh& m, Vec3 a, Vec3 b) {
    const float length = Distance(a, b);
    // In this frame z runs from a to b and x points outwards. With a and b exchanged the moulding
    // would end up inside the wall.
    const Local here(m, Move(a) * Turn(YawOf(b - a)));
    m.Ink(kTrim).Box({0, -0.75f, 0.01f}, {0.32f, -0.45f, length - 0.01f}, kNoLeft);
    m.Ink(kIvory);
    // Stays in force to the end of the function, so it covers the small blocks and not the
    // moulding drawn before it.
    const Seen near(m, Mesh::Near);
    // A block is 0.35 long and starts before length - 0.4, so none reaches past the corner. A
    // length of 3 gives blocks at 0.3, 1.2 and 2.1.
    for (float z = 0.3f; z < length - 0.4f; z += 0.9f)
        m.Box({0, -1.05f, z}, {0.22f, -0.75f, z + 0.35f}, kNoLeft | kNoTop);
}

void Cornices(Outside& out) { // round the wings and the hall
    const float eaves = out.house.roof;
    // These are places in the plan's list of parts, which therefore needs at least five in an
    // unchanged order.
    for (const size_t part : {0u, 1u, 4u}) {
        const Rect& r = out.house.parts[part].rect;
        // South-west, south-east, north-east, north-west: going round this way keeps the outside
        // on the right, as Cornice needs.
        const Vec3 corners[] = {
            {r.x0, eaves, r.z0}, {r.x1, eaves, r.z0}, {r.x1, eaves, r.z1}, {r.x0, eaves, r.z1}};
        for (size_t i = 0; i < 4; ++i) Cornice(out.m, corners[i], corners[(i + 1) % 4]);
    }
}

void Dome(Outside& out, Vec3 foot) {
    Mesh& m = out.m;
    const Local here(m, Move(foot));
    m.Ink(kIvory).Rod({0, 0, 0}, {0, 7.5f, 0}, 5, 5, 16, false);
    m.Ink(kTrim).Rod({0, 7.2f, 0}, {0, 7.9f, 0}, 5.5f, 5.5f, 16);
    m.Ink(kTiles, Surface::Satin).Ball({0, 7.9f, 0}, {4.9f, 5.6f, 4.9f}, 16, 12);
    m.Ink(kIvory).Rod({0, 13, 0}, {0, 15.2f, 0}, 0.9f, 0.9f, 8, false);
    m.Ink(pal::kGold, Surface::Gloss).Rod({0, 15.2f, 0}, {0, 18.4f, 0}, 1.2f, 0.03f, 8);
    // The heights count from the dome's foot, like everything drawn under `here`, and follow the
    // shapes above.
    out.carpenter.HoldRound({}, {{5, 0},
                                 {5, 7.9f},
                                 {4.2f, 10.8f},
                                 {2.5f, 12.7f},
                                 {0.9f, 13.4f},
                                 {0.9f, 15.2f},
                                 {0, 18.4f}});
    for (float yaw = 0; yaw < 360; yaw += 45) {
        // Turns within the frame of `here`, so the eight windows go round the dome's own axis.
        // Their boxes begin inside the drum of radius 5.
        const Local side(m, Turn(yaw));
        m.Ink(pal::kGilt).Box({-0.75f, 3.8f, 4.6f}, {0.75f, 6.6f, 5.04f}, kNoBack);
        m.Ink(0x9fc8e0, Surface::Window).Box({-0.6f, 3.95f, 5}, {0.6f, 6.45f, 5.07f}, kNoBack);
    }
}

void Front(Outside& out) {
    // Has to come before the first use of the carpenter, which the dormers below and in Porch
    // share.
    out.carpenter.outside = kIvory;
    Cornices(out);
    for (const Rect& wing : {out.house.parts[0].rect, out.house.parts[1].rect})
        out.carpenter.Dormer({wing.Middle().x, out.house.roof, wing.z0 - 0.4f}, 180, 4.2f, 3, 7,
                             kTiles);
    Dome(out, {33.1f, 14, 72.8f});
    for (const float x : {-1.4f, 22.2f, 44.3f, 67.8f}) Tower(out, x, -1.4f);
    for (const float x : {-1.4f, 67.8f}) Tower(out, x, 89);
    Porch(out);
}

// One function may serve several rooms, as Gallery does for b2 and d2, so a change to it shows in
// each. An id that the plan lacks makes ExpectRooms throw.
constexpr Interior kRooms[] = {
    {"palace_a1", MusicWing}, {"palace_a2", MusicWing}, {"palace_b2", Gallery},
    {"palace_c1", Library},   {"palace_c2", Library},   {"palace_d1", WinterGarden},
    {"palace_d2", Gallery},   {"palace_e1", GreatHall}, {"palace_e2", BallRoom},
};

} // namespace

} // namespace palace

extern const Premises kPalace{"palace", palace::kRooms, palace::Front};

} // namespace art::town
