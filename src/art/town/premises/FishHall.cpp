/*
 * Furnishes the fish market hall and paints its front. Hall sets out racks, crates, coils of rope
 * and basins in rows along x, with a wet strip left between racks and basins, then fills the
 * walls. Basins, fish and some hangings draw on the room's shared dice, so adding one changes
 * those after it. Front lays painted bands and lifebelt emblems over a plain front.
 */
#include "art/town/premises/PaintedWalls.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

void LiveFish(Mesh& m, Chance& dice, float x) {
    // The water's surface is at 0.62, so a fish at 0.625 shows its back above it.
    const Local fish(m,
                     Move({x, 0.625f, dice.Between(-0.25f, 0.25f)}) * Turn(dice.Between(-40, 40)));
    m.Ink(dice.Pick({0xe8583au, 0x4a6a8au, 0xc8d4dcu, 0xffa04au}), Surface::Satin)
        .Ball({0, 0, 0}, {0.05f, 0.03f, 0.16f}, 7, 4);
    m.Ball({0, 0, -0.17f}, {0.06f, 0.015f, 0.05f}, 5, 3);
}

Mesh Basin(Chance& dice) {
    Mesh m;
    m.Ink(0xe4eef2).Box({-0.9f, 0, -0.55f}, {0.9f, 0.16f, 0.55f}, kNoBottom);
    // Open at the top, so that the water drawn next can be seen inside.
    m.Ink(0x3f8fb8, Surface::Satin).Box({-0.86f, 0.16f, -0.5f}, {0.86f, 0.66f, 0.5f}, kNoTop);
    m.Ink(0x8fdcec, Surface::Gloss).Box({-0.84f, 0.6f, -0.48f}, {0.84f, 0.62f, 0.48f}, kNoBottom);
    m.Ink(pal::kWhite);
    for (const float side : kSides) {
        m.Box({-0.92f, 0.62f, side * 0.52f - 0.04f}, {0.92f, 0.7f, side * 0.52f + 0.04f});
        m.Box({side * 0.88f - 0.04f, 0.62f, -0.48f}, {side * 0.88f + 0.04f, 0.7f, 0.48f});
    }
    // Spaced evenly from -0.64 to 0.64, which keeps them inside the tub's walls at 0.86.
    for (int i = 0; i < 5; ++i) LiveFish(m, dice, 0.32f * float(i) - 0.64f);
    return m;
}

void Crates(In& in) { // of the morning's catch, in piles of one to four
    constexpr Color kColors[] = {0x5fa8d8, 0xf2a04a, 0xeaf2f4, 0x6fc0a8};
    for (int i = 0; i < 12; ++i) {
        // Every second pile is set back by about 0.2 m, so the row looks less stiff.
        const float x = 2.35f + 2 * float(i), z = i % 2 ? 0.75f : 0.949f;
        // The remainder is taken before the 1 is added, so heights repeat as 1, 2, 3, 4: for i =
        // 3, 15 % 4 is 3 and the pile has four crates.
        for (int k = 0; k < 1 + i * 5 % 4; ++k)
            in.Box(x - 0.5f, z - 0.35f, x + 0.5f, z + 0.35f, 0.36f * float(k),
                   0.36f * float(k) + 0.34f, kColors[(i + k) % 4]);
    }
}

void Rope(In& in, float x, float z) {
    // Three flat coils, 0.12 thick and 0.13 apart, in alternating shades so the turns can be told
    // apart.
    for (int i = 0; i < 3; ++i)
        in.m.Ink(i % 2 ? 0xd8b87a : 0xc8a468)
            .Rod(in.At(x, z, 0.13f * float(i)), in.At(x, z, 0.13f * float(i) + 0.12f), 0.42f, 0.42f,
                 10);
    in.Solid(x - 0.4f, z - 0.4f, x + 0.4f, z + 0.4f, 0, 0.4f);
}

void OnWalls(In& in) {
    for (const float x : {2.75f, 7.75f, 21.75f}) Hang(in, FishingNet(in.dice), North, x, 1.5f);
    for (const float x : {10.75f, 16.75f}) Hang(in, LifeRing(), North, x, 1.7f);
    for (const float x : {4.75f, 11.75f, 18.75f})
        Hang(in, Banner(0x2f6fa8, pal::kWhite, 1.5f), South, x, 2);
    Hang(in, NoticeBoard(in.dice), East, 6.75f, 1.2f);
}

void Hall(In& in) {
    in.wares = wares::Fish;
    for (int i = 0; i < 7; ++i) {
        const float x = 2.75f + 3 * float(i);
        in.Rack(x, 2.25f, x + 1.7f, 3.35f, 0.8f, 1, 0xdfeef6);
    }
    Beams(in, 4, 0x5f88a8);
    Crates(in);
    for (const float x : {5.75f, 13.75f, 21.75f}) Rope(in, x, 8.85f);
    for (int i = 0; i < 6; ++i) Stand(in, Basin(in.dice), 3.35f + 4 * float(i), 7.45f);
    in.Rug(0.75f, 3.85f, 22.75f, 5.65f, 0x8fb8c8, 0xb4d0da); // the wet way between
    OnWalls(in);
}

void Lifebelt(Mesh& m) {
    constexpr int kParts = 12;
    // Corner i of a ring with twelve sides, in the x-y plane. Corner 12 falls on corner 0 again,
    // so the last part closes the ring.
    const auto on = [](int i) {
        const float turn = 2 * kPi * float(i) / kParts;
        return Vec3{0.34f * std::cos(turn), 0.34f * std::sin(turn), 0.1f};
    };
    for (int i = 0; i < kParts; ++i)
        m.Ink(i % 3 ? 0xf0643a : pal::kWhite).Rod(on(i), on(i + 1), 0.09f, 0.09f, 5, false);
}

void Front(Outside& out) {
    // The plain front comes first, since the bands and emblems go on top of it.
    PlainFront(out);
    PaintBands(out, 0x8fc0dc);
    HangEmblems(out, Lifebelt, 1.95f);
}

constexpr Interior kRooms[] = {{"fish_in", Hall}};

} // namespace

extern const Premises kFishHall{"fish", kRooms, Front};

} // namespace art::town
