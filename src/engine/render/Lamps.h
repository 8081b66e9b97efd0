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
    static constexpr size_t kMost = 120;

    Lamps(filament::Engine& engine, filament::Scene& scene);
    ~Lamps();
    static const Light* SunOf(const Visibility& world);
    void Advance(const Visibility& world, const Light* sun, Vec3 eye, float far);

private:
    void TurnSun(const Light* sun, bool isRoofed, float far);
    void Set(const Light& light, float strength);
    void Remove(int entity);

    filament::Engine& engine_;
    filament::Scene& scene_;
    const int sun_;
    bool isRoofed_ = false;
    float far_ = 0;
    std::map<uint64_t, int> lit_; // entities by the light's id
};
