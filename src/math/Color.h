// Colours as everybody names them: sRGB. Light adds up in linear ones.
#pragma once

#include "math/Vec.h"

#include <cstdint>

using Color = uint32_t; // 0xRRGGBB

constexpr Vec3 Channels(Color c) { // red, green and blue, 0..1
    return Vec3{float(c >> 16 & 255), float(c >> 8 & 255), float(c & 255)} / 255;
}
Vec3 Linear(Vec3 channels);
inline Vec3 Linear(Color c) { return Linear(Channels(c)); }
Color Mixed(Color a, Color b, float t);
