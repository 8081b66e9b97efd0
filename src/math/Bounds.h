// The upright box around something.
#pragma once

#include "math/Vec.h"

struct Bounds {
    Vec3 lo, hi;
    constexpr Vec3 Center() const { return (lo + hi) / 2; }
    constexpr Vec3 Size() const { return hi - lo; }
    constexpr Vec3 Half() const { return Size() / 2; }
    // Clamping into the box leaves a point unchanged if it is inside; the faces count as inside.
    constexpr bool Has(Vec3 point) const { return Min(Max(point, lo), hi) == point; }
    constexpr bool Meets(const Bounds& other) const {
        const Vec3 from = Max(lo, other.lo);
        // `from` is the low corner of the overlap, which exists if no side of it is negative.
        // Boxes that touch do meet.
        return Min(from, Min(hi, other.hi)) == from;
    }
    friend constexpr Bounds Joined(const Bounds& a, const Bounds& b) {
        return {Min(a.lo, b.lo), Max(a.hi, b.hi)};
    }
};
