// Small vectors, a 4 x 4 matrix (columns, as in GLSL) and rotations. Plain arithmetic: it knows no
// handedness.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstddef>

// A lone number converts to a vector with it in both places, which is how `v * 2` works. Products
// and quotients go component by component; Dot is the other product.
struct Vec2 {
    static constexpr size_t kSize = 2;
    float x = 0, y = 0;
    constexpr Vec2() = default;
    constexpr Vec2(float s) : x(s), y(s) {}
    constexpr Vec2(float x, float y) : x(x), y(y) {}
    // Does not check its range: 0 is x, and whatever else is y.
    constexpr float& operator[](size_t i) { return i ? y : x; }
    constexpr float operator[](size_t i) const { return i ? y : x; }
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator/(Vec2 a, Vec2 b) { return {a.x / b.x, a.y / b.y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    friend constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
    friend float Length(Vec2 a) { return std::hypot(a.x, a.y); }
    // The lower limit keeps a zero vector at zero instead of dividing 0 by 0.
    friend Vec2 Normalize(Vec2 a) { return a / std::max(Length(a), 1e-20f); }
};

// Follows Vec2: a lone number fills all three places, so `v + 1` moves along each axis and `v /
// 255` scales.
struct Vec3 {
    static constexpr size_t kSize = 3;
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float s) : x(s), y(s), z(s) {}
    constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}
    // An index of 2 or more gives z.
    constexpr float& operator[](size_t i) { return i == 0 ? x : i == 1 ? y : z; }
    constexpr float operator[](size_t i) const { return i == 0 ? x : i == 1 ? y : z; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vec3 operator/(Vec3 a, Vec3 b) { return {a.x / b.x, a.y / b.y, a.z / b.z}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec3& operator*=(Vec3 b) { return *this = *this * b; }
    constexpr Vec3& operator/=(Vec3 b) { return *this = *this / b; }
    // Compares exactly, with no tolerance, and takes -0 for 0. HashOf in MeshData.cpp has to agree
    // with that.
    friend constexpr bool operator==(Vec3 a, Vec3 b) = default;
    friend constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    // The order counts: x cross y gives z, and y cross x gives -z. Parallel vectors give 0, which
    // Facing has to test for.
    friend constexpr Vec3 Cross(Vec3 a, Vec3 b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    // Squares first, so components beyond about 1.8e19 overflow to infinity.
    friend float Length(Vec3 a) { return std::sqrt(Dot(a, a)); }
    friend float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
    // A zero vector stays zero, so a blow of no strength gives a dent of no depth.
    friend Vec3 Normalize(Vec3 a) { return a / std::max(Length(a), 1e-20f); }
    // Works on each component, so the result may be neither of the two: {1, 5, 0} and {2, 3, 0}
    // give {1, 3, 0}.
    friend constexpr Vec3 Min(Vec3 a, Vec3 b) {
        return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
    }
    friend constexpr Vec3 Max(Vec3 a, Vec3 b) {
        return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
    }
    friend Vec3 Abs(Vec3 a) { return {std::abs(a.x), std::abs(a.y), std::abs(a.z)}; }
};

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr Vec4() = default;
    constexpr Vec4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}
    // With w = 1 this is a point, which a Mat4 moves; with w = 0 it is a direction, which ignores
    // the translation.
    constexpr Vec4(Vec3 v, float w) : x(v.x), y(v.y), z(v.z), w(w) {}
    constexpr Vec3 Xyz() const { return {x, y, z}; }
    friend constexpr Vec4 operator+(Vec4 a, Vec4 b) {
        return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
    }
    friend constexpr Vec4 operator*(Vec4 a, float s) {
        return {a.x * s, a.y * s, a.z * s, a.w * s};
    }
};

// A rotation.
struct Quat {
    // The first three are the axis times the sine of half the angle, and w is the cosine of that
    // half. The defaults are no turn at all.
    float x = 0, y = 0, z = 0, w = 1;
    constexpr Quat() = default;
    constexpr Quat(Vec3 v, float w) : x(v.x), y(v.y), z(v.z), w(w) {}
    constexpr Vec3 Xyz() const { return {x, y, z}; }
    constexpr Quat operator-() const { return {-Xyz(), -w}; }
    // Sums and multiples are steps of a blend, not rotations, until they are brought back to
    // length 1.
    friend constexpr Quat operator+(Quat a, Quat b) { return {a.Xyz() + b.Xyz(), a.w + b.w}; }
    friend constexpr Quat operator*(Quat a, float s) { return {a.Xyz() * s, a.w * s}; }
    // Turns by `b` first and then by `a`. Turned relies on this for its z, x, y order.
    friend constexpr Quat operator*(Quat a, Quat b) {
        return {b.Xyz() * a.w + a.Xyz() * b.w + Cross(a.Xyz(), b.Xyz()),
                a.w * b.w - Dot(a.Xyz(), b.Xyz())};
    }
    // The same as q * v * Inverse(q) with fewer products, for a q of length 1. A quarter turn
    // about y takes {0, 0, 1} to {1, 0, 0}.
    friend constexpr Vec3 operator*(Quat q, Vec3 v) {
        const Vec3 t = Cross(q.Xyz(), v) * 2.f;
        return v + t * q.w + Cross(q.Xyz(), t);
    }
    // Compares numbers, not turns: q and -q come out as different. AngleBetween gives 0 for them.
    friend constexpr bool operator==(Quat a, Quat b) = default;
    friend constexpr float Dot(Quat a, Quat b) { return Dot(a.Xyz(), b.Xyz()) + a.w * b.w; }
    // A quaternion of zeros stays zeros here; it does not become the turn that does nothing.
    friend Quat Normalize(Quat q) { return q * (1 / std::sqrt(std::max(Dot(q, q), 1e-30f))); }
    // Flipping the axis is enough at length 1; at other lengths the result would be off by the
    // square of the length.
    friend constexpr Quat Inverse(Quat q) { return {-q.Xyz(), q.w}; }
};

struct Mat4 {
    // The first three columns are where the x, y and z axes go, and the fourth is where the origin
    // goes.
    Vec4 c[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
    constexpr Mat4() = default;
    constexpr Mat4(Vec4 x, Vec4 y, Vec4 z, Vec4 at) : c{x, y, z, at} {}
    // Turns each axis by q to get its column. Being explicit, it keeps a quaternion from becoming
    // a matrix unnoticed.
    constexpr explicit Mat4(Quat q)
        : c{{q * Vec3{1, 0, 0}, 0}, {q * Vec3{0, 1, 0}, 0}, {q * Vec3{0, 0, 1}, 0}, {0, 0, 0, 1}} {}
    constexpr Vec4& operator[](size_t i) { return c[i]; }
    constexpr const Vec4& operator[](size_t i) const { return c[i]; }
    friend constexpr Vec4 operator*(const Mat4& m, Vec4 v) {
        return m.c[0] * v.x + m.c[1] * v.y + m.c[2] * v.z + m.c[3] * v.w;
    }
    // Applies `b` first, then `a`: Translation * Scaling scales about the origin and then moves.
    friend constexpr Mat4 operator*(const Mat4& a, const Mat4& b) {
        return {a * b.c[0], a * b.c[1], a * b.c[2], a * b.c[3]};
    }
    static constexpr Mat4 Translation(Vec3 p) {
        return {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {p, 1}};
    }
    static constexpr Mat4 Scaling(Vec3 s) {
        return {{s.x, 0, 0, 0}, {0, s.y, 0, 0}, {0, 0, s.z, 0}, {0, 0, 0, 1}};
    }
    // Takes the last row as 0, 0, 0, 1 and does not read it. Scale and shear are fine, but a scale
    // of 0 on an axis makes the determinant 0 and the division fail.
    friend Mat4 Inverse(const Mat4& m) { // of an affine matrix
        const Vec3 x = m[0].Xyz(), y = m[1].Xyz(), z = m[2].Xyz(), p = m[3].Xyz();
        // Each cross product is perpendicular to two columns, so, divided by the determinant, they
        // are the rows of the inverse. A scale of 2 moved to x = 4 gives 4 / 8 = 0.5 and a move of
        // -16 / 8 = -2.
        const Vec3 u = Cross(y, z), v = Cross(z, x), w = Cross(x, y);
        const float d = 1 / Dot(x, u);
        return {{u.x * d, v.x * d, w.x * d, 0},
                {u.y * d, v.y * d, w.y * d, 0},
                {u.z * d, v.z * d, w.z * d, 0},
                {-Dot(u, p) * d, -Dot(v, p) * d, -Dot(w, p) * d, 1}};
    }
};

constexpr float kPi = 3.14159265f;
constexpr float Rad(float degrees) { return degrees * kPi / 180; }
// Does not clamp `t`: below 0 or above 1 it goes on past the ends.
inline float Blend(float a, float b, float t) { return a + (b - a) * t; }
inline Vec3 Blend(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
// `a` may be greater than `b`, for a ramp that falls as x grows, but they must not be equal. From
// 0 to 10, 2.5 gives t = 0.25 and about 0.156.
inline float Ramp(float a, float b, float x) { // smooth step from a to b
    float t = std::clamp((x - a) / (b - a), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}
// Stops at the goal and does not overshoot: from 0 with a step of 0.25, a goal of 1 gives 0.25 and
// a goal of 0.1 gives 0.1. `step` must not be negative, or the limits of the clamp change places.
inline float Approach(float now, float goal, float step) {
    return std::clamp(goal, now - step, now + step);
}
// The share of a way that is gone after some seconds, if a third of it is left after `smoothing`.
inline float Covered(float seconds, float smoothing) {
    // What is left multiplies over time, so two short frames cover as much as one of their joint
    // length. A smoothing of 0 or less arrives at once.
    return smoothing > 0 ? 1 - std::exp(-seconds / smoothing) : 1;
}
