// Draws what renderers show: all that is near enough, each as finely as its distance asks.
#pragma once

#include "engine/render/Merged.h"

#include <array>

class Things {
public:
    struct Eye {
        Vec3 at;
        std::array<float, 32> distance{};  // how far each layer is seen; 0: any
        std::array<uint8_t, 32> cameras{}; // who sees each layer, a bit for each
    };
    Things(filament::Engine& engine, filament::Scene& scene, Shapes& shapes, Paints& paints)
        : engine_(engine), scene_(scene), shapes_(shapes), paints_(paints) {}

    void Advance(const Visibility& world, const Eye& eye);
    void Clear();

private:
    struct Thing {
        std::unique_ptr<Drawing> drawing; // none: nothing to show, or merged with others
        Merged::Cell* cell = nullptr;
        Bounds box;
        int layer = 0;
        uint8_t cameras = 0;
        std::vector<float> weights; // blend shapes as drawn
        // What it was made from.
        std::shared_ptr<const MeshData> mesh;
        const Material* material = nullptr;
        const Shaper* shaper = nullptr;
        uint32_t over = 0;
    };
    void Take(uint32_t slot, MeshRenderer* renderer, const Eye& eye);
    void Drop(uint32_t slot);
    bool IsStill(const Thing& thing, const MeshRenderer& renderer) const; // but for its pose
    void Make(uint32_t slot, MeshRenderer& renderer);
    void Follow(Thing& thing, MeshRenderer& renderer, const Eye& eye);
    void Show(Drawing& drawing, const Bounds& box, int layer, float nearDistance, const Eye& eye);

    filament::Engine& engine_;
    filament::Scene& scene_;
    Shapes& shapes_;
    Paints& paints_;
    Merged merged_;
    std::vector<Thing> things_;      // by slot
    std::vector<uint32_t> versions_; // by slot
    std::vector<uint32_t> singles_;  // slots with a drawing of their own
    std::array<uint8_t, 32> cameras_{};
};
