// What lies between the rooms, and the hall where one changes one's shoes.
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

// Shared by the Dress calls of the corridor and the two upper halls. Within this file kWood is
// this colour, not pal::kWood.
constexpr Color kWood = 0xd9b080, kCloth = 0x8fb87a;

void Taps(In& in, float x) { // beside the toilets
    in.Box(x - 0.55f, 0.01f, x + 0.55f, 0.42f, 0, 0.72f, 0xdfeaf0);
    // A thin glossy slab 1 mm above the top of the block at 0.72. If both lay at one height their
    // faces would flicker.
    in.Box(x - 0.5f, 0.06f, x + 0.5f, 0.36f, 0.721f, 0.726f, 0x9fd4ea, false, Surface::Gloss);
    for (const float tap : {x - 0.3f, x, x + 0.3f})
        in.m.Ink(pal::kSteel, Surface::Gloss)
            .Rod(in.At(tap, 0.05f, 0.95f), in.At(tap, 0.2f, 0.93f), 0.018f, 0.018f, 6);
}

void FireExtinguisher(In& in, float x) {
    in.m.Ink(0xd8402e, Surface::Satin)
        .Rod(in.At(x, 0.16f), in.At(x, 0.16f, 0.55f), 0.09f, 0.09f, 8);
}

// Coordinates are those of the locker front set up by ShoeLockers, not of the room, so in.At must
// not be used here. The pair sits at 0.18 and 0.32, evenly about the middle of a locker 0.5 wide.
void Shoes(In& in, float x, float up) { // outdoor ones, or slippers with the colour of their year
    const bool isForOutside = in.dice.Unit() < 0.4f;
    const Color toe = isForOutside ? in.dice.Pick({0x4a4d58u, 0x7a4c38u})
                                   : in.dice.Pick({0xe5584au, 0x3f8fd0u, 0x67b558u});
    for (const float shoe : {x + 0.18f, x + 0.32f}) {
        // An outdoor shoe has one colour throughout, while a slipper is white and keeps its colour
        // for the toe drawn next.
        in.m.Ink(isForOutside ? toe : 0xfdfbf5, Surface::Satin)
            .Ball({shoe, up + 0.045f, 0.2f}, {0.052f, 0.052f, 0.05f}, 7, 4);
        in.m.Ink(toe, Surface::Satin)
            .Ball({shoe, up + 0.022f, 0.235f}, {0.055f, 0.034f, 0.05f}, 7, 4);
    }
}

// Closed, or open with somebody's shoes in it.
void ShoeLocker(In& in, float x, float up) {
    constexpr Color kDark = 0x8a6248;
    const bool isOpen = in.dice.Unit() < 0.55f;
    const Color front = isOpen ? kDark : in.dice.Pick({0xe2bd8au, 0xf2d8b0u});
    // Depths are stacked to keep faces apart: the cabinet ends at 0.199, this sheet lies at 0.206,
    // name and handle at 0.208. An open locker is just a dark sheet, with the shoes bulging out
    // through it.
    Sheet(in.m.Ink(front), x, up, 0.5f, 0.28f, 0.206f);
    if (isOpen) return Shoes(in, x, up);
    Sheet(in.m.Ink(pal::kWhite), x + 0.19f, up + 0.19f, 0.12f, 0.045f, 0.208f); // a name
    Sheet(in.m.Ink(kDark), x + 0.21f, up + 0.12f, 0.08f, 0.02f, 0.208f);        // a handle
}

void ShoeLockers(In& in, float x) {
    constexpr float kMiddle = 4.43f, kHalf = 0.199f; // a hair off the wall
    constexpr int kColumns = 10, kRows = 4;
    in.Box(x - kHalf, kMiddle - 3, x + kHalf, kMiddle + 3, 0, 1.5f, pal::kPaleWood);
    for (const float yaw : {90.f, -90.f}) {
        // Probes the floor 0.3 m in front of each face. For the cabinet at x = 0.2 the probe to
        // the west lands at -0.1, off a floor that begins at 0, and that face gets no lockers.
        const Vec3 before = Away({x, 0, kMiddle}, yaw, 0.3f);
        if (!in.floor.Has(before.x, before.z)) continue; // it stands at the wall
        // Turns what is drawn next to this face of the cabinet, so it has to live until the loop
        // over the lockers is done.
        const Local front(in.m, Move(in.At(x, kMiddle)) * Turn(yaw));
        // Columns come from the remainder, rows from the quotient. Locker 23 is column 3, row 2:
        // 0.6 * 3 - 2.9 = -1.1 along the face and 0.08 + 0.36 * 2 = 0.8 up.
        for (int i = 0; i < kColumns * kRows; ++i)
            ShoeLocker(in, 0.6f * float(i % kColumns) - 2.9f, 0.08f + 0.36f * float(i / kColumns));
    }
}

void Cup(In& in, float x) { // on its pedestal
    constexpr float kZ = 4.53f, kTop = 0.9f;
    in.Box(x - 0.25f, kZ - 0.5f, x + 0.25f, kZ + 0.5f, 0, kTop, pal::kDarkWood);
    // The radius grows from 0.05 at the foot to 0.13 at the rim, which gives the shape of a cup.
    in.m.Ink(pal::kGold, Surface::Gloss)
        .Rod(in.At(x, kZ, kTop), in.At(x, kZ, kTop + 0.3f), 0.05f, 0.13f, 10);
}

} // namespace

// Places are fixed metres along the corridor, and the three corridors in the table of rooms share
// them. Posters, taps, notice boards, lockers and the clock are all on the south side, so a new
// thing there has to be checked against each of these lists.
void Corridor(In& in) {
    in.wares = wares::Books;
    for (const float x : {25.77f, 45.77f, 78.77f, 88.77f, 113.77f})
        in.Poster(Sign::Posters, South, x, 1.2f, 0.95f);
    for (const float x : {12.77f, 39.77f, 106.77f})
        in.Prop("Obj/ChairBenchPark", x, in.floor.z1 - 0.45f, 180);
    for (const float x : {94.67f, 52.07f}) Taps(in, x);
    for (const float x : {3.77f, 118.77f}) in.Plant(x, in.floor.z1 - 0.5f);
    FireExtinguisher(in, 56.17f);
    Beams(in, 4.2f, 0xf0e2c8);
    for (const float x : {4.77f, 27.77f, 36.27f, 65.27f, 80.77f, 90.77f, 115.77f})
        Hang(in, NoticeBoard(in.dice), South, x, 1.15f);
    for (const float x : {26.07f, 46.47f, 78.87f, 89.07f, 113.77f})
        StandAt(in, Lockers(5, 2, 0x9fc4e4), South, x);
    in.Clock(South, 58.77f, 2.3f);
    Dress(in, {.wood = kWood, .cloth = kCloth, .gap = 11, .hasLamps = false});
}

void EntranceHall(In& in) {
    // The outer ones stand at the wall: in a gap behind them nobody would be seen.
    for (const float x : {0.2f, 2.87f, 9.07f, in.floor.x1 - 0.2f}) ShoeLockers(in, x);
    // At z = 0.73 they are clear of the cabinets, which begin at 4.43 - 3 = 1.43.
    for (const float x : {2.42f, 9.32f}) Stand(in, UmbrellaStand(in.dice), x, 0.73f);
    in.Poster(Sign::Posters, West, 8.53f, 1.2f, 0.8f);
    in.Poster(Sign::Map, East, 8.53f, 1.2f, 0.8f);
}

void TrophyHall(In& in) {
    // Its middle is x = 5.87, which is also halfway between the two cups at 0.47 and 11.27.
    in.Box(5.27f, 0.33f, 6.47f, 1.13f, 0, 0.5f, pal::kStone); // for the statue
    for (const float x : {0.47f, 11.27f}) Cup(in, x);
    Dress(in, {.wood = kWood, .cloth = kCloth, .gap = 4, .hasLamps = false});
}

void UpperHall(In& in) {
    // Two pairs of benches, the west one of each pair turned by 90 and the east one by -90.
    for (const float z : {1.83f, 4.83f}) {
        in.Prop("Obj/ChairBenchPark", 2.07f, z, 90);
        in.Prop("Obj/ChairBenchPark", 9.67f, z, -90);
    }
    for (const float x : {0.87f, 11.07f}) in.Plant(x, 8.73f);
    Dress(in, {.wood = kWood, .cloth = kCloth, .gap = 4, .hasLamps = false});
}

} // namespace art::town::school
