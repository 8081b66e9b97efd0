/*
 * Writes the colour of the present hue into the material and then moves the hue on, starting again
 * at 1. The alpha stays as it is.
 */
#include "world/movers/MaterialAnimation.h"

#include "engine/Game.h"
#include "engine/render/Material.h"

#include <algorithm>

namespace {

Vec3 FromHsv(float hue, float saturation, float value) {
    const auto channel = [&](float sixths) {
        const float at = std::fmod(sixths + hue * 6, 6.f);
        // For hue 0 and saturation 0.85 the three channels give 1, 0.15 and 0.15 of the value,
        // which is red.
        return value * (1 - saturation * std::clamp(std::min(at, 4 - at), 0.f, 1.f));
    };
    return {channel(5), channel(3), channel(1)};
}

} // namespace

void MaterialAnimation::Frame() {
    if (!_material) return SetEnabled(false);
    _material->Set("_Color", Vec4{FromHsv(HSV_H, HSV_S, HSV_V), _material->Color("_Color").w});
    HSV_H = std::fmod(HSV_H + Spd * Game::Instance().time.Delta, 1.f);
}
