// What counts as nothing in a chain of bones.
#pragma once

#include "math/ShortestTurn.h"

namespace chains {

inline bool IsZero(Vec3 v) { return Dot(v, v) < 1e-10f; }
inline Vec3 Unit(Vec3 v) {
    const float length = Length(v);
    return length > 1e-5f ? v / length : Vec3{};
}

} // namespace chains
