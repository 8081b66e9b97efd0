// What belongs to the town's rooms and places, but is made by the game: whoever is found there, and
// things that are only there while somebody is near.
#pragma once
#include "art/town/Guest.h"

#include <map>

namespace art::town {

struct Ornament {
    std::string building, room;
    const char* path; // of a prop
    Vec3 at{0};       // the middle of its foot
    float yaw = 0;
};

struct Contents {
    std::vector<Gathering> gatherings;
    std::vector<Ornament> ornaments;
    std::map<std::string, Vec3, std::less<>> corners; // from which rooms and buildings are measured
};

} // namespace art::town
