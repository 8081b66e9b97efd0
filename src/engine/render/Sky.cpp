/*
 * Reckons the colour of the sky in a given direction. CloudMap paints density and stars into two
 * bytes for each texel, the same at every start, since all chance comes from Hash. Sky mixes its
 * colours once, from the environment and the light if there is one, and At then blends them by
 * height, nearness to the sun and cloud density. Difference tells how far two skies are apart.
 */
#include "engine/render/Sky.h"

#include "engine/render/Light.h"

#include <thread>

namespace {

float Hash(int x, int y) {
    uint32_t h = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return float((h ^ (h >> 16)) & 0xffff) / 65535.f;
}

float Noise(float x, float y) {
    const float fx = std::floor(x), fy = std::floor(y);
    const float u = Ramp(0, 1, x - fx), v = Ramp(0, 1, y - fy);
    const int i = int(fx), j = int(fy);
    return Blend(Blend(Hash(i, j), Hash(i + 1, j), u), Blend(Hash(i, j + 1), Hash(i + 1, j + 1), u),
                 v);
}

float Puffs(Vec3 d) {
    // Projects the direction onto a flat layer of cloud. The 0.22 keeps that layer finite at the
    // horizon, where k is about 6.1, against 1.1 at the zenith.
    const float k = 1.35f / (d.y + 0.22f);
    float density = 0.03f, size = 0.5f;
    // The sizes from 0.5 down to 0.03125 add up to 0.96875, so the density stays between 0.03 and
    // just below 1. Each octave is shifted, so that their lattices do not coincide.
    for (int octave = 0; octave < 5; ++octave, size /= 2)
        density += Noise(d.x * k / size + 17 * float(octave), d.z * k / size + 9) * size;
    return density;
}

// The map shows the upper half of the sky as a disc, the zenith in its middle.
Vec3 DirectionAt(float x, float y) {
    // (0.5, 0) gives the direction (0.8, 0.6, 0); Density divides 0.8 by 1 + 0.6 and is back at
    // 0.5.
    const float r = x * x + y * y;
    return Vec3{2 * x, 1 - r, 2 * y} / (1 + r);
}

void AddStars(std::vector<uint8_t>& texels) {
    constexpr int size = CloudMap::kSize;
    for (int star = 0; star < 900; ++star) {
        // At most 1021, so the last of the three texels is 1023 and still on the map.
        const float x = Hash(star, 1) * (size - 4) + 1, y = Hash(star, 2) * (size - 4) + 1;
        const float bright = 0.25f + 0.75f * std::pow(Hash(star, 3), 3.f);
        for (int j = int(y); j < int(y) + 3; ++j)
            for (int i = int(x); i < int(x) + 3; ++i) {
                const float away = std::hypot(float(i) - x - 1, float(j) - y - 1);
                uint8_t& texel = texels[size_t((j * size + i) * 2 + 1)];
                // Where stars overlap the brighter one stays.
                texel = std::max(texel, uint8_t(255 * bright * std::max(1 - away / 1.3f, 0.f)));
            }
    }
}

} // namespace

CloudMap::CloudMap() : texels_(size_t(kSize * kSize * 2)) {
    const auto paint = [this](int from, int to) {
        for (int y = from; y < to; ++y)
            for (int x = 0; x < kSize; ++x) {
                const Vec3 d = DirectionAt((float(x) + 0.5f) * 2 / kSize - 1,
                                           (float(y) + 0.5f) * 2 / kSize - 1);
                // The corners of the square lie outside the disc and point below the horizon; they
                // are painted as if level with it.
                const float density = Puffs({d.x, std::max(d.y, 0.f), d.z});
                texels_[size_t((y * kSize + x) * 2)] = uint8_t(std::min(density, 1.f) * 255);
            }
    };
    std::vector<std::jthread> painters;
    // Must divide without remainder, or the last strip would run past the map. Each thread writes
    // only rows of its own, so they need no lock.
    constexpr int strip = kSize / 8;
    for (int y = 0; y < kSize; y += strip) painters.emplace_back(paint, y, y + strip);
    // A jthread joins when it is destroyed, so this waits for all of them.
    painters.clear();
    AddStars(texels_);
}

float CloudMap::Density(Vec3 d) const {
    const auto texel = [](float x) { return std::min(int((x * 0.5f + 0.5f) * kSize), kSize - 1); };
    const float disc = 1 + std::max(d.y, 0.f);
    return float(texels_[size_t((texel(d.z / disc) * kSize + texel(d.x / disc)) * 2)]) / 255;
}

Sky::Sky(const Environment& e, const Light* light)
    : zenith(Linear(e.zenith)), horizon(Linear(e.horizon)), ground(Linear(e.ground)),
      cover(e.cloud * 1.05f), stars(Ramp(0.8f, 1, e.night) * (1 - e.gloom)), gloom(e.gloom) {
    if (light) {
        sun = -light->object->Forward();
        glow = Linear(light->Tint);
        glowing = std::clamp(light->Strength * 8, 0.f, 1.f); // a sun that goes down fades
    }
    // Clouds keep the light of the dusk while the lamps are lit already.
    const float lit = std::max(1 - 0.88f * e.night, Dot(horizon, {0.23f, 0.79f, 0.08f}));
    const Vec3 daylight =
        Blend(Vec3{1}, {0.8f, 1.1f, 2.6f}, Ramp(0.85f, 1, e.night)); // or moonlight
    white = Blend(Blend(horizon, glow, glowing), daylight, 0.55f) * lit;
    // A low sun shines at them from below.
    const float isDusk = glowing * Ramp(0.1f, 0.5f, e.night) * Ramp(1, 0.85f, e.night);
    white = Blend(white, Blend(glow, Vec3{1}, 0.35f), 0.7f * isDusk);
    shade = Blend(white, Blend(horizon, zenith, 0.5f), 0.45f);
    // Dimmed only now: the clouds above are lit by the full glow and get their gloom below, while
    // At uses what is left.
    glowing *= 1 - gloom;
    white = Blend(white, horizon * 1.1f, gloom);
    shade = Blend(shade, zenith * 0.7f, gloom);
}

Vec3 Sky::At(Vec3 d) const {
    const float toSun = std::max(Dot(d, sun), 0.f);
    const float halo =
        0.55f * std::pow(toSun, 24.f) + 0.25f * std::pow(toSun, 4.f) * (1 - std::max(d.y, 0.f));
    // Without the clamp, pow would get a negative base below the horizon and return NaN.
    Vec3 c = Blend(horizon, zenith, std::pow(std::clamp(d.y * 1.15f, 0.f, 1.f), 0.55f));
    c = Blend(c, glow, halo * glowing);
    return Blend(c, ground, Ramp(0, 0.25f, -d.y));
}

Vec3 Sky::At(Vec3 d, const CloudMap& clouds) const {
    const Vec3 c = At(d);
    if (d.y < 0.015f) return c;
    const float density = clouds.Density(d);
    // With a cover of 0.5 clouds begin at density 0.5 and are thickest from 0.62 on; with 0 they
    // would begin at 1, which the map does not reach. Towards the horizon they fade out.
    return Blend(c, Blend(white, shade, Ramp(0.58f - 0.35f * gloom, 0.88f, density)),
                 Ramp(1 - cover, 1.12f - cover, density) * Ramp(0.015f, 0.12f, d.y) * 0.92f);
}

// The greatest difference in any one component, not a sum. The glow is weighed by how much of it
// there is, so an unseen change of its tint does not count.
float Sky::Difference(const Sky& other) const {
    float most = std::abs(cover - other.cover);
    for (const auto& [a, b] :
         {std::pair{zenith, other.zenith}, std::pair{horizon, other.horizon},
          std::pair{ground, other.ground}, std::pair{white, other.white},
          std::pair{glow * glowing, other.glow * other.glowing}, std::pair{sun, other.sun}}) {
        const Vec3 apart = Abs(a - b);
        most = std::max({most, apart.x, apart.y, apart.z});
    }
    return most;
}
