/*
 * Converts rotations between angles, axes, matrices and quaternions, and blends and compares them.
 * Turned and Euler build the same order of turns and AnglesOf takes it apart, so the three have to
 * change together. The quaternions that come in are expected to have length 1.
 */
#include "math/Rotation.h"

Quat About(Vec3 axis, float degrees) {
    return {Normalize(axis) * std::sin(Rad(degrees) / 2), std::cos(Rad(degrees) / 2)};
}

Quat Turned(Vec3 d) {
    return About({0, 1, 0}, d.y) * About({1, 0, 0}, d.x) * About({0, 0, 1}, d.z);
}

Vec3 AnglesOf(Quat q) { return AnglesOf(Mat4{q}); }

Vec3 AnglesOf(const Mat4& m) {
    constexpr float deg = 180 / kPi;
    // Looking straight up or down, only y and z together are defined.
    if (std::abs(m[2].y) > 0.99999f)
        return {m[2].y > 0 ? -90.f : 90.f, std::atan2(-m[0].z, m[0].x) * deg, 0};
    // The third column is {sin y cos x, -sin x, cos y cos x}. The cosine of x is positive here, so
    // it drops out of the quotient for y, as it does for z.
    return Vec3{std::asin(-m[2].y), std::atan2(m[2].x, m[2].z), std::atan2(m[0].y, m[1].y)} * deg;
}

Mat4 Euler(Vec3 d) {
    float cx = std::cos(Rad(d.x)), sx = std::sin(Rad(d.x));
    float cy = std::cos(Rad(d.y)), sy = std::sin(Rad(d.y));
    float cz = std::cos(Rad(d.z)), sz = std::sin(Rad(d.z));
    return Mat4{// columns
                Vec4{cy * cz + sy * sx * sz, cx * sz, cy * sx * sz - sy * cz, 0},
                Vec4{sy * sx * cz - cy * sz, cx * cz, sy * sz + cy * sx * cz, 0},
                Vec4{sy * cx, -sx, cy * cx, 0}, Vec4{0, 0, 0, 1}};
}

Quat RotationOf(Vec3 x, Vec3 y, Vec3 z) {
    // The four add up to 4, so the greatest is at least 1 and its root is never near 0. The axes
    // have to be perpendicular, of length 1 and not mirrored.
    const float t[] = {1 + x.x + y.y + z.z, 1 + x.x - y.y - z.z, 1 - x.x + y.y - z.z,
                       1 - x.x - y.y + z.z};                 // 4 times each square
    const size_t k = size_t(std::max_element(t, t + 4) - t); // the safest to divide by
    const float s = 0.5f / std::sqrt(t[k]);
    const Vec3 sum{y.z + z.y, z.x + x.z, x.y + y.x}, turn{y.z - z.y, z.x - x.z, x.y - y.x};
    Vec3 v = turn;
    float w = t[0];
    if (k) {
        w = turn[k - 1];
        // The index of the sum is the axis that is neither `i` nor `k - 1`: for k = 1 and i = 2 it
        // is 1, which is z.x + x.z.
        for (size_t i = 0; i < 3; ++i) v[i] = i == k - 1 ? t[k] : sum[3 - i - (k - 1)];
    }
    return {v * s, w * s};
}

Quat Facing(Vec3 forward, Vec3 up) {
    const Vec3 z = Normalize(forward);
    Vec3 x = Cross(up, z);
    // `up` lies along `forward`, so another one steps in. For straight up or down, the last choice
    // keeps x at {1, 0, 0}.
    if (Length(x) < 1e-5f) x = Cross(std::abs(z.y) < 0.9f ? Vec3{0, 1, 0} : Vec3{0, 0, -z.y}, z);
    x = Normalize(x);
    return RotationOf(x, Cross(z, x), z);
}

// With x mirrored, a turn about x stays, while those about y and z change direction.
Quat Mirrored(Quat q, Vec3 scale) {
    const float x = std::copysign(1.f, scale.x), y = std::copysign(1.f, scale.y),
                z = std::copysign(1.f, scale.z);
    return {{q.x * y * z, q.y * z * x, q.z * x * y}, q.w};
}

Quat Between(Quat a, Quat b, float t) {
    float cosine = Dot(a, b);
    // q and -q are the same rotation; flipping one picks the shorter way.
    if (cosine < 0) b = -b, cosine = -cosine;
    // The sine of a tiny angle would make the division below useless; a straight blend is close
    // enough here.
    if (cosine > 0.9995f) return Normalize(a * (1 - t) + b * t);
    const float angle = std::acos(cosine);
    return (a * std::sin((1 - t) * angle) + b * std::sin(t * angle)) * (1 / std::sin(angle));
}

float AngleBetween(Quat a, Quat b) {
    // Rounding can push the product above 1, where acos gives no number. The absolute value treats
    // q and -q alike.
    return std::acos(std::min(std::abs(Dot(a, b)), 1.f)) * 2 * 180 / kPi;
}

// 270 becomes -90, and 190 becomes -170.
float WrappedAngle(float degrees) { return std::remainder(degrees, 360.f); }
