#include "conversation/contact/KeptApart.h"

#include "math/Rotation.h"

#include <algorithm>

namespace {

// Neither closer to one of them nor to the other, and no more than a quarter of what is between.
Vec3 Across(Vec3 moved, Vec3 between) {
    const Vec3 way = Normalize(between), across = moved - way * Dot(moved, way);
    const float most = Length(between) / 4, far = Length(across);
    return far > most ? across * (most / far) : across;
}

float Twist(float angle) {
    constexpr float kMost = 20; // degrees: no further do fingers point at anybody
    return std::clamp(WrappedAngle(angle), -kMost, kMost);
}

} // namespace

// Also further away.
Vec3 PartnerKeptApart(Vec3 moved, Vec3 between) {
    const Vec3 way = Normalize(between);
    return Across(moved, between) + way * std::clamp(Dot(moved, way), 0.f, Length(between));
}

Handclasp::Moved HandsKeptApart(const Handclasp::Moved& moved, Vec3 between) {
    const auto& [both, right, left, turn] = moved;
    const Vec3 joined = Across(both, between);
    return {.both = joined,
            .right = Across(both + right, between) - joined,
            .left = Across(both + left, between) - joined,
            .turn = {Twist(turn.x), Twist(turn.y), Twist(turn.z)}};
}
