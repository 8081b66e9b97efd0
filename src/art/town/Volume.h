// A box of the plan, with a name by which the game asks for it.
#pragma once
#include "math/Vec.h"

#include <cstdint>
#include <optional>
#include <string>

namespace art::town {

struct Volume {
    enum Use : uint8_t {
        Area,   // only asked by name
        Place,  // a part of the town. Of several places, the first one counts
        Detail, // a place that most do not tell from the one around it
        Ground  // who is in it has fallen through the floor. Again the first one counts
    };
    std::string id; // several may share one
    Vec3 lo, hi;
    Use use = Area;
    std::optional<float> floor = {}; // above Ground; none: one may be there all the same
};

} // namespace art::town
