/*
 * Furnishes what lessons have in common: names over doors, blackboards, brushwork, seats, long
 * tables and chair legs. Seats come from the plan, and SeatsOf brings them into the room's own
 * metres; SeatPupils and LongTables both start from there, so pupils and tables stay in step. Rows
 * advance along x and places within a row along z. Besides drawing, Blackboard adds a record to
 * the site's list of boards, and SeatPupils registers seats and solid blocks.
 */
#include "art/town/premises/school/School.h"

namespace art::town::school {

void NameOverDoor(In& in, const std::string& name) {
    constexpr float kHigh = 0.27f, kThick = 0.03f;
    const Door& door = in.room.doors[0];
    // The room must have a door. The name is moved by half its length and 0.2 more, so its near
    // end stays 0.2 from the door's z however long it is: with an aspect of 4 that is 0.27 * 4 / 2
    // + 0.2 = 0.74.
    const float x = door.x - in.corner.x,
                z = door.z - in.corner.y + 0.2f + kHigh * Aspect(WordsOf(name)) / 2;
    in.Words(name.c_str(), x, z, 2.3f, 90, kHigh, kThick);
    // The same words once more, turned round and set back by the thickness, so that they can be
    // read from the other side too.
    in.Words(name.c_str(), x - kThick, z, 2.3f, -90, kHigh, 0);
}

void Blackboard(In& in, float z, Sign writing) {
    constexpr float kHigh = 1.29f;
    in.Box(0.005f, z - 2.5f, 0.05f, z + 2.5f, 0.88f, 2.36f, pal::kDarkWood, false);
    // 5 mm in front of the frame, whose face is at 0.05.
    PutSign(in.m, writing, in.At(0.055f, z, 0.97f), 90, kHigh, 0, Surface::Matt);
    for (const float side : kSides)
        in.Box(0.03f, z + side * 1.71f, 0.053f, z + side * 2.42f, 0.97f, 2.26f, 0x2f5f4c, false);
    in.Box(0.05f, z - 2.4f, 0.15f, z + 2.4f, 0.9f, 0.935f, pal::kPaleWood, false); // for chalk
    in.site.Clock(in.m, in.At(0.03f, z, 2.46f), 90, 0.44f);
    // The recorded place is another 5 mm in front of the writing, at about the middle of its
    // height. The id of the room makes the name of the board.
    in.site.out.boards.push_back(
        {"Board " + in.room.id, in.At(0.06f, z, 1.6f), 90, in.room.id, kHigh});
}

void Brushwork(In& in, float z, float pitch, float up, float size) {
    for (const Sign sign : {Sign::Calligraphy, Sign::Courage, Sign::Friendship, Sign::Dream}) {
        in.Poster(sign, East, z, up, size);
        z += pitch;
    }
}

void SeatPupils(In& in, const Workplace& workplace) {
    const SeatGrid seats = SeatsOf(in);
    // i is also the number of the pupil, row by row: with 6 to a row, 8 is row 1, place 2. An
    // empty grid never enters the loop, so there is no division by zero.
    for (int i = 0; i < seats.rows * seats.cols; ++i) {
        const int row = i / seats.cols, place = i % seats.cols;
        const float x = seats.x + float(row) * seats.dx, z = seats.z + float(place) * seats.dz;
        const float yaw = seats.yaw + (workplace.isFaceToFace && place == 0 ? 180.f : 0);
        const Local here(in.m, Move(in.At(x, z)) * Turn(yaw));
        workplace.draw(in.m, i);
        // The name of the seat is built from the room's id and i, so changing the order of the
        // loop renames the seats.
        in.Seat(x, z, yaw, workplace.seat, in.room.id + "." + std::to_string(i));
        if (workplace.half.x == 0) continue;
        // Centred at half its height, the block stands on the floor, moved ahead in the direction
        // the pupil looks.
        in.site.Block(Away(in.At(x, z, workplace.half.y), yaw, workplace.ahead), workplace.half,
                      yaw, Layer::Furniture);
        // Stands for the chair where the first block is a desk or an easel further ahead. With
        // kChair and nothing ahead it lies within the first.
        in.site.Block(in.At(x, z, 0.2f), {0.2f, 0.2f, 0.2f}, yaw, Layer::Furniture);
    }
}

SeatGrid SeatsOf(const In& in) {
    // A copy, so moving it leaves the plan as it was. Only the start is moved; the steps and the
    // yaw hold in either system.
    SeatGrid seats = in.room.seats;
    seats.x -= in.corner.x;
    seats.z -= in.corner.y;
    return seats;
}

float TableBefore(const SeatGrid& seats, int row) {
    constexpr float kAhead = 0.62f;
    // Pupils look towards the blackboard at low x, so what is before them has the smaller x.
    return seats.x + float(row) * seats.dx - kAhead;
}

void LongTables(In& in, float z0, float z1, Color top) {
    constexpr float kHalf = 0.351f; // its edges keep off the raster of the floor's shade
    constexpr float kUnder = 0.66f, kTop = 0.71f;
    const SeatGrid seats = SeatsOf(in);
    for (int row = 0; row < seats.rows; ++row) {
        const float x = TableBefore(seats, row);
        in.TableTop({x - kHalf, z0, x + kHalf, z1}, kUnder, kTop, top);
        // Supports stand 0.4 from either end and in the middle: a table from 0.93 to 7.93 has them
        // at 1.33, 4.43 and 7.53.
        for (const float z : {z0 + 0.4f, (z0 + z1) / 2, z1 - 0.4f})
            in.Box(x - 0.05f, z - 0.05f, x + 0.05f, z + 0.05f, 0, kUnder, pal::kDarkWood, false);
    }
}

void MetalLegs(Mesh& m, float back) {
    constexpr float kHalf = 0.012f;
    m.Ink(pal::kSteel);
    // The pair behind rises to the given height to hold the back; the front pair ends at 0.41
    // under the seat. Tops are drawn because those behind can be seen.
    for (const float x : {-0.17f, 0.17f})
        for (const auto& [z, high] : {std::pair{-0.18f, back}, {0.17f, 0.41f}})
            m.Box({x - kHalf, 0, z - kHalf}, {x + kHalf, high, z + kHalf}, kNoBottom);
}

} // namespace art::town::school
