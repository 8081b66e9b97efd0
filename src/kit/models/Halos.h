// The glow around the town's lamps and lanterns, as one mesh for the look Halo. It is seen from
// much further away than their light.
#pragma once

#include "art/town/Town.h"

art::Mesh HalosOf(const std::vector<art::town::Cell>& cells);
