// The colours of the sky dome: a gradient, the sun's glow, clouds and stars.
#pragma once

#include "engine/render/Environment.h"

#include <vector>

class Light;

// Where clouds may be and where stars are, in the upper half of the sky: painted once, looked up by
// direction. How much cloud is seen depends on the cover.
class CloudMap {
public:
    static constexpr int kSize = 1024;
    CloudMap();
    float Density(Vec3 direction) const;
    const std::vector<uint8_t>& Texels() const { return texels_; } // density and star of each

private:
    std::vector<uint8_t> texels_;
};

struct Sky {
    Sky(const Environment& environment, const Light* sun);
    Vec3 At(Vec3 direction) const; // without clouds
    Vec3 At(Vec3 direction, const CloudMap& clouds) const;
    float Difference(const Sky& other) const; // of the colours, and of where the sun stands

    Vec3 zenith, horizon, ground; // linear, like all here
    Vec3 sun{0, 1, 0}, glow;
    float glowing = 0; // how much of the glow there is
    Vec3 white, shade; // of clouds
    float cover, stars, gloom;
};
