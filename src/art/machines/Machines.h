// The registry: a path, what it is for, and the function that builds it.
#pragma once
#include "art/shapes/Model.h"

namespace art {

class Wardrobe;

struct Machine {
    const char* path;
    const char* use;
    Model (*build)(); // none: a person in this outfit, all of one piece
    const char* outfit = nullptr;
};
std::span<const Machine> Machines();
// Throws when the path is unknown. Only those with an outfit need the wardrobe.
Model BuildMachine(std::string_view path, const Wardrobe* wardrobe = nullptr);

} // namespace art
