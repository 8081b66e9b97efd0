/*
 * Furnishes a stable of one room, with two rows of horse boxes in the north and hay, saddles and
 * hooks along the south wall. The functions that return a Mesh build one piece about its own
 * origin, standing on y = 0; those that take the room set these pieces at fixed places. Many
 * positions are plain numbers that agree with kFront, kWall and kWide, so a new size means going
 * through them too.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kStraw = 0xe6cf7a;
constexpr float kFront = 6.35f, kWall = 11.45f, kWide = 4; // of the horses' boxes

Mesh Partition(float length) { // towards +z
    constexpr float kBoards = 1.25f, kTop = 1.95f;
    Mesh m;
    for (int i = 0; i < 5; ++i) {
        // Boards fill fifths of 1.25 and start 0.01 late, which leaves a joint: 0.01 to 0.25, then
        // 0.26 to 0.5.
        const float y = kBoards * float(i) / 5;
        m.Ink(i % 2 ? 0xb07a4c : 0xa56f42)
            .Box({-0.04f, y + 0.01f, 0}, {0.04f, y + kBoards / 5, length}, kNoBottom);
    }
    m.Ink(0x6e4a32);
    for (const float z : {0.f, length / 2, length})
        m.Box({-0.07f, 0, z - 0.07f}, {0.07f, 2, z + 0.07f});
    for (const float y : {kBoards, kTop}) m.Box({-0.05f, y, 0}, {0.05f, y + 0.06f, length});
    m.Ink(0x3a3d48, Surface::Satin);
    // With the length of 5.1 used here this sets 22 bars, from 0.2 to 4.82.
    for (float z = 0.2f; z < length - 0.1f; z += 0.22f)
        m.Rod({0, kBoards, z}, {0, kTop, z}, 0.014f, 0.014f, 4, false);
    return m;
}

Mesh HalfDoor() {
    constexpr float kHalf = 0.75f;
    Mesh m;
    m.Ink(0xb07a4c).Box({-kHalf, 0.14f, -0.02f}, {kHalf, 1.1f, 0.02f});
    m.Ink(0xf4ead8);
    for (const float y : {0.12f, 1.02f})
        m.Box({0.04f - kHalf, y, -0.04f}, {kHalf - 0.04f, y + 0.1f, 0.04f});
    for (const float s : kSides) {
        const float x = s * (kHalf - 0.05f);
        m.Box({x - 0.06f, 0.1f, -0.045f}, {x + 0.06f, 1.14f, 0.045f});
        // For s = 1 the beam climbs from 0.2 to 1.04, for s = -1 it falls, so the two cross in an
        // X.
        Beam(m, {0.05f - kHalf, 0.62f - 0.42f * s, 0}, {kHalf - 0.05f, 0.62f + 0.42f * s, 0}, 0.07f,
             0.07f, {0, 0, 1});
    }
    return m;
}

Mesh Saddle(Color cloth) { // on its stand
    Mesh m;
    m.Ink(pal::kWood);
    for (const float z : {-0.3f, 0.3f})
        for (const float s : kSides)
            m.Rod({s * 0.2f, 0, z}, {0, 0.86f, z}, 0.025f, 0.025f, 4, false);
    m.Box({-0.05f, 0.82f, -0.42f}, {0.05f, 0.9f, 0.42f});
    m.Ink(cloth);
    for (const float s : kSides) {
        const Local flap(m, Move({0, 0.93f, 0}) * Tilt(0, 0, s * 32));
        m.Box({s > 0 ? 0.f : -0.04f, -0.46f, -0.32f}, {s > 0 ? 0.04f : 0.f, 0, 0.32f});
    }
    m.Ink(0x7a4226, Surface::Satin).Ball({0, 0.95f, 0}, {0.17f, 0.07f, 0.28f}, 9, 5);
    m.Ball({0, 1.02f, 0.24f}, {0.07f, 0.08f, 0.05f}, 7, 4);
    m.Ball({0, 1.03f, -0.26f}, {0.14f, 0.08f, 0.05f}, 7, 4);
    return m;
}

Mesh Hay(int bales) { // up to six, in a heap
    // Filled from the bottom row up, so that with fewer than six bales none hangs in the air. Six
    // is the size of the table and so the limit for bales.
    constexpr Vec2 kPlaces[] = {{-0.95f, 0},      {0, 0},          {0.95f, 0},
                                {-0.475f, 0.46f}, {0.475f, 0.46f}, {0, 0.92f}};
    Mesh m;
    for (int i = 0; i < bales; ++i) {
        const auto [x, y] = kPlaces[i];
        m.Ink(i % 2 ? kStraw : Darker(kStraw, 0.08f))
            .RoundBox({x - 0.46f, y, -0.26f}, {x + 0.46f, y + 0.45f, 0.26f}, 0.05f);
        m.Ink(0xb8503a);
        // They stand 0.007 out of the bale's top and sides, else they would vanish in its faces.
        for (const float s : kSides) // its strings
            m.Box({x + s * 0.22f - 0.015f, y - 0.002f, -0.267f},
                  {x + s * 0.22f + 0.015f, y + 0.457f, 0.267f});
    }
    return m;
}

void HorseBox(In& in, float x) {
    // Builds just the partition at its own x. The far one belongs to the next box, or to
    // HorseBoxes after the last.
    Put(in, Partition(kWall - kFront), x, kFront, 0);
    Put(in, HalfDoor(), x + 0.85f, kFront, 0);
    in.Box(x + 0.1f, kFront + 0.1f, x + kWide - 0.1f, kWall, 0.002f, 0.03f, kStraw, false);
    for (int i = 0; i < 4; ++i)
        in.m.Ink(i % 2 ? 0xecd98a : 0xd8be62)
            .Ball(in.At(x + 0.8f + 0.8f * float(i), kWall - 0.6f - 0.5f * float(i % 2), 0.03f),
                  {0.55f, 0.14f, 0.4f}, 7, 3);
    in.Box(x + 1.4f, kWall - 0.4f, x + 2.8f, kWall - 0.02f, 0.5f, 0.85f, 0x8a94a4); // the trough
    in.Box(x + 1.45f, kWall - 0.36f, x + 2.75f, kWall - 0.06f, 0.85f, 0.87f, kStraw, false);
}

void HorseBoxes(In& in) { // the way between them leads to the door
    constexpr int kInRow = 3;
    // The rows run from 1.75 to 13.75 and from 21.75 to 33.75, which leaves a way 8 wide.
    for (const float first : {1.75f, 21.75f}) {
        for (int i = 0; i < kInRow; ++i) HorseBox(in, first + kWide * float(i));
        Put(in, Partition(kWall - kFront), first + kWide * kInRow, kFront, 0);
    }
}

void HayAndSaddles(In& in) {
    constexpr Color kCloths[] = {0x4a8a5a, 0xe0a83a, 0xc8402e, 0x3f6fa8};
    for (int i = 0; i < 4; ++i) {
        const float x = 3.35f + 9.4f * float(i);
        StandAt(in, Hay(i % 2 ? 6 : 4), South, x);
        Stand(in, Saddle(kCloths[i]), x + 2.4f, 0.95f);
        // The second saddle takes the next cloth; % 4 brings the last pair back to the first
        // colour.
        Stand(in, Saddle(kCloths[(i + 1) % 4]), x + 3.5f, 0.95f);
    }
}

void Stable(In& in) {
    Beams(in, 2, kTimber);
    HorseBoxes(in);
    HayAndSaddles(in);
    // These are the middles of the six boxes, such as 1.75 + 4 / 2 = 3.75.
    for (const float x : {3.75f, 7.75f, 11.75f, 23.75f, 27.75f, 31.75f})
        Hang(in, NameHooks(3, in.dice), South, x, 1.4f);
    for (const float x : {3.75f, 25.75f}) in.Rug(x, 3.05f, x + 6, 4.75f, 0x8a4a3a, 0xd8a870);
}

constexpr Interior kRooms[] = {{"stable_in", Stable}};

} // namespace

extern const Premises kStable{"stable", kRooms, PlainFront};

} // namespace art::town
