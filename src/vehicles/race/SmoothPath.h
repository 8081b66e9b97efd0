// A smooth line through points that are far apart: curves of Catmull and Rom.
#pragma once

#include "math/Vec.h"

#include <vector>

// Steps from point to point are a share of the way. Fewer than four points stay as they are.
std::vector<Vec3> SmoothPath(const std::vector<Vec3>& points, bool isCircuit, float step = 0.1f);
