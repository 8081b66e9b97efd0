// What stands still far away, drawn together in blocks of land: there it has only its coarse
// triangles. Nearer by each thing is drawn as it asks.
#pragma once

#include "engine/render/Drawing.h"

#include <compare>
#include <functional>
#include <map>
#include <memory>

class Panorama {
public:
    struct Block {
        struct Member {
            const MeshRenderer* renderer;
            std::shared_ptr<Paint> paint;
        };
        std::map<uint32_t, Member> members; // by slot
        Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
        std::vector<std::unique_ptr<Drawing>> drawings;
        bool isReady = false, isShown = false; // in place of its members
        int coarseness = 0;
    };
    Panorama(filament::Engine& engine, filament::Scene& scene, Shapes& shapes)
        : engine_(engine), scene_(scene), shapes_(shapes) {}

    static bool Suits(const MeshRenderer& renderer);
    Block& Add(uint32_t slot, const MeshRenderer& renderer, std::shared_ptr<Paint> paint);
    static void Remove(uint32_t slot, Block& block);
    void Clear() { blocks_.clear(); }

    // Puts together what is in view: one block, or all if it is patient.
    void Advance(const std::function<float(const Bounds&)>& distanceTo, uint8_t cameras,
                 bool mayBuild, bool isPatient);

private:
    struct Key {
        int size, east, north;
        auto operator<=>(const Key&) const = default;
    };
    static void Forget(Block& block); // it is put together anew
    void Build(Block& block, uint8_t cameras, int coarseness);

    filament::Engine& engine_;
    filament::Scene& scene_;
    Shapes& shapes_;
    std::map<Key, Block> blocks_;
};
