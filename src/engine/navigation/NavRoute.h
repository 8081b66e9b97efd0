// A way over the polygons of the mesh, kept up to date while somebody follows it.
#pragma once

#include "math/Vec.h"

#include <cstdint>
#include <vector>

inline float Across(Vec3 way) { return std::sqrt(way.x * way.x + way.z * way.z); } // its level part

constexpr float kStorey = 1.5f; // metres: what is further up or down is another floor

struct NavSpot { // a point on the mesh
    Vec3 at;
    uint32_t polygon = 0;
    explicit operator bool() const { return polygon; }
};

struct NavRoute {
    Vec3 at, target;
    std::vector<uint32_t> polygons; // from the one stood on to that of the target
};
