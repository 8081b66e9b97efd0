/*
 * Replaces many far meshes by few: renderers are sorted by place into square blocks, and a block
 * of two or more that lies beyond 150 metres is joined into one drawing for each paint. Add and
 * Remove change the members and throw away what was joined; Advance rebuilds it later and decides
 * for each block whether it is shown. While isShown is false the block draws nothing, so its
 * members have to be drawn one by one.
 */
#include "engine/render/Panorama.h"

#include "engine/render/Coarsened.h"
#include "engine/render/Merged.h"

#include <algorithm>

namespace {

// Metres. The land around the town comes in pieces so large that they need larger blocks.
constexpr float kFrom = 150, kBlock = 144, kLargePiece = 130, kLargeBlock = 600;
constexpr float kUnseen = 0.0011f; // metres of each one of distance: a pixel or two

// One more each time that the distance doubles.
int CoarsenessAt(float distance) { return int(std::log2(std::max(distance / kFrom, 1.f))); }

} // namespace

// Its near triangles are not missed from there on.
bool Panorama::Suits(const MeshRenderer& renderer) {
    const Look look = renderer.SharedMaterial() ? renderer.SharedMaterial()->look : Look::Solid;
    return (look == Look::Solid || look == Look::Ground) && renderer.NearDistance < kFrom &&
           renderer.object->Layer() == 0;
}

Panorama::Block& Panorama::Add(uint32_t slot, const MeshRenderer& renderer,
                               std::shared_ptr<Paint> paint) {
    const Bounds box = renderer.WorldBounds();
    const Vec3 at = box.Center(), size = box.Size();
    const float side = std::max(size.x, size.z) > kLargePiece ? kLargeBlock : kBlock;
    // Floor keeps the two sides of zero apart: with a side of 144, x = -10 falls into block -1 and
    // x = 10 into block 0, where a plain cast would give 0 for both.
    Block& block = blocks_[{int(side), int(std::floor(at.x / side)), int(std::floor(at.z / side))}];
    block.members[slot] = {&renderer, std::move(paint)};
    block.box = Joined(block.box, box);
    Forget(block);
    return block;
}

void Panorama::Remove(uint32_t slot, Block& block) {
    block.members.erase(slot);
    Forget(block);
}

void Panorama::Forget(Block& block) {
    block.drawings.clear();
    block.isReady = block.isShown = false;
}

void Panorama::Advance(const std::function<float(const Bounds&)>& distanceTo, uint8_t cameras,
                       bool mayBuild, bool isPatient) {
    for (auto& [key, block] : blocks_) {
        const float distance = distanceTo(block.box);
        const bool isFar = block.members.size() > 1 && distance > kFrom;
        const int coarseness = CoarsenessAt(distance);
        // Nearer by, finer triangles are due at once. Further away a block waits for two steps, so
        // that a camera at a border does not rebuild it again and again: built at coarseness 0, it
        // stays until 600 metres, not 300.
        const bool isDue =
            !block.isReady || coarseness < block.coarseness || coarseness > block.coarseness + 1;
        if (isFar && isDue && (mayBuild || isPatient) &&
            std::ranges::any_of(block.members,
                                [](const auto& one) { return one.second.renderer->IsSeen(); })) {
            Build(block, cameras, coarseness);
            mayBuild = false;
        }
        block.isShown = isFar && block.isReady;
        for (const auto& drawing : block.drawings)
            block.isShown ? drawing->Show(false, Drawing::Shadows::Neither) : drawing->Hide();
    }
}

void Panorama::Build(Block& block, uint8_t cameras, int coarseness) {
    std::map<std::shared_ptr<Paint>, Merged::Cell> parts;
    for (const auto& [slot, member] : block.members)
        parts[member.paint].members.push_back(member.renderer);
    // 0.165 metres at coarseness 0, and twice as much with each step.
    const float grain = kUnseen * kFrom * float(1 << coarseness);
    block.drawings.clear();
    for (const auto& [paint, part] : parts) {
        MeshData mesh = Merged::Join(part, Detail::Coarse);
        if (paint->material->look == Look::Solid) mesh = Coarsened(mesh, grain);
        if (mesh.Triangles())
            block.drawings.push_back(
                std::make_unique<Drawing>(engine_, scene_, shapes_.Make(mesh), paint,
                                          Drawing::Manner{.box = block.box, .cameras = cameras}));
    }
    block.coarseness = coarseness;
    // Ready even if no part had triangles; otherwise an empty block would be due again at each
    // call.
    block.isReady = true;
}
