/*
 * Furnishes three rooms of a school: one for the teachers, one for the sick and one for
 * broadcasting. Each of the three functions at the end sets the room's wares, puts a name over the
 * door and then places furniture, partly by calls on the room itself and partly through the
 * helpers above. Positions are the room's own x and z; the room's boxes take two floor corners
 * first, then a lower and an upper height. Places are fixed numbers, while some colours and
 * heights come from the room's dice.
 */
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

// Teachers sit in two rows, face to face.
struct TeachersRow {
    float desks;  // their middles
    float behind; // on which side of them the teachers sit
    // The first row has its chairs at 5.48 + 0.63 = 6.11, the second at 3.38 - 0.63 = 2.75, so
    // both rows of desks lie between the chairs.
    float Chairs() const { return desks + 0.63f * behind; }
    float Yaw() const { return behind > 0 ? 180.f : 0; }
};
constexpr TeachersRow kTeachersRows[] = {{5.48f, 1}, {3.38f, -1}};
constexpr int kInRow = 9;

float TeachersPlace(int number) { return 2.67f + 1.95f * float(number); }

void TeachersChair(In& in, float x, const TeachersRow& row) {
    constexpr Color kCloth = 0x3f6fc0;
    const Vec3 foot = in.At(x, row.Chairs());
    in.m.Ink(pal::kIron).Rod(foot, foot + Vec3{0, 0.4f, 0}, 0.03f, 0.03f, 6, false);
    in.m.Rod(foot, foot + Vec3{0, 0.04f, 0}, 0.22f, 0.18f, 8);
    const Local here(in.m, Move(foot) * Turn(row.Yaw()));
    in.m.Ink(kCloth, Surface::Satin).Box({-0.2f, 0.4f, -0.2f}, {0.2f, 0.46f, 0.2f});
    in.m.Box({-0.2f, 0.56f, -0.27f}, {0.2f, 0.95f, -0.21f});
    // The solid is moved 0.04 towards the chair's back, which juts out further than the front of
    // the seat: 0.27 against 0.2.
    const float middle = row.Chairs() + 0.04f * row.behind;
    in.Solid(x - 0.2f, middle - 0.2f, x + 0.2f, middle + 0.2f, 0, 0.45f);
}

void ExerciseBooks(In& in, float x, float z) { // waiting to be marked
    constexpr Color kCovers[] = {pal::kWhite, pal::kRose, pal::kSkyWall, pal::kLemon};
    constexpr float kDesk = 0.722f;
    // The pile lies towards greater x in both rows, so of two teachers face to face one has it at
    // the left hand, the other at the right.
    const Color cover = in.dice.Pick(kCovers);
    const float high = in.dice.Between(0.03f, 0.16f);
    in.Box(x + 0.2f, z - 0.14f, x + 0.52f, z + 0.1f, kDesk, kDesk + high, cover, false);
}

void TeachersDesks(In& in) {
    for (int i = 0; i < kInRow; ++i)
        for (const TeachersRow& row : kTeachersRows) {
            in.Prop("Obj/OfficeDesk", TeachersPlace(i), row.desks, row.Yaw());
            TeachersChair(in, TeachersPlace(i), row);
            ExerciseBooks(in, TeachersPlace(i), row.desks);
        }
    // Numbers run along one row and then the other, unlike the loop above: 0 to 8 are in the row
    // at 6.11, 9 to 17 in the row at 2.75. Swapping these loops would give the names to other
    // places.
    int number = 0;
    for (const TeachersRow& row : kTeachersRows)
        for (int i = 0; i < kInRow; ++i)
            in.Seat(TeachersPlace(i), row.Chairs(), row.Yaw(), 0.46f,
                    "Staff_Seat_" + std::to_string(number++));
}

void SickBeds(In& in) { // each with a screen beside it
    for (const float x : {0.97f, 3.17f, 5.37f}) {
        in.Bed(x, 1.23f, 0);
        in.Box(x + 1.04f, 0.13f, x + 1.1f, 2.43f, 0.3f, 1.9f, 0xdff2f4);
    }
}

void HeightGauge(In& in, float x) {
    const float wall = in.floor.z1;
    in.Box(x - 0.22f, wall - 0.5f, x + 0.22f, wall - 0.06f, 0, 0.06f, 0x8fc4d8);
    in.Box(x - 0.03f, wall - 0.1f, x + 0.03f, wall - 0.06f, 0.06f, 2, pal::kWhite);
    // The slide: its rear touches the front of the pole, and it juts out over the plate.
    in.Box(x - 0.1f, wall - 0.42f, x + 0.1f, wall - 0.1f, 1.62f, 1.65f, 0x8fc4d8, false);
}

void Scales(In& in, float x) {
    const float wall = in.floor.z1;
    in.Box(x - 0.2f, wall - 0.5f, x + 0.2f, wall - 0.08f, 0, 0.08f, pal::kWhite);
    in.Box(x - 0.03f, wall - 0.14f, x + 0.03f, wall - 0.08f, 0.08f, 0.95f, pal::kSteel);
    in.Box(x - 0.14f, wall - 0.2f, x + 0.14f, wall - 0.08f, 0.95f, 1.18f, pal::kWhite);
}

void EyeChart(In& in, float x) { // each line is smaller, and has one letter more
    constexpr int kLines = 6;
    const float wall = in.floor.z1;
    in.Box(x - 0.3f, wall - 0.03f, x + 0.3f, wall - 0.01f, 0.95f, 1.95f, pal::kWhite, false);
    float size = 0.12f, top = 1.87f;
    for (int line = 0; line < kLines; ++line) {
        for (int letter = 0; letter <= line; ++letter) {
            // Centres the line on x: two letters get the factors -0.5 and 0.5, three get -1, 0 and
            // 1.
            const float at = x + (float(letter) - float(line) / 2) * size * 1.6f;
            in.Box(at - size / 2, wall - 0.035f, at + size / 2, wall - 0.03f, top - size, top,
                   pal::kIron, false);
        }
        // The step down goes by the size of the line just drawn, so it comes before the size
        // shrinks: first 0.192, then about 0.146.
        top -= size * 1.6f;
        size *= 0.76f;
    }
}

// Before a sofa, with something to read until it is one's turn.
void WaitingCorner(In& in, float x, float z) {
    in.Rug(x - 1.8f, z - 1.5f, x + 1.8f, z + 1.3f, 0x7fb8ac, 0xf4ead2);
    in.Prop("Obj/Obj_LowTableA", x, z);
    in.Stool(x - 1.2f, z, 90, 0.4f, 0xf0a8a0);
    in.Stool(x + 1.2f, z, -90, 0.4f, 0xf0a8a0);
}

// Where knees get their plasters, and whoever is well again has some tea.
void TreatmentCorner(In& in, float x, float z) {
    in.Rug(x - 1.7f, z - 2, x + 1.5f, z + 1.2f, 0x8fc4d8, 0xe4f2f4);
    in.Stool(x - 0.5f, z - 1, 90, 0.4f, 0x8fc4d8);
    in.Table(x - 1.2f, z + 2.4f, 0.6f, pal::kPaleWood, 3, 30, 0x7fb8ac);
}

void MixingDesk(In& in) {
    constexpr float kTop = 0.75f;
    in.Box(0.67f, 0.73f, 8.87f, 1.53f, 0, kTop, 0x4a5268);
    for (int i = 0; i < 20; ++i) {
        // The last strip runs from 8.19 to 8.44, short of the desk's end at 8.87.
        const float x = 0.97f + 0.38f * float(i);
        in.Box(x, 0.83f, x + 0.25f, 1.33f, kTop, kTop + 0.04f,
               in.dice.Pick({0xff7a5au, 0x7fd0eau, 0xffd76au, 0xe8ecf2u}), false);
    }
}

// The back lies at z = 0 and all else in front of it, as the mesh is hung on a wall. Each cone is
// layered outwards: a smaller dark disc on a lighter one, which leaves a rim, then a flattened
// ball.
Mesh Loudspeaker() {
    Mesh m;
    m.Ink(0x2c3145, Surface::Satin).Box({-0.17f, 0, 0}, {0.17f, 0.56f, 0.24f});
    for (const auto& [up, radius] : {std::pair{0.19f, 0.13f}, {0.43f, 0.07f}}) {
        m.Ink(0x6a7590).Rod({0, up, 0.24f}, {0, up, 0.25f}, radius, radius, 16);
        m.Ink(0x1c2030).Rod({0, up, 0.25f}, {0, up, 0.255f}, radius * 0.84f, radius * 0.84f, 16);
        m.Ink(0x6a7590).Ball({0, up, 0.255f}, {radius * 0.35f, radius * 0.35f, 0.02f});
    }
    return m;
}

} // namespace

void StaffRoom(In& in) {
    in.wares = wares::Books;
    NameOverDoor(in, in.room.id);
    TeachersDesks(in);
    in.Shelf(South, 3.47f, 18.47f, 0.36f, 1.3f, 3, 0xb8c0cc);
    in.Poster(Sign::CleaningDuties, East, 4.33f, 1.1f, 1.2f);
    for (const float x : {5.67f, 14.07f}) StandAt(in, Lockers(7, 3, 0xf2d8ac), North, x);
    // Midway between the two sets of lockers: (5.67 + 14.07) / 2 = 9.87.
    Hang(in, NoticeBoard(in.dice), North, 9.87f, 1.1f);
}

void Infirmary(In& in) {
    in.wares = wares::Medicine;
    NameOverDoor(in, in.room.id);
    SickBeds(in);
    in.Prop("Obj/OfficeDesk", 12.27f, 1.03f, 180);
    in.Prop("Obj/OfficeChair", 12.27f, 1.68f, 180);
    in.Shelf(East, 3.33f, 7.33f, 0.4f, 1.8f, 4, pal::kWhite);
    in.Poster(Sign::Posters, West, 5.83f, 1.2f, 0.9f);
    in.Sofa(3.57f, 8.78f, 180, 0x7fb8ac);
    in.Plant(1.17f, 8.73f);
    HeightGauge(in, 10.37f);
    Scales(in, 11.27f);
    EyeChart(in, 12.57f);
    // Has the sofa's x of 3.57, so the two move together.
    WaitingCorner(in, 3.57f, 7.03f);
    TreatmentCorner(in, 11.67f, 3.23f);
}

void BroadcastingRoom(In& in) {
    in.wares = wares::Records;
    NameOverDoor(in, in.room.id);
    MixingDesk(in);
    for (const float x : {2.27f, 5.27f, 7.87f}) in.Prop("Obj/OfficeChair", x, 2.33f, 180);
    in.Shelf(West, 2.83f, 7.33f, 0.4f, 1.7f, 4, 0x6a7590);
    for (const float x : {1.47f, 8.27f}) Hang(in, Loudspeaker(), South, x, 1.6f);
}

} // namespace art::town::school
