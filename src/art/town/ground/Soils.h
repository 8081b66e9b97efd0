// Matt things with a pattern of their own. The renderer's shader knows the numbers.
#pragma once

#include "math/MeshData.h"

namespace art::town {

constexpr Surface kLawn = Surface(254), kSand = Surface(253), kAsphalt = Surface(252),
                  kPaving = Surface(251), kFloor = Surface(250), kLeaves = Surface(249),
                  kTurf = Surface(248); // mown: even

Surface SoilOf(Color color); // what ground of this colour is made of

} // namespace art::town
