/*
 * Fills the rooms of one home with furniture. Each room function receives its room as In and puts
 * props, shelves, rugs and pictures at coordinates on that room's floor; the table near the end
 * pairs a room id with its function. The exported object joins this table to HomeFront, which
 * stands for the outside. Coordinates are repeated by hand, so a piece that is moved must take
 * along whatever lies on it.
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
    in.Plant(in.floor.x1 - 0.4f, 0.5f);
    StandAt(in, UmbrellaStand(in.dice), East, 1.5f);
}

void LivingRoom(In& in) {
    in.wares = wares::Books;
    in.Rug(2.45f, 2.8f, 6.25f, 6.4f, 0xf2c8a0, 0xfbe6cc);
    in.Prop("Obj/Obj_Kotatsu", 4.35f, 4.6f);
    Television(in, West, 4.6f);
    in.Shelf(North, 0.55f, 3.35f, 0.34f, 1.4f, 4);
    in.Prop("Obj/SofaBLong", 6.55f, 0.7f);
    in.Plant(0.55f, 0.6f);
    in.Plant(10.15f, 2.8f);
    in.Shelf(South, 0.85f, 2.85f, 0.36f, 0.9f, 2, pal::kWood);
    in.Picture(South, 6.55f);
    in.Picture(East, 7.1f, 1.3f, 0.9f, 0.6f);
    in.Picture(North, 9.55f, 1.3f, 0.8f, 0.9f);
    DecorateLivingRoom(in);
    Dress(in, {.wood = 0xc8935c, .cloth = 0x8fb87a, .hasTables = true});
    // Shares x 4.35 and z 4.6 with the kotatsu placed above and is lifted by 0.4, so the two must
    // move together.
    in.Ornament("Obj/Table_Mandarins", 4.35f, 4.6f, 0.4f);
}

void Kitchen(In& in) {
    KitchenUnits(in, 2.53f, 4.53f);
    in.Prop("Obj/Obj_DiningSet4", 2.3f, 7.53f, 90);
}

void BoysRoom(In& in) {
    in.wares = wares::Books;
    in.Bed(0.95f, 1.34f, 0);
    in.Against("Obj/OfficeDesk", South, 4.35f);
    in.Prop("Obj/OfficeChair", 4.35f, 1.74f, 180);
    in.Shelf(East, 0.44f, 2.94f, 0.32f, 1.7f, 4);
    in.Rug(2.35f, 2.74f, 4.95f, 5.14f, 0x5a8fd0, 0x8fc4f0);
    in.Poster(Sign::Drawings, West, 4.34f, 1.1f, 0.7f);
    DecorateBedroom(in, 0x9fc4e0, 0xb8784a);
    Dress(in, {.wood = 0x8fa8c8, .cloth = 0x5a8fd0, .hasTables = true});
    in.Ornament("Obj/NotePC", 4.15f, 0.39f, 0.72f, 180);
    in.Ornament("Scene/HideDanberu", 5.55f, 6.34f, 0.02f);
}

void Bath(In& in) { Bathroom(in, "Obj/BathtubA"); }

// The kitchen names its fields because it sets blind while skipping others before it, which keep
// their defaults.
constexpr Interior kRooms[] = {
    {"home_a_hall", Entrance},
    {"home_a_living", LivingRoom},
    {.id = "home_a_kitchen", .furnish = Kitchen, .blind = On(East)},
    {"home_a_boku", BoysRoom, 0xd4a874, 0xe4f0fa},
    {"home_a_bath", Bath, 0xcfe6ee, 0xe6f6fa},
};

} // namespace

extern const Premises kBoysHome{"home_a", kRooms, HomeFront};

} // namespace art::town
