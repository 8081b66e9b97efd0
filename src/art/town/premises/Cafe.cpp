/*
 * Furnishes a cafe with one guest room and dresses its street side. GuestRoom runs the inside: it
 * sets the wares before the shelf is built, then calls Tables and Counter and finally adds the
 * guests. Tables, seated guests and hanging lamps share one set of coordinates, while the front
 * leaves the sign and flowers to helpers that look up the door themselves.
 */
#include "art/town/premises/CafeFront.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kGreen = 0x6b9c5a, kDarkGreen = 0x4f7f6a, kBeam = 0x9a6a44;

using enum Guest::Doing;
using enum Guest::Sex;

// Seated guests are placed by hand to match kTables, 0.8 from a table's centre. The first one is
// at 1.74, 1.24 beside the table at 2.14, 1.94: 0.4 and 0.7 away along the axes, about 0.8 in all.
// Moving a table means moving its guests too.
constexpr Guest kGuests[] = {
    {1, SitsAtTable, {1.74f, 0, 1.24f}, Woman, 34, "cardigan", 9, 18},
    {2, SitsAtTable, {2.94f, 0, 1.94f}, Woman, 38, "hoodie", 9, 18},
    {3, SitsAtTable, {6.24f, 0, 4.64f}, Man, 45, "suit", 8, 14},
    {4, SitsAtTable, {5.04f, 0, 13.04f}, Man, 71, "cardigan", 10, 17},
    {5, SitsAtTable, {6.24f, 0, 12.34f}, Woman, 68, "kimono", 10, 17},
    {6, SitsAtTable, {6.24f, 0, 9.64f}, Man, 26, "casual", 14, 20},
};

constexpr Vec2 kTables[] = {{2.14f, 1.94f}, {5.44f, 1.94f},  {5.44f, 4.64f},
                            {5.44f, 9.64f}, {5.44f, 12.34f}, {2.14f, 12.34f}};

void Tables(In& in) { // each with a cup and a lamp
    for (const auto& [x, z] : kTables) {
        in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, kGreen);
        in.m.Ink(pal::kWhite, Surface::Gloss)
            .Rod(in.At(x + 0.12f, z, 0.72f), in.At(x + 0.12f, z, 0.8f), 0.035f, 0.045f, 7);
        HangingLamp(in, x, z, 0.14f, pal::kLamp, pal::kIron);
    }
}

void Counter(In& in) {
    in.Counter(8.24f, 2.74f, 8.84f, 10.74f, kDarkGreen, pal::kPaleWood, "Clerks[9]", -90, true);
    in.Box(8.34f, 9.34f, 8.74f, 9.94f, In::kCounterTop, 1.4f, pal::kSteel, false,
           Surface::Gloss); // coffee
    in.GlassBox(8.26f, 3.44f, 8.84f, 5.84f, 0.99f, 1.4f);
    // The cakes advance by 0.52 from 3.86 to 5.42, which keeps all four inside the glass box that
    // runs from 3.44 to 5.84.
    float z = 3.86f;
    for (const char* cake : {"Obj/WholeCakeIchigo", "Obj/Food_CafeApplePie",
                             "Obj/item_cake_choco_Whole", "Obj/CheeseCake"}) {
        in.OnTop(cake, 8.54f, z, In::kCounterTop);
        z += 0.52f;
    }
}

void GuestRoom(In& in) {
    in.wares = wares::Crockery;
    in.Shelf(East, 2.14f, 11.14f, 0.34f, 2, 5, pal::kDarkWood);
    Tables(in);
    for (const float z : {0.54f, 13.74f}) in.Plant(0.54f, z);
    in.Poster(Sign::Menu, South, 3.64f, 1.3f, 0.7f);
    Counter(in);
    Beams(in, 1.6f, kBeam);
    for (const float z : {3.64f, 10.34f}) in.Poster(Sign::Menu, East, z, 2.1f, 0.7f);
    in.Words("cafe", in.floor.x1 - 0.07f, 6.84f, 2.2f, -90, 0.5f);
    in.Rug(1.24f, 5.94f, 7.44f, 8.34f, kDarkGreen, 0xe8d8b0);
    for (const float z : {4.54f, 9.74f}) Stand(in, Planter(1.9f, in.dice), 2.74f, z);
    in.Guests(kGuests);
    Dress(in, {.wood = kBeam, .cloth = kGreen, .gap = 4});
}

void Front(Outside& out) {
    HangAwning(out, 11.99f, 4.6f, kGreen);
    NameOverDoor(out, 2.72f, 0.7f);
    FlowersByDoor(out);
}

constexpr Interior kRooms[] = {{.id = "cafe_in", .furnish = GuestRoom, .blind = On(East)}};

} // namespace

extern const Premises kCafe{"cafe", kRooms, Front};

} // namespace art::town
