// Walls of cut stone.
#pragma once
#include "art/shapes/Mesh.h"

#include <array>

namespace art::town {

// Into the near list. Corners: both ends of the foot, then the top backwards. The courses go by
// the world, so that they run on from one piece of wall to the next.
void LayStones(Mesh& m, const std::array<Vec3, 4>& corners, Vec3 outwards, Color stone);

} // namespace art::town
