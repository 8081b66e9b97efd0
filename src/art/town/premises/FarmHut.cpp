/*
 * Furnishes a one-room hut with a bed and a shelf, and names no front for it.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void Hut(In& in) {
    in.Bed(2.79f, 1.18f, 180);
    in.Shelf(South, 0.39f, 1.79f, 0.3f, 1.2f, 3);
}

constexpr Interior kRooms[] = {{.id = "hut_in", .furnish = Hut, .blind = On(South)}};

} // namespace

extern const Premises kFarmHut{"hut", kRooms};

} // namespace art::town
