// Where a futon can be laid out for somebody, wherever they are: on level ground below them that
// stays where it is, as near as there is room; for whoever is in water, or over it, on the shore.
#pragma once

#include "math/Vec.h"

struct FutonPlace {
    Vec3 at;
    Quat turn;
};

FutonPlace FindFutonPlace(Vec3 sleeper, float yaw);
