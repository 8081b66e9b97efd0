/*
 * Furnishes the eel restaurant's one room, with a pair of cushions at each low table, and gives
 * the house a plain front.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Vec2 kTables[] = {
    {1.64f, 4.01f}, {6.84f, 4.01f}, {1.64f, 6.81f}, {6.84f, 6.81f}, {6.84f, 9.41f}};

void Restaurant(In& in) {
    in.wares = wares::Bottles;
    for (const auto& [x, z] : kTables) {
        in.Prop("Obj/Obj_LowTableA", x, z);
        // The cushions face each other across the table: one at z = 4.01 gets them at 3.36 and
        // 4.66.
        in.Cushion(x, z - 0.65f, 0, 0x4f7f4a);
        in.Cushion(x, z + 0.65f, 180, 0x4f7f4a);
    }
    in.Counter(1.24f, 2.31f, 7.24f, 2.91f, 0x5a3f2c, pal::kPaleWood, "Clerks[7]", 0);
    in.Shelf(South, 0.64f, 8.04f, 0.34f, 1.8f, 4, pal::kDarkWood);
    Timbered(in);
    InCorners(in, Borrowed(in, "Scene/Andon"), 0.45f);
    Hang(in, MenuTablets(20), South, in.floor.Middle().x, 2);
}

constexpr Interior kRooms[] = {{.id = "eel_in", .furnish = Restaurant, .blind = On(South)}};

} // namespace

// Without extern a const at namespace scope would be private to its own source file.
extern const Premises kEelRestaurant{"eel", kRooms, PlainFront};

} // namespace art::town
