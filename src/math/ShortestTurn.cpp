/*
 * Builds the quaternion between two directions from their cross and dot products; opposite
 * directions get a half turn about a perpendicular axis.
 */
#include "math/ShortestTurn.h"

Quat ShortestTurn(Vec3 from, Vec3 to) {
    const float near = 1 + Dot(from, to);
    // The cross product holds the sine and `near` is 1 plus the cosine; scaled to length 1 they
    // become sine and cosine of half the angle.
    if (near > 1e-5f) return Normalize(Quat{Cross(from, to), near});
    return About(Cross(from, std::abs(from.x) < 0.9f ? Vec3{1, 0, 0} : Vec3{0, 1, 0}), 180);
}
