/*
 * Furnishes the palace's wings and passages from a stock of small mesh builders. Each room first
 * lays an aisle of carpet, columns and chandeliers down its middle, then fills the sides. In the
 * two wings Arrange does this: it tests a square of floor, lays a rug and calls a Group function
 * to set the furniture on it. Since a group is dropped when its floor is taken, the aisle and the
 * earlier groups have first claim on the space.
 */
#include "art/town/premises/Palace.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::palace {

namespace {

constexpr Color kLilac = 0xa87fd0, kOchre = 0xd9a441;

Mesh Harp() {
    constexpr Vec3 kNeck[] = {
        {-0.42f, 1.72f, 0}, {-0.2f, 1.85f, 0}, {0.1f, 1.6f, 0}, {0.36f, 1.5f, 0}};
    Mesh m;
    m.Ink(pal::kGilt, Surface::Gloss).Tube(Bent(kNeck, 2), 0.05f, 6);
    m.Rod({-0.42f, 0.1f, 0}, {-0.42f, 1.75f, 0}, 0.05f, 0.045f, 7);
    m.Rod({-0.4f, 0.12f, 0}, {0.36f, 1.5f, 0}, 0.11f, 0.05f, 7);
    m.Box({-0.55f, 0, -0.2f}, {-0.05f, 0.12f, 0.2f}, kNoBottom);
    for (int i = 0; i < 6; ++i) {
        const float x = 0.1f * float(i) - 0.3f;
        // Both ends follow the frame: the low end climbs with the slanting body and the high end
        // sinks with the neck. At x = -0.3 a string runs from 0.27 to 1.72, at x = 0.2 from 1.12
        // to 1.57.
        const Vec3 low{x, 0.1f + 1.7f * (x + 0.4f), 0}, high{x, 1.72f - 0.3f * (x + 0.3f), 0};
        m.Ink(i % 3 ? pal::kWhite : pal::kVelvet).Rod(low, high, 0.005f, 0.005f, 3, false);
    }
    return m;
}

void CelloStand(Mesh& m) {
    const Vec3 hub{0, 0.22f, -0.4f}, top{0, 1.08f, -0.32f};
    m.Ink(0x2a2a34, Surface::Satin).Rod(hub, top, 0.016f, 0.014f, 5);
    // Three legs 120 degrees apart, which run from the hub down to 0.01 above the floor.
    for (const float yaw : {60.f, 180.f, 300.f})
        m.Rod(hub, Away({hub.x, 0.01f, hub.z}, yaw, 0.34f), 0.014f, 0.014f, 4);
    for (const float side : kSides) { // arms below the body, and about the neck
        m.Rod(hub, {0.13f * side, 0.17f, 0.06f}, 0.013f, 0.013f, 4);
        m.Rod(top, {0.05f * side, 1.08f, -0.12f}, 0.011f, 0.011f, 4);
    }
}

Mesh Cello() {
    Mesh m;
    // Drawn before the tilt below takes effect, so the stand stays upright while the instrument
    // leans in it.
    CelloStand(m);
    const Local lean(m, Tilt(-12));
    m.Ink(0xb8602e, Surface::Gloss).Ball({0, 0.42f, 0}, {0.24f, 0.28f, 0.1f}, 10, 5);
    m.Ball({0, 0.8f, 0}, {0.19f, 0.22f, 0.09f}, 10, 5);
    m.Ink(pal::kDarkWood).Rod({0, 0.5f, 0.1f}, {0, 1.45f, 0.05f}, 0.03f, 0.025f, 5);
    // The spike starts at the origin, the point the tilt turns about, so its tip stays on the
    // floor at any angle.
    m.Rod({0, 0, 0}, {0, 0.2f, 0}, 0.012f, 0.012f, 4);
    return m;
}

Mesh Globe() {
    constexpr Vec3 kMiddle{0, 0.98f, 0};
    // Offsets from the globe's middle, each about 0.42 long. That is just under the sea's radius
    // of 0.44, so the lands bulge out of the surface; a much shorter offset would sink them.
    constexpr Vec3 kLands[] = {{0.3f, 0.2f, 0.2f}, {-0.2f, 0.1f, 0.36f}, {-0.1f, -0.2f, -0.36f}};
    Mesh m;
    m.Ink(pal::kDarkWood, Surface::Satin).Rod({0, 0, 0}, {0, 0.5f, 0}, 0.3f, 0.05f, 8);
    m.Ink(0x5fb0dc, Surface::Satin).Ball(kMiddle, Vec3{0.44f}, 12, 7);
    m.Ink(pal::kLeaf);
    for (const Vec3 land : kLands) m.Ball(kMiddle + land, {0.16f, 0.18f, 0.13f}, 7, 4);
    // From here on the origin is the globe's middle, so the hoop is drawn round it with a radius
    // of 0.5, outside the sea.
    const Local ring(m, Move(kMiddle) * Tilt(0, 0, 70));
    m.Ink(pal::kGilt, Surface::Gloss);
    Hoop(m, 0.5f, 0.02f, 18, 4);
    return m;
}

Mesh Palm(Chance& dice) { // in a tub
    Mesh m;
    m.Ink(dice.Pick({0x4f7fc4u, 0xfdfbf5u, 0xc9704au}), Surface::Satin)
        .Rod({0, 0, 0}, {0, 0.55f, 0}, 0.28f, 0.38f, 8);
    m.Ink(0x8a6a4a).Rod({0, 0.5f, 0}, {0, 2.1f, 0}, 0.07f, 0.05f, 5, false);
    for (int i = 0; i < 7; ++i) {
        // Seven leaves at 51.4 degrees make a full circle. The frame lasts for one round of the
        // loop, so the turns do not add up. A leaf's middle and half length are both 0.62, so it
        // begins at the trunk and ends 1.24 out.
        const Local leaf(m, Move({0, 2.1f, 0}) * Turn(51.4f * float(i)) * Tilt(24));
        m.Ink(i % 2 ? pal::kLeaf : pal::kDeepLeaf).Ball({0, 0, 0.62f}, {0.14f, 0.05f, 0.62f}, 5, 3);
    }
    return m;
}

Mesh Bust() {
    Mesh m;
    m.Ink(0xd9cdb8).Box({-0.24f, 0, -0.24f}, {0.24f, 1.05f, 0.24f}, kNoBottom);
    m.Ink(0xf6f4ee, Surface::Satin).Ball({0, 1.17f, 0}, {0.3f, 0.2f, 0.15f}, 8, 4);
    m.Rod({0, 1.25f, 0}, {0, 1.45f, 0}, 0.09f, 0.08f, 6, false);
    m.Ball({0, 1.58f, 0.01f}, {0.16f, 0.2f, 0.17f}, 9, 6);
    m.Ink(pal::kGilt, Surface::Satin).Ball({0, 1.7f, -0.02f}, {0.18f, 0.09f, 0.18f}, 9, 3);
    return m;
}

constexpr float kCaseWide = 1.3f, kCaseHigh = 2.5f;

Mesh Bookcase(Chance& dice) {
    constexpr float kHalf = kCaseWide / 2;
    constexpr int kRows = 5;
    Mesh m;
    m.Ink(0x8a5a3a, Surface::Satin).Box({-kHalf, 0, 0}, {kHalf, kCaseHigh, 0.06f}, kNoBack);
    for (const float x : {-kHalf, kHalf})
        m.Box({x - 0.04f, 0, 0}, {x + 0.04f, kCaseHigh, 0.38f}, kNoBack);
    for (int i = 0; i <= kRows; ++i) {
        // The boards start at 0.08 and rise by 2.36 / 5 = 0.472, so the sixth is at 2.44 and ends
        // just below the case's top.
        const float y = 0.08f + (kCaseHigh - 0.14f) * float(i) / float(kRows);
        m.Ink(0x9a6a44, Surface::Satin).Box({-kHalf, y, 0.05f}, {kHalf, y + 0.04f, 0.38f});
        // The last board is the lid and gets no books on it.
        if (i == kRows) break;
        // Sets the origin on top of the board just drawn. The gap to the next one is 0.432, which
        // leaves room above books of 0.36.
        const Local row(m, Move({0, y + 0.04f, 0.06f}));
        Row books{m, dice, kCaseWide - 0.12f, 0.36f, 0.26f};
        wares::Cartons(books);
    }
    return m;
}

// Groups stand on a rug, near the doors, and are left out where something is in the way.
using Group = void (*)(In& in, float x, float z);

void Arrange(In& in, Group group, float x, float z, Color rug) {
    // A square of 4.4 by 4.4 round the point. The rug fills it, so a group's furniture should keep
    // within 2.2 of the middle.
    const Rect spot = Rect{x, z, x, z}.Grown(2.2f);
    // Tested before anything is drawn, so that a refused group leaves no empty rug behind.
    if (!IsFloorFree(in, spot, 0.6f)) return;
    in.Rug(spot, rug, Lighter(rug, 0.55f));
    group(in, x, z);
}

void Chairs(In& in, float x, float z, float far, std::initializer_list<float> yaws, Color cloth) {
    for (const float yaw : yaws) { // they look towards the middle
        // The minus sign puts the chair behind the middle as seen along its own yaw. With yaw 90
        // and far 1.85 it stands 1.85 to the west and looks east.
        const Vec3 at = Away({x, 0, z}, yaw, -far);
        in.Chair(at.x, at.z, yaw, cloth);
    }
}

void Piano(In& in, float x, float z) {
    Stand(in, GrandPiano(), x, z - 0.5f);
    in.Stool(x, z + 0.75f, 180, 0.4f, 0x2a2a34);
    Chairs(in, x, z - 0.2f, 1.85f, {90, 270}, kBlue);
}

void Strings(In& in, float x, float z) {
    Stand(in, Harp(), x - 1, z, 30);
    Stand(in, Cello(), x + 1, z + 0.6f, -30);
    Stand(in, Cello(), x + 0.9f, z - 0.7f, -60);
    Chairs(in, x, z, 1.7f, {0, 180}, kBlue);
}

void Readers(In& in, float x, float z) { // at a table with a lamp and two books
    in.Table(x, z, 0.75f, 0x8a5a3a, 4, 45, kGreen);
    in.m.Ink(kGreen, Surface::Lamp).Rod(in.At(x, z, 1.05f), in.At(x, z, 1.22f), 0.2f, 0.1f, 10);
    in.m.Ink(pal::kGilt, Surface::Gloss)
        .Rod(in.At(x, z, 0.72f), in.At(x, z, 1.05f), 0.03f, 0.02f, 6);
    // The books lie at 0.72, the height of the table top, where the lamp's foot starts too.
    for (const Vec2 book : {Vec2{x + 0.35f, z + 0.1f}, {x - 0.35f, z - 0.2f}})
        in.Box(book.x - 0.14f, book.y - 0.1f, book.x + 0.14f, book.y + 0.1f, 0.72f, 0.78f,
               in.dice.Pick({pal::kVelvet, kBlue, kOchre}), false);
}

void World(In& in, float x, float z) {
    Stand(in, Globe(), x, z);
    Chairs(in, x, z, 1.5f, {45, 225}, kGreen);
}

// Down the middle, between columns; urns stand where there is room for them.
void Aisle(In& in, Color carpet) {
    const float x = in.floor.Middle().x, end = in.floor.z1;
    in.Box(x - 1.2f, 1, x + 1.2f, end - 1, 0.002f, 0.014f, carpet, false);
    // Columns stand at z 3, 15, 27 and on, and the loop below starts at 9, so the chandeliers hang
    // midway between pairs of columns.
    for (float z = 3; z < end - 2; z += 12)
        for (const float aside : {-2.2f, 2.2f})
            Stand(in, Column(in.High(), kIvory, pal::kGilt), x + aside, z);
    for (float z = 9; z < end - 2; z += 12) {
        in.m.Add(Chandelier(), Move(in.At(x, z, in.High())));
        // A narrow passage has its chandeliers but no urns, which is why this check comes after
        // the light is hung.
        if (in.floor.Width() < 12) continue;
        for (const float aside : {-2.2f, 2.2f}) Stand(in, FlowerUrn(in.dice), x + aside, z);
    }
}

} // namespace

void MusicWing(In& in) {
    const Vec2 middle = in.floor.Middle();
    // Groups keep 5.8 from the middle: their rugs then end 3.6 from it, clear of the columns at
    // 2.2.
    const float west = middle.x - 5.8f, east = middle.x + 5.8f, north = in.floor.z1 - 4.4f;
    Ceiling(in);
    Aisle(in, kBlue);
    Arrange(in, Piano, east, north, kBlue);
    Arrange(in, Strings, west, north, kLilac);
    Arrange(in, Strings, east, middle.y + 4.4f, kLilac);
    Arrange(in, Piano, west, middle.y, kBlue);
    Portraits(in);
}

void Library(In& in) {
    const Vec2 middle = in.floor.Middle();
    const float west = middle.x - 5.8f, east = middle.x + 5.8f, north = in.floor.z1 - 4.4f;
    Ceiling(in);
    Aisle(in, kGreen);
    Arrange(in, Readers, west, north, kGreen);
    Arrange(in, World, east, north, kOchre);
    Arrange(in, Readers, east, middle.y, kGreen);
    Arrange(in, Readers, west, middle.y + 4.4f, kGreen);
    for (const Side side : {West, East})
        for (float z = 1.6f; z < in.floor.z1 - 1; z += 3.3f)
            if (in.IsBareWall(side, z, 0, kCaseWide, kCaseHigh))
                StandAt(in, Bookcase(in.dice), side, z);
}

void Gallery(In& in) {
    Ceiling(in);
    Aisle(in, pal::kVelvet);
    for (float z = 2.5f; z < in.floor.z1 - 2; z += 3.3f)
        for (const Side side : {West, East}) in.Picture(side, z, 1.2f, 1.2f, 1.3f);
    // Steps of 6.6 are twice the pictures' 3.3, so busts at 4.2 and 10.8 come between the pictures
    // at 2.5 and 5.8, and at 9.1 and 12.4.
    for (float z = 4.2f; z < in.floor.z1 - 2; z += 6.6f) {
        Stand(in, Bust(), 0.6f, z, 90);
        Stand(in, Bust(), in.floor.x1 - 0.6f, z, -90);
    }
}

void WinterGarden(In& in) {
    const auto plant = [&](float x, float z, bool isPalm) {
        Stand(in, isPalm ? Palm(in.dice) : Planter(2.2f, in.dice), x, z, isPalm ? 0 : 90);
    };
    Ceiling(in);
    Aisle(in, 0x8fb87a);
    for (float z = 2; z < in.floor.z1 - 1; z += 3.5f) {
        // Whole-number division makes the order uneven: z = 2 gives a planter on the west side,
        // 5.5 and 9 give palms, 12.5 a planter again. The east side gets the opposite kind.
        const bool isPalm = int(z) / 3 % 2;
        plant(0.8f, z, isPalm);
        plant(in.floor.x1 - 0.8f, z, !isPalm);
    }
}

} // namespace art::town::palace
