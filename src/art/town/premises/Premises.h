// What a building has of its own: what stands in its rooms, and what hangs on its walls. Each has a
// file in this folder, which does not know where in the town it stands.
#pragma once
#include "art/town/premises/Outside.h"
#include "art/town/rooms/Decor.h"

namespace art::town {

struct Premises {
    std::string_view id; // the building's in the plan
    std::span<const Interior> rooms = {};
    void (*front)(Outside&) = nullptr;
    float eaves = 0;      // where its walls end, if the plan's height includes the roof
    bool hasWalls = true; // else its front is all there is
};

const Premises& PremisesOf(std::string_view building); // an empty one, if it has no file

} // namespace art::town
