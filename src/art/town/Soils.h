// Matt ground, each kind with a pattern of its own. The renderer's shader knows the numbers.
#pragma once

#include "math/MeshData.h"

namespace art::town {

constexpr Surface kLawn = Surface(250), kSand = Surface(245), kAsphalt = Surface(240),
                  kPaving = Surface(235), kFloor = Surface(230);

} // namespace art::town
