/*
 * Turns sRGB channels into linear light, and mixes two packed colours channel by channel in sRGB.
 */
#include "math/Color.h"

Vec3 Linear(Vec3 channels) {
    for (size_t i = 0; i < 3; ++i) {
        float& x = channels[i];
        x = x <= 0.04045f ? x / 12.92f : std::pow((x + 0.055f) / 1.055f, 2.4f);
    }
    return channels;
}

Color Mixed(Color a, Color b, float t) {
    Color mixed = 0;
    for (const int shift : {0, 8, 16}) {
        const float x = Blend(float(a >> shift & 255), float(b >> shift & 255), t);
        // Adding 0.5 rounds to the nearest: 0 and 255 mixed half and half give 127.5, stored as
        // 128.
        mixed |= Color(std::clamp(x + 0.5f, 0.f, 255.f)) << shift;
    }
    return mixed;
}
