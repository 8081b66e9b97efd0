// Rotations as angles, axes and directions. Angles are degrees, applied z, then x, then y.
#pragma once

#include "math/Vec.h"

Quat Turned(Vec3 degrees);
Vec3 AnglesOf(Quat q);           // -180..180
Vec3 AnglesOf(const Mat4& turn); // which must not scale
Mat4 Euler(Vec3 degrees);        // the same as a matrix
Quat About(Vec3 axis, float degrees);
Quat RotationOf(Vec3 x, Vec3 y, Vec3 z); // that turns the axes there
inline Quat RotationOf(const Mat4& m) { return RotationOf(m[0].Xyz(), m[1].Xyz(), m[2].Xyz()); }
Quat Facing(Vec3 forward, Vec3 up = {0, 1, 0}); // that turns +z there
Quat Mirrored(Quat q, Vec3 scale);              // as it looks through a scale with negative sides
Quat Between(Quat a, Quat b, float t);          // the short way round
float AngleBetween(Quat a, Quat b);
float WrappedAngle(float degrees); // -180..180
constexpr Vec3 Level(Vec3 way) { return {way.x, 0, way.z}; }
