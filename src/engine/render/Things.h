// Draws what renderers show: all that is near enough, each as finely as its distance asks. What
// nobody misses yet goes to the graphics card a little each frame, the nearest first.
#pragma once

#include "engine/render/Ensemble.h"
#include "engine/render/Merged.h"
#include "engine/render/Outlook.h"
#include "engine/render/Panorama.h"
#include "engine/render/Rooms.h"
#include "engine/render/ShadowFall.h"

#include <array>
#include <functional>
#include <unordered_set>

class Things {
public:
    struct Eye {
        Vec3 at;
        std::optional<Vec3> other;        // where a second camera films; nothing is urgent there
        std::array<float, 32> distance{}; // how far each layer is seen; 0: any
        float detail = 1e9f;
        float nearness = 1e9f; // up to there near triangles are drawn, if they are at all
        float pixel = 0;       // how large one is a metre away
        std::array<uint8_t, 32> cameras{}; // who sees each layer, a bit for each
        ShadowFall shadows;
        Outlook outlook;
        bool isRoofed = false;  // it is in a room
        bool isPatient = false; // waits for everything, however long that takes
    };
    Things(filament::Engine& engine, filament::Scene& scene, Shapes& shapes, Paints& paints)
        : engine_(engine), scene_(scene), shapes_(shapes), paints_(paints),
          panorama_(engine, scene, shapes) {}

    void Advance(const Visibility& world, const Eye& eye);
    void Clear();

private:
    struct Thing {
        const MeshRenderer* renderer = nullptr;
        // What it shows. While that stays, only the pose has to follow.
        std::shared_ptr<const MeshData> mesh;
        std::shared_ptr<Material> material;
        std::shared_ptr<const Shaper> shaper;
        uint32_t over = 0;
        bool isSkinned = false, isRoom = false;

        Merged::Cell* cell = nullptr;       // drawn there, with others,
        Likeness likeness;                  // or alone
        std::vector<float> weights;         // blend shapes as drawn
        std::unique_ptr<Ensemble> ensemble; // of a body, some way off
        Bounds box;
        int layer = 0;
        const Rooms::Room* room = nullptr; // in which it is
        Panorama::Block* block = nullptr;  // which stands for it from afar
    };
    struct Wish {
        float distance;
        size_t triangles;
        std::function<void()> grant;
    };
    void Take(uint32_t slot, const MeshRenderer* renderer);
    void Drop(uint32_t slot);
    void FindRoom(Thing& thing) const;
    void Begin(uint32_t slot, const MeshRenderer& renderer);
    Likeness::Sight SightOf(const Thing& thing, const Eye& eye) const;
    static void HideBehindWalls(const Thing& thing, const Outlook& outlook, Likeness::Sight& sight);
    template <class T> void Follow(T& drawn, const Likeness::Sight& sight, bool isPatient);
    void Gather(Thing& body, const Eye& eye);
    void GrantWishes();
    void Bend(Thing& thing, Vec3 eye);
    std::unique_ptr<Drawing> Draw(Thing& thing, Detail detail);
    std::unique_ptr<Drawing> Draw(const Merged::Cell& cell, Detail detail);
    std::unique_ptr<Drawing> Draw(const Ensemble& ensemble, Detail detail);

    filament::Engine& engine_;
    filament::Scene& scene_;
    Shapes& shapes_;
    Paints& paints_;
    Merged merged_;
    Rooms rooms_;
    Panorama panorama_;
    std::vector<Thing> things_;                        // by slot
    std::vector<uint32_t> versions_;                   // by slot
    std::vector<uint32_t> singles_;                    // slots that are not merged
    std::unordered_set<const MeshRenderer*> gathered_; // drawn as parts of ensembles
    std::vector<Wish> wishes_;                         // of this frame
    size_t handedOver_ = 0;                            // triangles, in this frame
    bool isIdle_ = false;                              // nothing was wished for in the last one
};
