/*
 * Furnishes the palace's two largest rooms, the hall with the long table and the ball room with
 * its inlaid floor. Each entry point passes one In through a chain of helpers, which draw into its
 * mesh directly or build a Mesh and ask Stand to place it. Stand's answer matters for the thrones,
 * whose back and seat depend on it. Columns, chandeliers and the Dressing are common to both
 * rooms, so a change to them shows in both.
 */
#include "art/town/premises/Palace.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::palace {

namespace {

constexpr float kDoor = 32.9f; // in the middle of the south wall
constexpr Dressing kDressing{.wood = 0xf4ead8, .cloth = kBlue, .gap = 7.0001f};

Mesh Throne() {
    Mesh m;
    m.Ink(pal::kGilt, Surface::Satin).Box({-0.5f, 0, -0.4f}, {0.5f, 0.36f, 0.26f}, kNoBottom);
    for (const float x : {-0.47f, 0.47f})
        m.RoundBox({x - 0.07f, 0.3f, -0.38f}, {x + 0.07f, 0.72f, 0.28f}, 0.04f);
    m.Ink(pal::kVelvet, Surface::Satin)
        .RoundBox({-0.4f, 0.34f, -0.3f}, {0.4f, 0.46f, 0.28f}, 0.04f);
    return m;
}

// Separate from Throne so that Thrones can add it with Put once Stand has placed the seat.
Mesh BackOfThrone() { // so solid that no view comes through it
    Mesh m;
    m.Ink(pal::kGilt, Surface::Satin).Box({-0.48f, 0.36f, -0.42f}, {0.48f, 1.75f, -0.3f});
    m.Ball({0, 1.75f, -0.36f}, {0.48f, 0.35f, 0.06f}, 10, 4);
    m.Ink(pal::kVelvet, Surface::Satin)
        .RoundBox({-0.36f, 0.5f, -0.32f}, {0.36f, 1.7f, -0.25f}, 0.03f);
    return m;
}

void Chandeliers(In& in) { // between columns, the length of a hall
    // Six rounds, at x 6.9, 17.3, 27.7, 38.1, 48.5 and 58.9, with one chandelier and a pair of
    // columns for each.
    for (float x = 6.9f; x < 59.8f; x += 10.4f) {
        in.m.Add(Chandelier(), Move(in.At(x, in.floor.Middle().y, in.High())));
        for (const float z : {6.7f, 18.3f}) Stand(in, Column(in.High(), kIvory, pal::kGilt), x, z);
    }
}

void Carpets(In& in) {
    // The two carpets meet at z 13.1 and do not overlap. Their tops are equally high, so an
    // overlap would flicker.
    in.Box(6.8f, 13.1f, 58.8f, 16.1f, 0.002f, 0.014f, pal::kVelvet, false);
    in.Box(kDoor - 2.5f, 0.2f, kDoor + 2.5f, 13.1f, 0.002f, 0.014f, pal::kVelvet, false);
}

constexpr float kTable = 21.7f, kTableTop = 0.76f; // the long table's middle and height

void Candle(In& in, float x) {
    in.m.Ink(pal::kGold, Surface::Gloss)
        .Rod(in.At(x, kTable, kTableTop), in.At(x, kTable, 1.05f), 0.05f, 0.02f, 6);
    in.m.Ink(0xffd88a, Surface::Lamp).Ball(in.At(x, kTable, 1.1f), {0.025f, 0.05f, 0.025f}, 5, 4);
}

void Plate(In& in, float x, float z) {
    in.m.Ink(pal::kWhite, Surface::Gloss)
        .Rod(in.At(x, z, kTableTop), in.At(x, z, kTableTop + 0.015f), 0.13f, 0.14f, 10);
}

void LongTable(In& in) {
    in.TableTop({20.8f, kTable - 1, 44.8f, kTable + 1}, 0.7f, kTableTop, pal::kWhite);
    for (const float x : {22.8f, 32.8f, 42.8f})
        in.Box(x - 0.3f, kTable - 0.4f, x + 0.3f, kTable + 0.4f, 0, 0.7f, pal::kGilt, false);
    for (int i = 0; i < 12; ++i) {
        const float x = 22 + 2 * float(i);
        in.Chair(x, kTable - 1.55f, 0, pal::kVelvet);
        in.Chair(x, kTable + 1.55f, 180, pal::kVelvet);
        for (const float aside : {-0.65f, 0.65f}) Plate(in, x, kTable + aside);
        // i = 1, 4, 7 and 10 give candles at x 25, 31, 37 and 43, halfway between two chairs and
        // so clear of the plates.
        if (i % 3 == 1) Candle(in, x + 1);
    }
}

void Inlay(In& in) { // in the floor, for the dance
    constexpr Color kRings[] = {0x4f7fc4, 0xfff2d8, pal::kGilt, 0xfff2d8};
    const Vec2 middle = in.floor.Middle();
    // The discs have radii 7, 5.5, 4 and 2.5 and tops at 0.02, 0.024, 0.028 and 0.032. Each
    // smaller one lies slightly higher, or the larger one would hide it.
    float radius = 7, top = 0.02f;
    for (const Color ring : kRings) {
        in.m.Ink(ring, Surface::Satin)
            .Rod(in.At(middle.x, middle.y, top - 0.008f), in.At(middle.x, middle.y, top), radius,
                 radius, 32);
        radius -= 1.5f;
        top += 0.004f;
    }
}

void Thrones(In& in) {
    constexpr float kBack = 26.9f;
    const float middle = in.floor.Middle().x;
    for (const float side : kSides) {
        const float x = middle + 0.75f * side;
        // Without a placed throne there must be no loose back and no seat in the air. The seat's
        // 0.46 is the top of the velvet cushion.
        if (Stand(in, Throne(), x, kBack, 180)) {
            Put(in, BackOfThrone(), x, kBack, 180);
            in.Seat(x, kBack, 180, 0.46f);
        }
        Stand(in, FlowerUrn(in.dice), middle + 2.4f * side, kBack);
    }
}

} // namespace

void GreatHall(In& in) {
    Ceiling(in);
    Carpets(in);
    LongTable(in);
    in.Fixture("Palace fireplace", "Scene/Fireplace", North, 31.17f);
    in.Lounge(10.8f, 10.7f, 90);
    in.Lounge(55.3f, 9.7f, 90);
    in.Lounge(18.8f, 4.299f, 0, kBlue);
    in.Lounge(46.8f, 4.3f, 0, kBlue);
    // Hangs at 12.6, 20, 27.4, 34.8 and so on to 57, which leaves the fireplace at 31.17 between
    // two pictures.
    for (float x = 12.6f; x < 62; x += 7.4f) in.Picture(North, x, 1.5f, 1, 1.4f);
    for (const float x : {2.8f, 62.8f})
        for (const float z : {1.7f, 28.1f}) in.Plant(x, z);
    Chandeliers(in);
    for (const float z : {3.2f, 6.7f})
        for (const float aside : {-3.2f, 3.2f}) Stand(in, FlowerUrn(in.dice), kDoor + aside, z);
    Dress(in, kDressing);
}

void BallRoom(In& in) { // people sit round the floor
    const float middle = in.floor.Middle().x;
    Ceiling(in);
    Inlay(in);
    Thrones(in);
    Stand(in, GrandPiano(), middle + 8.5f, 24.2f, 220);
    // The inlay ends 7 from the middle, so places at 15 and 24 keep the dance floor open.
    for (const float aside : {-24.f, -15.f, 15.f, 24.f}) {
        in.Lounge(middle + aside, 7, 0, kBlue);
        in.Table(middle + aside, in.floor.z1 - 7, 0.8f, pal::kWhite, 5, 0, pal::kVelvet);
    }
    Portraits(in);
    Chandeliers(in);
    Dress(in, kDressing);
}

} // namespace art::town::palace
