#include "engine/render/Things.h"

#include <algorithm>

namespace {

constexpr float kShadowDistance = 130; // casters further away make the shadows near by coarse
constexpr float kBendDistance = 40;    // so near, unseen figures move too: their shadows are seen

float DistanceTo(const Bounds& box, Vec3 point) {
    return Length(Max(Max(box.lo - point, point - box.hi), Vec3{0}));
}

struct Sight {
    bool isShown, isNear, hasShadow;
};

Sight SightOf(const Bounds& box, int layer, bool isStatic, float nearDistance,
              const Things::Eye& eye) {
    const float distance = DistanceTo(box, eye.at);
    float most = eye.distance[size_t(layer)];
    if (most <= 0 && !isStatic) most = eye.detail;
    return {most <= 0 || distance <= most, distance < std::min(nearDistance, eye.detail),
            distance < kShadowDistance};
}

void Show(Drawing& drawing, const Sight& sight, uint8_t cameras) {
    drawing.ShowTo(cameras);
    if (sight.isShown)
        drawing.Show(sight.isNear, sight.hasShadow);
    else
        drawing.Hide();
}

bool HasTriangles(const MeshData& mesh, bool isNear) {
    return !mesh.lists[MeshData::Both].empty() ||
           !mesh.lists[isNear ? MeshData::Near : MeshData::Far].empty();
}

} // namespace

void Things::Advance(const Visibility& world, const Eye& eye) {
    const auto& slots = world.Slots();
    things_.resize(std::max(things_.size(), slots.size()));
    versions_.resize(things_.size());
    for (uint32_t i = 0; i < slots.size(); ++i)
        if (versions_[i] != slots[i].version) {
            versions_[i] = slots[i].version;
            Take(i, slots[i].renderer);
        }
    DrawMerged(world, eye);
    for (const uint32_t slot : singles_) Follow(things_[slot], *slots[slot].renderer, eye);
}

void Things::Clear() {
    singles_.clear();
    things_.clear();
    versions_.clear();
    merged_ = {};
}

void Things::Take(uint32_t slot, const MeshRenderer* renderer) {
    if (!renderer || !renderer->Mesh() || !renderer->Mesh()->Triangles()) return Drop(slot);
    Thing& thing = things_[slot];
    const bool hasOnlyMoved = !thing.cell && thing.mesh == renderer->Mesh() &&
                              thing.material == renderer->SharedMaterial() &&
                              thing.shaper == renderer->GetShaper() &&
                              thing.over == renderer->Override().Version();
    if (!hasOnlyMoved) {
        Drop(slot);
        Begin(slot, *renderer);
    }
    thing.box = renderer->WorldBounds();
    thing.layer = renderer->object->Layer();
    if (thing.drawing) thing.drawing->MoveTo(renderer->object->Matrix());
}

void Things::Drop(uint32_t slot) {
    Thing& thing = things_[slot];
    if (thing.cell)
        merged_.Remove(slot, *thing.cell);
    else if (thing.mesh)
        std::erase(singles_, slot);
    thing = {};
}

void Things::Begin(uint32_t slot, const MeshRenderer& renderer) {
    Thing& thing = things_[slot];
    thing.mesh = renderer.Mesh();
    thing.material = renderer.SharedMaterial();
    thing.shaper = renderer.GetShaper();
    thing.over = renderer.Override().Version();
    thing.isSkinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    if (renderer.IsStatic && !renderer.NearTo && !thing.isSkinned && !thing.shaper &&
        renderer.Override().IsEmpty() && thing.mesh->vertices.size() <= Merged::kMostVertices)
        thing.cell = &merged_.Add(slot, renderer, paints_.Of(thing.material));
    else
        singles_.push_back(slot);
}

void Things::Follow(Thing& thing, const MeshRenderer& renderer, const Eye& eye) {
    const Sight sight = SightOf(renderer.NearTo.value_or(thing.box), thing.layer, renderer.IsStatic,
                                renderer.NearDistance, eye);
    if (!thing.drawing) {
        if (!sight.isShown || !HasTriangles(*thing.mesh, sight.isNear)) return;
        thing.drawing = Draw(thing, renderer);
    }
    Show(*thing.drawing, sight, eye.cameras[size_t(thing.layer)]);
    if (!renderer.IsSeen() && DistanceTo(thing.box, eye.at) > kBendDistance) return;
    if (thing.isSkinned)
        thing.drawing->Bend(static_cast<const SkinnedMeshRenderer&>(renderer).Skinning());
    if (thing.shaper && !std::ranges::equal(thing.weights, renderer.Shapes())) {
        thing.weights.assign(renderer.Shapes().begin(), renderer.Shapes().end());
        MeshData bent = *thing.mesh;
        thing.shaper->Shape(thing.weights, bent);
        thing.drawing->shape->Update(bent);
    }
}

std::unique_ptr<Drawing> Things::Draw(const Thing& thing, const MeshRenderer& renderer) {
    auto drawing = std::make_unique<Drawing>(
        engine_, scene_,
        thing.shaper ? shapes_.Make(*thing.mesh, thing.isSkinned)
                     : shapes_.Of(thing.mesh, thing.isSkinned),
        paints_.Of(thing.material, renderer.Override()),
        Drawing::Manner{.box = renderer.LocalBounds(),
                        .castsShadow = renderer.CastsShadow,
                        .receivesShadow = renderer.ReceivesShadow,
                        .bones = thing.isSkinned ? SkinnedMeshRenderer::kMaxBones : 0});
    drawing->MoveTo(renderer.object->Matrix());
    return drawing;
}

void Things::DrawMerged(const Visibility& world, const Eye& eye) {
    merged_.Advance(world, [&](const Merged::Cell& cell, const MeshData& mesh) {
        return std::make_unique<Drawing>(
            engine_, scene_, shapes_.Make(mesh), cell.paint,
            Drawing::Manner{.box = cell.box,
                            .castsShadow = cell.key.castsShadow,
                            .receivesShadow = cell.key.receivesShadow});
    });
    for (auto& [key, cell] : merged_.Cells())
        Show(*cell.drawing, SightOf(cell.box, key.layer, true, float(key.nearDistance), eye),
             eye.cameras[size_t(key.layer)]);
}
