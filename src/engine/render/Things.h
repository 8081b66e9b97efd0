// Draws what renderers show: all that is near enough, each as finely as its distance asks.
#pragma once

#include "engine/render/Merged.h"

#include <array>

class Things {
public:
    struct Eye {
        Vec3 at;
        std::array<float, 32> distance{}; // how far each layer is seen; 0: any
        float detail = 1e9f;
        std::array<uint8_t, 32> cameras{}; // who sees each layer, a bit for each
    };
    Things(filament::Engine& engine, filament::Scene& scene, Shapes& shapes, Paints& paints)
        : engine_(engine), scene_(scene), shapes_(shapes), paints_(paints) {}

    void Advance(const Visibility& world, const Eye& eye);
    void Clear();

private:
    struct Thing {
        // What the renderer shows. While that stays, only the pose has to follow.
        std::shared_ptr<const MeshData> mesh;
        std::shared_ptr<Material> material;
        std::shared_ptr<const Shaper> shaper;
        uint32_t over = 0;
        bool isSkinned = false;

        Merged::Cell* cell = nullptr;     // drawn there, with others,
        std::unique_ptr<Drawing> drawing; // or alone, from when it first comes near
        std::vector<float> weights;       // blend shapes as drawn
        Bounds box;
        int layer = 0;
    };
    void Take(uint32_t slot, const MeshRenderer* renderer);
    void Drop(uint32_t slot);
    void Begin(uint32_t slot, const MeshRenderer& renderer);
    void Follow(Thing& thing, const MeshRenderer& renderer, const Eye& eye);
    std::unique_ptr<Drawing> Draw(const Thing& thing, const MeshRenderer& renderer);
    void DrawMerged(const Visibility& world, const Eye& eye);

    filament::Engine& engine_;
    filament::Scene& scene_;
    Shapes& shapes_;
    Paints& paints_;
    Merged merged_;
    std::vector<Thing> things_;      // by slot
    std::vector<uint32_t> versions_; // by slot
    std::vector<uint32_t> singles_;  // slots that are not merged
};
