// Where the player does not see somebody come or go: behind the camera's back, or far away.
#pragma once

#include "math/Vec.h"

bool IsOutOfSight(Vec3 place);
