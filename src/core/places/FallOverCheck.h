// Puts somebody who has fallen through the town's floor back on the ground above.
#pragma once

#include "math/Vec.h"

#include <optional>

class Object;

// True if it had to move them: their fall goes on until the caller stops it.
bool FallOverCheck(Object& character);
void CatchFallingPlayer(); // now and then

// The height to come back to from a place that is below all ground.
std::optional<float> FloorAbove(Vec3 at);
