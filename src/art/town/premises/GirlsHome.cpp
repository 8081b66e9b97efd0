/*
 * Furnishes the eight rooms of a two-storey family home, room by room, at fixed places. What the
 * homes have in common, such as kitchen units, bathroom and cosy extras, comes from HomeRooms, and
 * this code adds the furniture and colours of this household. In the larger rooms the order
 * matters: furniture first, then the Decorate call, which looks for free wall, then Dress with the
 * room's wood and cloth.
 */
#include "art/town/premises/Dwellings.h"
#include "art/town/premises/HomeRooms.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

void Entrance(In& in) {
    in.wares = wares::Books;
    in.Shelf(West, 0.5f, in.floor.z1 - 0.5f, 0.34f, 0.95f, 3, pal::kWood);
    StandAt(in, UmbrellaStand(in.dice), East, 1.5f);
}

void LivingRoom(In& in) {
    in.wares = wares::Books;
    in.Rug(1.02f, 1.8f, 4.22f, 5.2f, 0xf0a8b8, 0xffe0e8);
    in.Prop("Obj/SofaBLong", 2.52f, 1.1f);
    in.Prop("Obj/Obj_LowTableA", 2.52f, 3.2f);
    in.Prop("Obj/TVrack", 0.92f, 6.7f);
    // 0.44 is the top of the rack; Television in HomeRooms uses the same height for the same pair.
    in.OnTop("Obj/TV", 0.92f, 6.7f, 0.44f);
    in.Prop("Obj/Obj_DiningSet4", 8.02f, 3.2f);
    in.OnTop("Obj/Table_Mandarins", 8.02f, 3.2f, 0.72f);
    in.Plant(0.52f, 0.5f);
    in.Plant(10.52f, 0.5f);
    in.Picture(South, 2.52f, 1.4f);
    in.Picture(South, 8.82f, 1.4f, 0.9f, 0.7f);
    in.Picture(North, 5.82f);
    in.Shelf(North, 4.22f, 5.62f, 0.34f, 0.9f, 2, pal::kWhite);
    // Adds a clock in the middle of the north wall and a picture on the east wall, so further
    // things for those walls have to keep clear of them.
    DecorateLivingRoom(in);
    Dress(in, {.wood = 0xf0d8c4, .cloth = 0xf0a8b8, .hasTables = true});
}

void Kitchen(In& in) {
    // Stove and refrigerator stand 2.4 apart at the east wall, the one that kRooms marks as blind
    // for this room.
    KitchenUnits(in, 9.18f, 11.58f);
    in.Prop("Obj/IslandKitchen", 1.6f, 5.88f, 90, false, 0, 0.8f);
}

void TatamiRoom(In& in) {
    in.Tatami();
    in.Prop("Obj/Obj_LowTableA", 2.62f, 3.4f);
    // The cushions lie 1 south and 1 north of the table at z = 3.4. Yaw 0 looks north and 180
    // south, so those who sit here face each other.
    in.Cushion(2.62f, 2.4f, 0, pal::kVelvet);
    in.Cushion(2.62f, 4.4f, 180, pal::kVelvet);
    in.Box(4.72f, 4.7f, 5.52f, 5.7f, 0, 0.12f, pal::kDarkWood);
    // On the middle of the low box, (4.72 + 5.52) / 2 = 5.12 and (4.7 + 5.7) / 2 = 5.2, at its
    // top.
    in.OnTop("Obj/VaseA", 5.12f, 5.2f, 0.12f);
}

void Bath(In& in) { Bathroom(in, "Obj/BathtubB"); }

void Mirror(In& in) { // at the west wall
    in.Box(0.04f, 3.32f, 0.12f, 4.12f, 0.3f, 1.9f, pal::kGilt);
    // The glass starts at 0.12, where the frame's front ends, and is 0.07 narrower at the sides
    // and 0.06 at top and bottom, so a gilt rim shows.
    in.Box(0.12f, 3.39f, 0.135f, 4.05f, 0.36f, 1.84f, 0xcfeaf6, false, Surface::Gloss);
}

void GirlsRoom(In& in) {
    in.wares = wares::Books;
    in.Bed(0.82f, 11.8f, 180);
    in.Against("Obj/OfficeDesk", North, 4.02f);
    in.Prop("Obj/OfficeChair", 4.02f, 11.7f);
    in.Shelf(East, 9.4f, 11.9f, 0.32f, 1.5f, 4, 0xf4c4d0);
    in.Rug(1.62f, 4.8f, 4.62f, 8, 0xf59bbb, 0xffd6e2);
    Mirror(in);
    in.Prop("Obj/SofaB1", 4.82f, 3.2f, -90);
    in.Plant(0.62f, 0.6f);
    // Comes after the bed, desk, shelf and sofa, because it tries places along the walls for a
    // wardrobe and a toy bear and takes the first that fits.
    DecorateBedroom(in, 0xf4c4d0, 0xf6d8b8);
    Dress(in, {.wood = 0xfdf3ee, .cloth = 0xf59bbb, .hasTables = true});
}

void GuestRoom(In& in) {
    in.wares = wares::Books;
    for (const float x : {1.1f, 4.3f}) in.Bed(x, 11.8f, 180);
    in.Prop("Obj/Obj_LowTableA", 2.9f, 6.4f);
    in.Shelf(East, 3.4f, 5.9f, 0.34f, 1.6f, 4);
    Dress(in, {.wood = 0xe2bd8a, .cloth = 0x9fd0c0, .hasTables = true});
}

void Landing(In& in) {
    in.wares = wares::Books;
    in.Plant(0.52f, 0.61f);
    in.Shelf(South, 1.62f, 4.02f, 0.32f, 1.1f, 3);
    Dress(in, {.wood = 0xe8c593, .cloth = 0xffc8a0, .hasTables = true});
}

constexpr Interior kRooms[] = {
    {"home_b_hall", Entrance},
    {"home_b_living", LivingRoom},
    {.id = "home_b_kitchen", .furnish = Kitchen, .blind = On(East)},
    {"home_b_tatami", TatamiRoom, pal::kTatami, 0xf6ead2},
    {"home_b_bath", Bath, 0xd4ecf4, 0xeaf8fc},
    {"home_b_girl", GirlsRoom, 0xe6c49a, 0xffe9ee},
    {"home_b_guest", GuestRoom},
    {"home_b_upper", Landing},
};

} // namespace

extern const Premises kGirlsHome{"home_b", kRooms, HomeFront};

} // namespace art::town
