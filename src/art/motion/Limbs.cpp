/*
 * Bends limbs of two bones so that they reach for a given point. Bent solves the triangle of both
 * lengths and the distance, with the joint pushed towards the pole; BendArm and BendLeg turn its
 * directions into a rotation of the upper bone and a hinge about one axis. ElbowWay picks a
 * direction for the elbow, square to the arm.
 */
#include "art/motion/Limbs.h"

#include <algorithm>

namespace art {

namespace {

struct Bones { // directions
    Vec3 upper, lower;
    float Bend() const { return std::acos(std::clamp(Dot(upper, lower), -1.f, 1.f)) * 180 / kPi; }
};

Bones Bent(Vec3 way, Vec3 pole, float upper, float lower) {
    const Vec3 to = Normalize(way);
    const float far = std::clamp(Length(way), std::abs(upper - lower) + 1e-4f, upper + lower),
                cosine = CosineAtTop(far, upper, lower);
    const Vec3 first = to * cosine + Upright(pole, to) * std::sqrt(1 - cosine * cosine);
    return {first, Normalize(to * far - first * upper)};
}

} // namespace

Vec3 Upright(Vec3 v, Vec3 to) {
    v -= to * Dot(v, to);
    float l = Length(v);
    if (l > 1e-4f) return v / l;
    // Here v has no length or runs along the axis; x, or z when the axis lies near x, gives a
    // direction all the same.
    Vec3 any = std::abs(to.x) < 0.8f ? Vec3{1, 0, 0} : Vec3{0, 0, 1};
    return Normalize(any - to * Dot(any, to));
}

float CosineAtTop(float far, float upper, float lower) {
    return std::clamp((upper * upper + far * far - lower * lower) / (2 * upper * far), -1.f, 1.f);
}

LimbBend BendArm(Vec3 way, Vec3 pole, float upper, float lower, bool right) {
    const Bones bones = Bent(way, pole, upper, lower);
    const float side = right ? 1.f : -1.f;
    const Vec3 x = bones.upper * side, z = Upright(-pole, bones.upper);
    return {RotationOf(x, Cross(z, x), z), About({0, 1, 0}, -side * bones.Bend())};
}

LimbBend BendLeg(Vec3 way, Vec3 pole, float upper, float lower) {
    const Bones bones = Bent(way, pole, upper, lower);
    const Vec3 y = -bones.upper, z = Upright(pole, bones.upper);
    return {RotationOf(Cross(y, z), y, z), About({1, 0, 0}, bones.Bend())};
}

// In front it hangs; from there it goes with the arm the shortest way, so the only direction in
// which it could flip is straight back, where no arm reaches.
Vec3 ElbowWay(Vec3 to, bool right) {
    const float side = right ? 1.f : -1.f;
    const Vec3 front = Normalize(Vec3{side * 0.25f, -0.1f, 0.96f}),
               down = Upright({0, -1, 0}, front);
    // The shortest turn from front to the arm. With 1.0001 in place of 1 the quaternion keeps some
    // length even when the two are opposite.
    const Quat swing = Normalize(Quat{Cross(front, to), 1.0001f + Dot(front, to)});
    const float out = 22 + 40 * Ramp(0.1f, 0.95f, to.y) + 45 * Ramp(-0.05f, -0.6f, to.z);
    return About(to, out * side) * Upright(swing * down, to);
}

} // namespace art
