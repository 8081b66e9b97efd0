// Where the sun's shadows fall: most of what stands beside the view or behind it throws none into
// it, and need not be drawn for that.
#pragma once

#include "math/Bounds.h"

#include <array>
#include <vector>

class Camera;
class Light;

class ShadowFall {
public:
    ShadowFall() = default; // everything's
    ShadowFall(const Camera& camera, const Light* sun, const std::vector<Light*>& lamps);
    bool MayBeSeen(const Bounds& thing) const;

private:
    struct Plane {
        Vec3 inwards;
        float offset;
    };
    struct Spot {
        Vec3 at;
        float reach;
    };
    bool Meets(Vec3 center, Vec3 half, Vec3 way) const;

    std::array<Plane, 5> planes_{}; // of the view
    Vec3 down_;                     // along the light, for each metre of height
    std::vector<Spot> spots_;       // with shadows of their own
};
