// Where pupils meet after lessons.
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

// The top at 0.06 is the seat height TeaRoom hands to SeatPupils, so the two must change together.
// The underside starts 4 mm up, clear of the plane of the floor.
void RedCushion(Mesh& m, int) {
    m.Ink(pal::kVelvet, Surface::Satin).Box({-0.27f, 0.004f, -0.27f}, {0.27f, 0.06f, 0.27f});
}

void Alcove(In& in) { // with a vase, and a scroll above it
    // The vase stands on the step, so kStep is both the height of the box and the foot of what is
    // on it.
    constexpr float kStep = 0.14f;
    in.Box(0.05f, 0.83f, 0.9f, 3.03f, 0, kStep, pal::kDarkWood);
    in.OnTop("Obj/VaseA", 0.45f, 1.83f, kStep);
}

void Kettle(In& in) {
    in.Box(1, 4.43f, 1.5f, 4.93f, 0, 0.3f, 0x3a3a44);
    // The ball is centred on the box, at 1.25 and 4.68. Its lowest point is 0.42 - 0.16 = 0.26, so
    // it sinks 4 cm into the top at 0.3 and shows no gap.
    in.m.Ink(0x4a4a58, Surface::Satin).Ball(in.At(1.25f, 4.68f, 0.42f), {0.2f, 0.16f, 0.2f}, 12, 7);
}

// A pupil looks to +z, hence the back lies at negative z. The rod ends at 0.4, where the seat
// begins.
void CouncilChair(Mesh& m, int) {
    m.Ink(0x3f7f6e, Surface::Satin).Box({-0.2f, 0.4f, -0.2f}, {0.2f, 0.46f, 0.2f});
    m.Box({-0.19f, 0.58f, -0.24f}, {0.19f, 0.9f, -0.2f});
    m.Ink(pal::kIron).Rod({0, 0, 0}, {0, 0.4f, 0}, 0.03f, 0.03f, 6, false);
}

void CouncilTable(In& in) {
    constexpr float kUnder = 0.66f, kTop = 0.72f;
    constexpr Rect kTable{1.17f, 3.88f, 8.87f, 5.58f};
    in.TableTop(kTable, kUnder, kTop, pal::kWood);
    // These supports stop at kUnder, where the table top starts, so a new height has to go through
    // that constant.
    for (const float x : {1.87f, 4.97f, 8.17f})
        in.Box(x - 0.06f, 4.23f, x + 0.06f, 5.23f, 0, kUnder, pal::kDarkWood, false);
}

void ColourfulChair(Mesh& m, int pupil) {
    // The index comes from SeatPupils, which counts along a row and then goes on to the next.
    // Pupil 5 gets 5 % 4 = 1, the blue one.
    constexpr Color kColors[] = {0xf2803a, 0x3f8fd0, 0x67b558, 0xf07a9a};
    m.Ink(kColors[pupil % 4], Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
    m.Box({-0.19f, 0.6f, -0.22f}, {0.19f, 0.82f, -0.19f});
    MetalLegs(m, 0.8f);
}

// A chequered board, the men of two sides on it, and those that are out beside it.
void BoardGame(In& in, float x, float z) {
    constexpr int kFields = 6;
    // kHalf is 0.05 * 6 / 2 = 0.15. kTable has to equal the kTop of LongTables, or the board would
    // float above the table or sink into it.
    constexpr float kPitch = 0.05f, kHalf = kPitch * kFields / 2, kTable = 0.71f, kTop = 0.725f;
    // The sides draw from separate pairs of colours. Braces are evaluated from left to right, so
    // the first side takes its turn at the dice first.
    const Color sides[] = {in.dice.Pick({pal::kVermilion, pal::kLeaf}),
                           in.dice.Pick({pal::kRoofBlue, pal::kGold})};
    in.Box(x - kHalf, z - kHalf, x + kHalf, z + kHalf, kTable, kTop, 0xf0d4a4, false);
    // Starting k at i % 2 and going on by two visits the dark fields alone: row 0 has 0, 2 and 4,
    // row 1 has 1, 3 and 5. That makes 18 fields, with one man drawn for each.
    for (int i = 0; i < kFields; ++i)
        for (int k = i % 2; k < kFields; k += 2) {
            const float u = x - kHalf + kPitch * float(i), v = z - kHalf + kPitch * float(k);
            in.Box(u, v, u + kPitch, v + kPitch, kTop, kTop + 0.002f, pal::kDarkWood, false);
            const bool isOut = in.dice.Unit() < 0.5f;
            const Vec3 foot = isOut
                                  ? in.At(x - kHalf - 0.03f, z - kHalf + kPitch * float(i), kTable)
                                  : in.At(u + kPitch / 2, v + kPitch / 2, kTop);
            // The comparison serves as an index: rows 0 to 2 give true and take sides[1], rows 3
            // to 5 take sides[0].
            in.m.Ink(sides[i < kFields / 2], Surface::Gloss)
                .Rod(foot, foot + Vec3{0, 0.05f, 0}, 0.018f, 0.008f, 6);
        }
}

void BoardGames(In& in) { // one before each pupil
    // The same seats and the same TableBefore as in LongTables put the boards on the middle line
    // of those tables, level with each pupil.
    const SeatGrid seats = SeatsOf(in);
    for (int row = 0; row < seats.rows; ++row)
        for (int place = 0; place < seats.cols; ++place)
            BoardGame(in, TableBefore(seats, row), seats.z + float(place) * seats.dz);
}

void ReadingChair(Mesh& m, int) {
    constexpr float kHalf = 0.015f;
    m.Ink(0x3f7f6e, Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
    m.Box({-0.19f, 0.6f, -0.22f}, {0.19f, 0.84f, -0.19f});
    m.Ink(pal::kWood);
    // Legs end at 0.41, the underside of the seat, so their tops and bottoms are hidden and left
    // out.
    for (const float x : {-0.17f, 0.17f})
        for (const float z : {-0.18f, 0.17f})
            m.Box({x - kHalf, 0, z - kHalf}, {x + kHalf, 0.41f, z + kHalf}, kNoTop | kNoBottom);
}

} // namespace

void TeaRoom(In& in) {
    NameOverDoor(in, in.room.id);
    in.Tatami();
    // The size of the solid stays zero here, which makes SeatPupils skip its blocks: cushions get
    // a seat but nothing to bump into.
    SeatPupils(in, {RedCushion, 0.06f});
    Brushwork(in, 1.63f, 1.3f, 1.2f, 1.1f);
    Alcove(in);
    Kettle(in);
    Beams(in, 1.6f, kTimber);
    // 1.93 is the middle of the alcove, which runs from 0.83 to 3.03.
    Hang(in, Banner(0xf6ecd2, 0x6f9f5a, 1.5f), West, 1.93f, 0.9f); // the alcove's scroll
    StandAt(in, FoldingScreen(4, pal::kGilt), West, 6.73f);
}

void CouncilRoom(In& in) {
    in.wares = wares::Books;
    NameOverDoor(in, in.room.id);
    // The first pupil of each row is turned by 180 degrees to look back across the table. kChair
    // is half a size, so its block reaches from the floor to 0.46, the height of the seat.
    SeatPupils(in, {.draw = CouncilChair, .seat = 0.46f, .half = kChair, .isFaceToFace = true});
    CouncilTable(in);
    in.Shelf(South, 2.47f, 7.47f, 0.4f, 1.6f, 4);
    in.Against("Obj/WhiteBoard", East, 4.83f);
}

// For clubs without a room of their own.
void ClubRoom(In& in) {
    // Bunting, bear and notice boards on the north wall are placed from this middle, and so follow
    // the width of the room.
    const float middle = in.floor.Middle().x;
    in.wares = wares::Toys;
    NameOverDoor(in, in.room.id);
    SeatPupils(in, {ColourfulChair, 0.46f, kChair});
    LongTables(in, 0.93f, 7.93f, 0xffe28a);
    BoardGames(in);
    Blackboard(in, 4.73f, Sign::Blackboard);
    in.Shelf(East, 0.83f, 7.33f, 0.45f, 1.8f, 4);
    Beams(in, 3, 0xffe28a);
    for (const float x : {middle - 3.6f, middle + 3.6f})
        Hang(in, NoticeBoard(in.dice), North, x, 1.15f);
    Hang(in, Bunting(5), North, middle, 2.45f);
    Hang(in, Bunting(6), East, 4.23f, 2.35f);
    StandAt(in, ToyBear(0xb8784a), North, middle);
}

void Library(In& in) {
    in.wares = wares::Books;
    NameOverDoor(in, in.room.id);
    SeatPupils(in, {ReadingChair, 0.46f, kChair});
    LongTables(in, 1.03f, 7.83f, pal::kWood);
    in.Shelf(South, 0.27f, 18.07f, 0.34f, 1.9f, 5, pal::kWood);
    in.Shelf(East, 0.83f, 7.33f, 0.34f, 1.9f, 5, pal::kWood);
    // No Blackboard is hung in this room, which leaves the west wall free for a shelf.
    in.Shelf(West, 0.83f, 3.83f, 0.34f, 1.9f, 5, pal::kWood);
}

} // namespace art::town::school
