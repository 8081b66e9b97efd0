// The sun and the nearest lamps.
#pragma once

#include "engine/render/Light.h"
#include "engine/render/Visibility.h"

#include <map>

namespace filament {
class Engine;
class Scene;
} // namespace filament

class Lamps {
public:
    static constexpr size_t kMost = 120, kShadowySpots = 2;
    static constexpr float kFarthest = 400, kLit = 500; // metres: lamps, and what they light

    struct Shadows {     // of the sun
        float range = 0; // how far from the camera they reach
        int pixels = 0;  // of each of three maps, along a side
        bool operator==(const Shadows&) const = default;
    };

    Lamps(filament::Engine& engine, filament::Scene& scene);
    ~Lamps();
    static const Light* SunOf(const Visibility& world);
    static const Light* BeamNear(const Visibility& world, Vec3 eye); // one that casts shadows
    void Advance(const Visibility& world, const Light* sun, Vec3 eye, const Shadows& shadows);
    // Until the next picture a lamp shines that nobody sees: the card takes a moment to prepare for
    // the first one, which is not to come in the middle of an evening.
    void Rehearse(Vec3 eye);

private:
    void TurnSun(const Light* sun, const Shadows& shadows);
    void Set(const Light& light, float strength, bool castsShadow);

    filament::Engine& engine_;
    filament::Scene& scene_;
    const int sun_;
    int rehearsal_ = 0; // that lamp
    Shadows shadows_;
    std::map<Id, int> lit_; // entities by light
};
