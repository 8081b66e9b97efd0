/*
 * Furnishes the one room of a trading office, with stacked crates in a corner; the outside is the
 * plain one.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void Crates(In& in) { // six, and three on top of them
    for (int i = 0; i < 9; ++i) {
        // i / 3 % 2 sends the third row back over the first: crate 7 has column 1 and row 0, like
        // crate 1, and stands at 0.9 on top of it.
        const float x = 0.47f + 0.95f * float(i % 3), z = 0.49f + 0.95f * float(i / 3 % 2);
        const bool isBelow = i < 6;
        in.Box(x, z, x + 0.9f, z + 0.9f, isBelow ? 0 : 0.9f, isBelow ? 0.89f : 1.7f,
               i % 2 ? 0xc8935c : 0xd8a870);
    }
}

void Office(In& in) {
    in.wares = wares::Parcels;
    in.Counter(4.37f, 7.29f, 12.37f, 7.99f, 0x3f5a7a, pal::kPaleWood, "Clerks[11]", 180, true);
    in.Shelf(North, 0.57f, 16.17f, 0.4f, 1.9f, 4);
    Crates(in);
    in.Prop("Obj/SofaBLong", 14.37f, 1.39f);
    in.Prop("Obj/Obj_LowTableA", 14.37f, 3.29f);
    in.Plant(16.27f, 9.29f);
    in.Poster(Sign::Map, West, 5.39f, 1.1f, 1);
}

constexpr Interior kRooms[] = {{.id = "trade_in", .furnish = Office, .blind = On(North)}};

} // namespace

extern const Premises kTradingCompany{"trade", kRooms, PlainFront};

} // namespace art::town
