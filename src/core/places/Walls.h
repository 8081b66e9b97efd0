// Walls keep people apart; furniture, vehicles and open doorways do not.
#pragma once

#include "math/Vec.h"

bool IsWallBetween(Vec3 one, Vec3 other);
