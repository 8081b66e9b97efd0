/*
 * Holds what the homes share: kitchen units, a television on its rack, a bathroom and the cosy
 * extras of living rooms and bedrooms. Callers pass what differs between homes, and the rest is
 * measured from the room's floor or fixed. The Decorate functions are meant to run after the
 * furniture is in place.
 */
#include "art/town/premises/HomeRooms.h"

#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

void WashStand(In& in) { // with a mirror, at the west wall
    in.Box(0.02f, 3.2f, 0.5f, 4.2f, 0, 0.78f, pal::kWhite);
    in.Box(0.08f, 3.4f, 0.42f, 4, 0.781f, 0.79f, 0x9fd4ea, false, Surface::Gloss);
    in.Box(0.005f, 3.3f, 0.02f, 4.1f, 1.1f, 1.9f, 0xcfeaf6, false, Surface::Gloss);
}

// At the first wall that has room for it.
void StandSomewhere(In& in, const Mesh& thing, bool isTall) {
    for (const Side side : kAllWalls)
        for (const float share : {0.5f, 0.3f, 0.7f}) {
            // A wall that ends at 6 is tried at 3, then 1.8, then 4.2.
            const float u = share * EndsOf(in.floor, side).second;
            const bool fits = !isTall || in.IsBareWall(side, u, 0, 1.3f, 1.9f);
            // The test comes first, because StandAt places the thing when it succeeds. If no spot
            // fits, nothing is placed and the caller is not told.
            if (fits && StandAt(in, thing, side, u)) return;
        }
}

} // namespace

void KitchenUnits(In& in, float stove, float refrigerator) {
    in.Against("Obj/Kitchen", East, stove);
    in.Against("Obj/RefrigeratorA", East, refrigerator);
    // The pot keeps its distance from the stove, so it moves along with it.
    in.OnTop("Obj/KitchenNabe", in.floor.x1 - 0.38f, stove - 0.47f, 0.93f, 90);
}

void Television(In& in, Side side, float u) {
    in.Against("Obj/TVrack", side, u);
    in.Against("Obj/TV", side, u, 0.44f, true);
}

void Bathroom(In& in, const char* tub) {
    in.Prop(tub, 0.95f, 0.6f);
    in.Toilet(East, 2.9f);
    in.Box(in.floor.x1 - 1.15f, 2.2f, in.floor.x1, 2.26f, 0, 2.1f, 0xdfeef2);
    in.Against("Obj/WashingMachineA", West, 2.6f);
    WashStand(in);
}

void DecorateLivingRoom(In& in) {
    Beams(in, 1.6f, pal::kPaleWood);
    in.Clock(North, in.floor.Middle().x);
    in.Picture(East, in.floor.Middle().y - 2.4f);
}

void DecorateBedroom(In& in, Color wardrobe, Color bear) {
    const Vec2 middle = in.floor.Middle();
    // The wardrobe goes first, as it also needs bare wall behind it; the bear can make do with
    // what remains.
    StandSomewhere(in, Wardrobe(wardrobe), true);
    StandSomewhere(in, ToyBear(bear), false);
    Hang(in, Bunting(2.7f), West, middle.y, 2.25f);
    Hang(in, Bunting(2.7f), South, middle.x, 2.25f);
    in.Poster(Sign::Drawings, West, middle.y - 1.5f, 1.2f, 0.7f);
}

} // namespace art::town
