#pragma once

#include "math/Rotation.h"

Quat ShortestTurn(Vec3 from, Vec3 to); // between two directions of length 1
