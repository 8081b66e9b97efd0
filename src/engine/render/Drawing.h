// One thing in Filament's scene: a shape, painted and placed.
#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/render/Paint.h"
#include "engine/render/Shape.h"

#include <span>

namespace filament {
class Scene;
}

class Drawing {
public:
    static constexpr size_t kMostBones = 255; // a vertex counts them in a byte

    enum class Shadows { Neither, Takes, CastsAndTakes }; // as far as its manner lets it
    struct Manner {
        Bounds box; // in its own space
        bool castsShadow = true, receivesShadow = true;
        size_t bones = 0;
        uint8_t cameras = 0x7f; // a bit for each that may see it
    };
    Drawing(filament::Engine& engine, filament::Scene& scene, std::shared_ptr<Shape> shape,
            std::shared_ptr<Paint> paint, const Manner& manner);
    ~Drawing();
    Drawing(const Drawing&) = delete;

    void MoveTo(const Mat4& at);
    void Bend(std::span<const Mat4> bones);
    void ShowTo(uint8_t cameras);
    void Show(bool isNear, Shadows shadows);
    void Hide();

    const std::shared_ptr<Shape> shape;
    const std::shared_ptr<Paint> paint;

private:
    void Build();
    bool Casts() const { return manner_.castsShadow && shadows_ == Shadows::CastsAndTakes; }
    bool Takes() const { return manner_.receivesShadow && shadows_ != Shadows::Neither; }

    filament::Engine& engine_;
    filament::Scene& scene_;
    Manner manner_;
    const int entity_;
    bool hasRim_ = false, isShown_ = false, isNear_ = true;
    const filament::MaterialInstance* surface_ = nullptr; // as drawn
    Shadows shadows_ = Shadows::CastsAndTakes;
};
