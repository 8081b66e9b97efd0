/*
 * Lays a chain of bones along a path and shares out the skin of points near it. Along cuts the
 * path into bones of equal length, measured along the path itself; SkinAt asks PlaceOf for the
 * nearest place on the chain and turns that into the weights of two bones.
 */
#include "art/shapes/Strand.h"

namespace art {

namespace {

Vec3 PointAfter(std::span<const Vec3> path, float metres) {
    for (size_t i = 1; i < path.size(); ++i) {
        const float length = Distance(path[i - 1], path[i]);
        if (metres < length) return Blend(path[i - 1], path[i], metres / length);
        metres -= length;
    }
    // The last joint lies at the full length, where no stretch is longer than what is left, so it
    // comes here. The path must not be empty.
    return path.back();
}

} // namespace

float Strand::PlaceOf(Vec3 point) const {
    float place = 0, least = INFINITY;
    for (size_t i = 0; i < Bones(); ++i) {
        const Vec3 from = joints[i], way = joints[i + 1] - from;
        const float share = std::clamp(Dot(point - from, way) / Dot(way, way), 0.f, 1.f);
        if (const float away = Distance(point, from + way * share); away < least)
            least = away, place = float(i) + share;
    }
    return place;
}

Strand Strand::Along(std::span<const Vec3> path, size_t bones) {
    float length = 0;
    for (size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
    Strand strand;
    for (size_t i = 0; i <= bones; ++i)
        strand.joints.push_back(PointAfter(path, length * float(i) / float(bones)));
    return strand;
}

// Two bones share what lies around their joint. The first joint is all the holder's.
Skin Strand::SkinAt(Vec3 point, size_t first, size_t holder) const {
    const float place = PlaceOf(point);
    const size_t joint = std::min(size_t(place + 0.5f), Bones() - 1);
    // Place 2.25 on four bones gives joint 2 and share .75, so weight 191 for bone first + 2 and
    // 64 for the one before it, 255 together.
    const float share = joint ? std::min(place - float(joint) + 0.5f, 1.f) : Ramp(0, 0.5f, place);
    const auto weight = uint8_t(std::lround(255 * share));
    return {{uint8_t(joint ? first + joint - 1 : holder), uint8_t(first + joint), 0, 0},
            {uint8_t(255 - weight), weight, 0, 0}};
}

} // namespace art
