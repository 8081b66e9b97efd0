/*
 * Fits out the pool's changing room with a bench and a shelf, choosing folded clothes as wares
 * before the shelf is built.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void ChangingRoom(In& in) {
    in.wares = wares::FoldedClothes;
    in.Shelf(West, 0.6f, 7, 0.45f, 1.8f, 4, 0x9fd4ea);
    in.Prop("Obj/ChairBenchPark", 2.9f, 0.8f);
}

constexpr Interior kRooms[] = {{"poolhouse_in", ChangingRoom}};

} // namespace

extern const Premises kPoolHouse{"poolhouse", kRooms, PlainFront};

} // namespace art::town
