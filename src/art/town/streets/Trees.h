// Each kind grows in a few sizes and shapes, and every tree that stands in the town is a copy.
#pragma once
#include "art/town/Site.h"

namespace art::town {

void PlantTree(Site& site, const std::string& kind, float x, float z, Chance& dice);
std::vector<Mesh> RoundTrees(); // Town::roundTrees

} // namespace art::town
