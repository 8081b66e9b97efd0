/*
 * Furnishes the two rooms of a sushi restaurant and decorates its front. Shop sets the wares
 * before Counter puts up the shelf, then adds tables, hangings and guests, and leaves Dress for
 * the end, when the furniture stands. Seats, guests and food are linked by matching coordinates
 * and not by reference, so whoever moves a table must move what belongs to it.
 */
#include "art/town/OutdoorThings.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kBlue = 0x2b4f8c;

using enum Guest::Doing;
using enum Guest::Sex;

constexpr Guest kGuests[] = {
    {7, Sits, {2.13f, 0, 3.34f}, Man, 52, "suit", 11, 21},
    {8, Sits, {3.13f, 0, 3.34f}, Woman, 41, "suit", 11, 21},
    {9, Sits, {8.03f, 0, 3.34f}, Man, 66, "cardigan", 17, 21},
    {10, SitsAtTable, {7.83f, 0, 8.24f}, Woman, 57, "kimono", 11, 20},
    {11, SitsAtTable, {9.43f, 0, 8.24f}, Man, 59, "casual", 11, 20},
};

void Counter(In& in) {
    in.Counter(0.63f, 2.04f, 8.63f, 2.69f, pal::kPaleWood, 0xf4d9a8, "Clerks[6]", 0);
    for (int i = 0; i < 8; ++i) {
        const float x = 1.18f + 0.98f * float(i);
        in.Stool(x, 3.34f, 180, 0.55f, kBlue);
        in.Ornament("Obj/TableCupGreenTea", x + 0.3f, 2.56f, In::kCounterTop);
    }
    in.Shelf(South, 0.63f, 8.43f, 0.32f, 1.9f, 5, pal::kDarkWood);
}

void Tables(In& in) {
    for (const float z : {5.24f, 7.84f}) in.Table(1.63f, z, 0.5f, pal::kWood, 3, 0, kBlue);
    in.Table(8.63f, 8.24f, 0.45f, pal::kWood, 2, 90, kBlue);
    // Both dishes stand on the tables from the loop above and repeat their x and z.
    in.Ornament("Obj/SushiJou", 1.63f, 5.24f, 0.72f);
    in.Ornament("Obj/SushiNami", 1.63f, 7.84f, 0.72f, 90);
}

void FishUnderGlass(In& in) { // on the counter
    in.GlassBox(1.03f, 2.04f, 3.43f, 2.34f, 0.99f, 1.25f);
    // Seven pieces from 1.28 to 3.2; with their half-length of 0.13 they stay within the glass,
    // 1.03 to 3.43.
    for (int i = 0; i < 7; ++i)
        in.m.Ink(in.dice.Pick({0xff8a6au, 0xe8483au, 0xffd23au, 0xffc4b4u}), Surface::Satin)
            .Ball(in.At(1.28f + 0.32f * float(i), 2.19f, 1.03f), {0.13f, 0.06f, 0.08f}, 6, 4);
}

void Shop(In& in) {
    in.wares = wares::Bottles;
    Counter(in);
    Tables(in);
    for (const float x : {1.93f, 3.93f, 5.93f, 7.93f})
        HangingLamp(in, x, 2.74f, 0.2f, 0xffd9a0, 0x3a3434);
    in.Poster(Sign::Sushi, West, 5.54f, 1.5f, 0.4f);
    Beams(in, 1.2f, kTimber);
    Hang(in, MenuTablets(26), South, 4.53f, 2.1f);
    Hang(in, Banner(pal::kIndigo, pal::kWhite, 1.4f), West, 7.74f, 1.2f);
    Hang(in, MenuTablets(9), East, 3.54f, 1.6f);
    StandAt(in, Borrowed(in, "Scene/SakeBarrels"), East, 0.94f);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), East, 4.34f);
    FishUnderGlass(in);
    in.Rug(3.83f, 4.74f, 7.03f, 8.74f, pal::kIndigo, 0xc9b890);
    in.Guests(kGuests);
    Dress(in, {.wood = 0x7a5038, .cloth = kBlue, .gap = 4});
}

void SideRoom(In& in) {
    in.Tatami();
    in.Prop("Obj/Obj_LowTableA", 1.8f, 2.17f, 90);
    for (const float z : {1.87f, 2.47f}) {
        in.Cushion(1, z, 90, kBlue);
        in.Cushion(2.6f, z, -90, kBlue);
    }
    in.Ornament("Obj/SushiTokujou", 1.8f, 2.17f, 0.38f, 90);
}

void Front(Outside& out) {
    const Rect& q = out.walls;
    // Needs a house with at least one entrance; lanterns and sign are placed about the first.
    const float door = out.house.entrances[0].x;
    for (const float x : {door - 1.5f, door + 1.5f}) {
        PaperLantern(out.m, {x, 2, q.z1 + 0.45f}, 0.2f, 0xf05a3c);
        // The cord ends at 2.5, the underside of the canopy; the two heights belong together.
        out.carpenter.Box({x - 0.01f, 2.3f, q.z1 + 0.44f}, {x + 0.01f, 2.5f, q.z1 + 0.46f},
                          0x3a3d48);
        out.Lamp({x, 2, q.z1 + 0.8f}, 0xff9a5a, 60, 7);
    }
    out.carpenter.Canopy({q.x0 - 0.2f, 2.5f, q.z1}, {q.x1 + 0.2f, 2.62f, q.z1 + 1}, pal::kTile);
    out.Sign("sushi", {door, 2.66f, q.z1 + 0.95f}, 0, 0.62f, 0.06f);
}

constexpr Interior kRooms[] = {
    {"sushi_main", Shop},
    {.id = "sushi_side", .furnish = SideRoom, .floor = pal::kTatami, .walls = 0xfdf6e6},
};

} // namespace

extern const Premises kSushiShop{"sushi", kRooms, Front};

} // namespace art::town
