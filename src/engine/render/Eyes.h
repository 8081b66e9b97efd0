// The cameras' pictures: of the window, and those that end in textures.
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Things.h"

namespace filament {
class ColorGrading;
class Renderer;
} // namespace filament

class Eyes {
public:
    Eyes(filament::Engine& engine, filament::Scene& scene, Textures& textures);
    ~Eyes();
    void Advance(const Visibility& world, const PictureQuality& quality, double now);
    void Draw(filament::Renderer& renderer);
    static float ShadowReach(const Camera& camera);                 // metres
    std::array<uint8_t, 32> Cameras(const Visibility& world) const; // who sees each layer

private:
    struct Eye;
    std::unique_ptr<Eye> Open();
    void Aim(Eye& eye, const Camera& camera, const Visibility& world);
    void SetTarget(Eye& eye, const Camera& camera);
    void Set(Eye& eye, const PictureQuality& quality);

    filament::Engine& engine_;
    filament::Scene& scene_;
    Textures& textures_;
    filament::ColorGrading* grading_;
    std::map<Id, std::unique_ptr<Eye>> eyes_; // by camera
    std::vector<Eye*> order_;
};
