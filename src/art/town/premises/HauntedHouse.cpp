/*
 * Builds a dark maze in one room, with ghosts, coloured lanterns and eyes in the walls. Where
 * things stand is kept in four tables, and Maze goes through them and hands each row to the helper
 * for its kind. The helpers draw into the room's mesh; ghosts also become obstacles and lanterns
 * also give light. To change the walk, edit the tables, but check walls, ghosts and lights against
 * each other, as nothing here does.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kViolet = 0xa070ff, kGreen = 0x70f0a0;

Mesh Ghost(Chance& dice) { // floats
    Mesh m;
    const Ring sheet[] = {FlatRing({0, 0, 0}, 0.44f, 0.36f), FlatRing({0, 0.45f, 0}, 0.3f, 0.26f),
                          FlatRing({0, 0.9f, 0}, 0.27f, 0.25f),
                          FlatRing({0, 1.14f, 0}, 0.14f, 0.13f),
                          FlatRing({0, 1.2f, 0}, 0.01f, 0.01f)};
    m.Ink(0xcfc8f0, Surface::Satin).Loft(sheet, 9);
    for (float s : kSides) {
        m.Ink(0xcfc8f0, Surface::Satin)
            .Ball({s * 0.34f, 0.62f + dice.Between(0, 0.12f), 0.12f}, {0.13f, 0.08f, 0.09f}, 6, 4);
        m.Ink(0x2a2038, Surface::Gloss)
            .Ball({s * 0.09f, 0.94f, 0.23f}, {0.035f, 0.06f, 0.02f}, 6, 4);
    }
    // The mouth takes the dark ink left by the second eye.
    m.Ball({0, 0.79f, 0.25f}, {0.05f, 0.07f, 0.02f}, 7, 4);
    return m;
}

void Haunt(In& in, float x, float z, float yaw) {
    // The ghost hangs 0.9 above the floor and its head ends at 2.1. Its obstacle is made
    // separately below, so a new place has to reach both; here they share x, z and yaw.
    in.m.Add(Ghost(in.dice), Move(in.At(x, z, 0.9f)) * Turn(yaw));
    in.site.Block(in.At(x, z, 1), {0.3f, 1, 0.3f}, yaw, Layer::Furniture);
}

// A lantern in the dark, with its pool of light on the floor.
void Light(In& in, float x, float z, Color color) {
    in.m.Ink(color, Surface::Lamp).Ball(in.At(x, z, 2.7f), {0.17f, 0.25f, 0.17f}, 8, 5);
    // Starts at 2.9, inside the lantern, whose top is at 2.95, so the cord shows no gap.
    in.m.Ink(0x15101e).Rod(in.At(x, z, 2.9f), in.At(x, z, in.High()), 0.012f, 0.012f, 4, false);
    for (int i = 0; i < 3; ++i) {
        // Three discs, each smaller, brighter and higher than the one before: radii 1.9, 1.35 and
        // 0.8 at 0.006, 0.011 and 0.016. The steps in height keep the larger ones from covering
        // the smaller.
        const float radius = 1.9f - 0.55f * float(i), y = 0.006f + 0.005f * float(i);
        in.m.Ink(Mixed(0x2c2438, color, 0.3f + 0.16f * float(i)), Surface::Ink)
            .Rod(in.At(x, z, y - 0.004f), in.At(x, z, y), radius, radius, 18);
    }
    in.site.Lamp(in.At(x, z, 2.3f), color, 420, 8, true);
}

void Watchers(In& in, Side side, float u, float up) { // two eyes in the wall
    const Local wall(in.m, in.OnWall(side, u, up));
    for (float s : kSides)
        in.m.Ink(0xfff06a, Surface::Lamp).Ball({s * 0.11f, 0, 0.02f}, {0.06f, 0.085f, 0.02f}, 7, 4);
}

// One comes in from the north, behind a screen, and goes round by the west.
constexpr Rect kWalls[] = {{7.1f, 16.5f, 12.3f, 16.65f},
                           {2.5f, 11.6f, 16.9f, 11.75f},
                           {6.8f, 2.7f, 6.95f, 11.6f},
                           {13.1f, 0, 13.25f, 8.9f}};

// Those in the corners look diagonally into the room: yaw 0 is north and 90 east, so 45 suits the
// south-west corner and 135 the north-west.
constexpr struct {
    float x, z, yaw;
} kGhosts[] = {{11.5f, 17.1f, -30}, // greets
               {1.3f, 18.1f, 135},
               {18.1f, 18.1f, -135},
               {1.2f, 1.3f, 45},
               {16.2f, 1.1f, -45}};

constexpr struct {
    float x, z;
    Color color;
} kLights[] = {{7.7f, 18.1f, kGreen},   {11.7f, 18.1f, kViolet}, {3.7f, 13.5f, kGreen},
               {15.7f, 13.5f, kViolet}, {1.7f, 9.3f, kViolet},   {4.3f, 2.1f, kGreen},
               {10.1f, 7.3f, kViolet},  {16.2f, 5.2f, kGreen}};

constexpr struct {
    Side side;
    float u, up;
} kWatchers[] = {{West, 15.3f, 1.8f}, {West, 5.7f, 2.2f},   {East, 14.7f, 2.4f},
                 {East, 7.7f, 1.6f},  {South, 10.7f, 2.1f}, {South, 3.7f, 1.5f}};

void Maze(In& in) {
    // The long wall leaves a way round its ends. South of it, the wall at x = 6.8 is open below z
    // = 2.7, and the one at 13.1 is open from 8.9 to 11.6, also 2.7, so the path swings south and
    // then north. Walls stop 0.01 below the ceiling to keep the faces apart.
    for (const Rect& wall : kWalls) in.Box(wall, 0, in.High() - 0.01f, 0x51447a);
    for (const auto& [x, z, yaw] : kGhosts) Haunt(in, x, z, yaw);
    for (const auto& [x, z, color] : kLights) Light(in, x, z, color);
    for (const auto& [side, u, up] : kWatchers) Watchers(in, side, u, up);
}

void Front(Outside& out) {
    out.Name(4.2f, 0.9f, 0.14f, Surface::Lamp);
    out.Lamp({10, 3.4f, 22}, 0xb090ff, 220, 13);
}

constexpr Interior kRooms[] = {{.id = "obake_in", .furnish = Maze, .blind = kWindowless}};

} // namespace

extern const Premises kHauntedHouse{"obake", kRooms, Front, 7.8f};

} // namespace art::town
