#include "engine/render/ShadowFall.h"

#include "engine/render/Camera.h"
#include "engine/render/Light.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kLowest = -2.5f;  // no land that the sun reaches lies deeper
constexpr float kLongest = 400;   // of shadows, when the sun is low
constexpr float kSoftness = 1.5f; // their edges are wide from afar

} // namespace

ShadowFall::ShadowFall(const Camera& camera, const Light* sun, const std::vector<Light*>& lamps) {
    if (!sun || camera.OrthographicSize > 0) return;
    const Vec3 light = sun->object->Forward(), eye = camera.object->Position();
    down_ = light / std::max(-light.y, 0.01f);
    const Vec3 x = camera.object->Right(), y = camera.object->Up(), z = camera.object->Forward();
    const Vec2 half = camera.HalfView(1);
    const Vec3 inwards[] = {z, z + x / half.x, z - x / half.x, z + y / half.y, z - y / half.y};
    for (size_t i = 0; i < planes_.size(); ++i) {
        const Vec3 in = Normalize(inwards[i]);
        planes_[i] = {in, kSoftness - Dot(in, eye)};
    }
    for (const Light* lamp : lamps)
        if (lamp->Shines == Light::Kind::Spot && lamp->CastsShadow)
            spots_.push_back({lamp->object->Position(), lamp->Reach});
}

// A box and where it ends up on its way along the light: one of the two is on the inner side of
// each edge of the view.
bool ShadowFall::MayBeSeen(const Bounds& thing) const {
    const Vec3 center = thing.Center(), half = thing.Half();
    Vec3 way = down_ * (thing.hi.y - std::min(thing.lo.y, kLowest));
    way *= std::min(1.f, kLongest / std::max(Length(way), 1.f));
    const bool falls = std::ranges::all_of(planes_, [&](const Plane& plane) {
        const float at = Dot(plane.inwards, center) + plane.offset;
        return at + std::max(Dot(plane.inwards, way), 0.f) >= -Dot(Abs(plane.inwards), half);
    });
    return falls || std::ranges::any_of(spots_, [&](const Spot& spot) {
               return Length(Max(Max(thing.lo - spot.at, spot.at - thing.hi), Vec3{0})) <
                      spot.reach;
           });
}
