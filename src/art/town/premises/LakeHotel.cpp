/*
 * Furnishes the hotel's two rooms, the lobby "hotel_in" and the guest rooms "hotel_up". Each
 * function places its furniture in fixed metres and ends with Dress on the same kDressing, so a
 * change there alters both rooms.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Dressing kDressing{.wood = 0x8f5f3e, .cloth = pal::kVelvet};

// The middles of the lobby's tables, as x and z. They keep clear of the carpet between x 4.98 and
// 6.98 and of the counter.
constexpr Vec2 kTables[] = {
    {2.58f, 2.32f}, {9.58f, 2.32f}, {3.78f, 7.62f}, {3.78f, 10.42f}, {11.38f, 4.62f}};

void Lobby(In& in) {
    in.wares = wares::Bottles;
    in.Counter(8.58f, 7.02f, 9.18f, 13.02f, 0x8f5f3e, pal::kPaleWood, "Clerks[3]", -90);
    in.Shelf(East, 7.02f, 13.02f, 0.34f, 1.9f, 4, pal::kWood);
    for (const auto& [x, z] : kTables) in.Table(x, z, 0.42f, pal::kWhite, 2, 90, 0x8f4f44);
    in.Rug(4.98f, 0.42f, 6.98f, 14.22f, 0xe0b860, pal::kVelvet); // from door to door
    in.Fixture("Hotel fireplace", "Scene/Fireplace", South, 9.72f);
    for (const float x : {12.28f, 0.68f}) in.Plant(x, 0.72f);
    Dress(in, kDressing);
}

void GuestRooms(In& in) {
    in.wares = wares::Bottles;
    for (const float x : {4.18f, 6.68f, 9.18f, 11.68f}) {
        in.Bed(x, 1.2f, 0);
        // The small box stands 0.7 to 1.1 m east of its bed's middle, well short of the next bed
        // at 2.5 m.
        in.Box(x + 0.7f, 0.3f, x + 1.1f, 0.7f, 0, 0.5f, pal::kWood);
    }
    in.Prop("Obj/SofaBLong", 7.98f, 13.62f, 180);
    in.Prop("Obj/Obj_LowTableA", 7.98f, 12.02f);
    in.Plant(12.38f, 14.22f);
    in.Rug(3.98f, 3.02f, 10.98f, 7.02f, pal::kVelvet, 0xe8c48a);
    Dress(in, kDressing);
}

constexpr Interior kRooms[] = {
    {.id = "hotel_in", .furnish = Lobby, .blind = On(East)},
    {"hotel_up", GuestRooms},
};

} // namespace

extern const Premises kLakeHotel{"hotel", kRooms, PlainFront};

} // namespace art::town
