#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

// It can be broken: the game puts a body of its own there.
void Front(Outside& out) {
    out.site.out.places.push_back({"Breakable house", out.At({5, 0, 4}), 180, out.house.district});
}

} // namespace

extern const Premises kModelHouse{.id = "breakhouse", .front = Front, .hasWalls = false};

} // namespace art::town
