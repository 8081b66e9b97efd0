// The sky as it is drawn, what shining things mirror of it, and the light that comes from all over
// it.
#pragma once

#include "engine/render/Sky.h"

#include <optional>

namespace filament {
class Engine;
class IndexBuffer;
class IndirectLight;
class Material;
class MaterialInstance;
class Scene;
class Texture;
class VertexBuffer;
} // namespace filament

class Dome {
public:
    static constexpr uint8_t kCameras = 0x80; // which cameras show the sky, as a layer of Filament

    Dome(filament::Engine& engine, filament::Scene& scene);
    ~Dome();
    void Advance(const Environment& environment, const Light* sun);

private:
    void Spread();
    void Paint(const Sky& sky);
    void Mirror(const Sky& sky);
    void PaintFace(int face);
    void ShineFrom(const Sky& sky, const Environment& environment, float bounce);

    filament::Engine& engine_;
    filament::Scene& scene_;
    const CloudMap clouds_;
    filament::Texture *cloudTexture_, *mirrored_;
    filament::Material* material_;
    filament::MaterialInstance* paint_;
    filament::VertexBuffer* corners_;
    filament::IndexBuffer* triangle_;
    filament::IndirectLight* shine_ = nullptr;
    int entity_;
    // The mirrored sky follows in pieces, a face a frame, and at once where it has leapt.
    std::optional<Sky> shown_, mirroredSky_;
    std::vector<uint8_t> faces_;
    int nextFace_ = 6;
    float ambient_ = 0, neutral_ = 0, bounce_ = 0;
};
