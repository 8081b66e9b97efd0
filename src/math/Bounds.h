// The upright box around something.
#pragma once

#include "math/Vec.h"

struct Bounds {
    Vec3 lo, hi;
    constexpr Vec3 Center() const { return (lo + hi) / 2; }
    constexpr Vec3 Size() const { return hi - lo; }
};
