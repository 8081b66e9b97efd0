/*
 * Fits out the park's restaurant: a counter with pots, eight tables with one dish each, a few
 * guests, and a name and lamp outside. The tables, dishes and guests are tied together by nothing
 * but equal coordinates in separate lists, so they have to be moved together.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kOrange = 0xf2803a;

using enum Guest::Doing;
using enum Guest::Sex;

// Each guest sits about 0.8 from the middle of a table: the first two share the one at 6.15, 2.35,
// the third is at 12.95, 5.35.
constexpr Guest kGuests[] = {
    {88, SitsAtTable, {5.75f, 0, 1.65f}, Woman, 33, "hoodie", 10, 20},
    {89, SitsAtTable, {6.95f, 0, 2.35f}, Man, 35, "t-shirt", 10, 20},
    {90, SitsAtTable, {13.75f, 0, 5.35f}, Woman, 52, "cardigan", 11, 19},
};
constexpr float kSeenFrom = 70; // through its wide windows

constexpr struct {
    const char* path;
    float x, z, yaw;
} kTreats[] = {
    {"Obj/Cafe_strawberypafe", 2.75f, 2.35f, 20}, {"Obj/Cafe_Pizza", 2.75f, 5.35f, 20},
    {"Obj/GlassMelonSoda", 6.15f, 2.35f, 0},      {"Obj/Cafe_Curry", 6.15f, 5.35f, 0},
    {"Obj/Cafe_chocopafe", 12.95f, 2.35f, -40},   {"Obj/Cafe_strawberypafe", 12.95f, 5.35f, -40},
    {"Obj/Cafe_Pizza", 16.35f, 2.35f, -60},       {"Obj/GlassMelonSoda", 16.35f, 5.35f, -60},
};

void GuestRoom(In& in) {
    in.Counter(0.75f, 7.75f, 13.75f, 8.349f, kOrange, pal::kWhite, "Park kitchen", 180);
    for (const float x : {2.75f, 11.75f})
        in.OnTop("Obj/KitchenNabe", x, 8.05f, In::kCounterTop, 0, 1.5f);
    for (const float x : {2.75f, 6.15f, 12.95f, 16.35f})
        for (const float z : {2.35f, 5.35f}) in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, kOrange);
    // 0.72 is the height of the table top.
    for (const auto& [treat, x, z, yaw] : kTreats) in.Ornament(treat, x, z, 0.72f, yaw);
    in.Guests(kGuests, kSeenFrom);
}

void Front(Outside& out) {
    // Needs at least one entrance in the plan; the lamp hangs 2 in front of it.
    const Door& door = out.house.entrances[0];
    out.Name(3.1f, 0.9f, 0.14f, Surface::Lamp);
    out.Lamp(Away({door.x, 3.4f, door.z}, door.yaw, 2), 0xffd08a, 220, 13);
}

constexpr Interior kRooms[] = {{"parkcafe_in", GuestRoom}};

} // namespace

extern const Premises kParkKitchen{"parkcafe", kRooms, Front};

} // namespace art::town
