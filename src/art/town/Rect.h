// A rectangle on the ground.
#pragma once
#include "math/Vec.h"

#include <vector>

namespace art::town {

struct Rect {
    float x0 = 0, z0 = 0, x1 = 0, z1 = 0;
    bool Has(float x, float z, float margin = 0) const {
        // The comparisons are strict: without a margin, a point on the edge is outside.
        return x > x0 - margin && x < x1 + margin && z > z0 - margin && z < z1 + margin;
    }
    bool Meets(const Rect& r, float margin = 0) const {
        // Rectangles that only touch don't meet. A negative margin asks for more overlap: with
        // -0.001, neighbours aside from rounding stay apart.
        return r.x0 < x1 + margin && r.x1 > x0 - margin && r.z0 < z1 + margin && r.z1 > z0 - margin;
    }
    float Width() const { return x1 - x0; }
    float Depth() const { return z1 - z0; }
    Vec2 Middle() const { return {(x0 + x1) / 2, (z0 + z1) / 2}; }
    // A negative m shrinks it; nothing stops it turning inside out past half a side.
    Rect Grown(float m) const { return {x0 - m, z0 - m, x1 + m, z1 + m}; }
    Rect Moved(float x, float z) const { return {x0 + x, z0 + z, x1 + x, z1 + z}; }
};

std::vector<Rect> Without(const std::vector<Rect>& list, const Rect& hole); // cut into pieces

} // namespace art::town
