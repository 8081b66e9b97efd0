#include "engine/render/Things.h"

#include <algorithm>

namespace {

constexpr float kShadowDistance = 130; // casters further away make the shadows near by coarse
constexpr float kBendDistance = 40;    // so near, unseen figures move too: their shadows are seen

float DistanceTo(const Bounds& box, Vec3 point) {
    return Length(Max(Max(box.lo - point, point - box.hi), Vec3{0}));
}

} // namespace

void Things::Advance(const Visibility& world, const Eye& eye) {
    const auto& slots = world.Slots();
    things_.resize(std::max(things_.size(), slots.size()));
    versions_.resize(things_.size());
    for (uint32_t i = 0; i < slots.size(); ++i)
        if (versions_[i] != slots[i].version) {
            versions_[i] = slots[i].version;
            Take(i, slots[i].renderer, eye);
        }
    const bool hasOtherCameras = std::exchange(cameras_, eye.cameras) != eye.cameras;
    merged_.Advance(world, [&](const Merged::Cell& cell, const MeshData& mesh) {
        return std::make_unique<Drawing>(
            engine_, scene_, shapes_.Make(mesh), cell.paint,
            Drawing::Manner{.box = cell.box,
                            .castsShadow = cell.key.castsShadow,
                            .receivesShadow = cell.key.receivesShadow,
                            .cameras = eye.cameras[size_t(cell.key.layer)]});
    });
    for (auto& [key, cell] : merged_.Cells()) {
        if (hasOtherCameras) cell.drawing->ShowTo(eye.cameras[size_t(key.layer)]);
        Show(*cell.drawing, cell.box, key.layer, float(key.nearDistance), eye);
    }
    for (const uint32_t slot : singles_) Follow(things_[slot], *slots[slot].renderer, eye);
}

void Things::Clear() {
    singles_.clear();
    things_.clear();
    versions_.clear();
    merged_ = {};
}

void Things::Take(uint32_t slot, MeshRenderer* renderer, const Eye& eye) {
    Thing& thing = things_[slot];
    if (!renderer || !renderer->Mesh() || !renderer->Mesh()->Triangles()) return Drop(slot);
    if (thing.cell || !IsStill(thing, *renderer)) {
        Drop(slot);
        Make(slot, *renderer);
    }
    thing.box = renderer->WorldBounds();
    thing.layer = renderer->object->Layer();
    if (!thing.drawing) return;
    thing.drawing->MoveTo(renderer->object->Matrix());
    thing.drawing->ShowTo(eye.cameras[size_t(thing.layer)]);
}

void Things::Drop(uint32_t slot) {
    Thing& thing = things_[slot];
    if (thing.cell) merged_.Remove(slot, *thing.cell);
    if (thing.drawing) std::erase(singles_, slot);
    thing = {};
}

bool Things::IsStill(const Thing& thing, const MeshRenderer& renderer) const {
    return thing.drawing && thing.mesh == renderer.Mesh() &&
           thing.material == renderer.SharedMaterial().get() &&
           thing.shaper == renderer.GetShaper().get() &&
           thing.over == renderer.Override().Version();
}

void Things::Make(uint32_t slot, MeshRenderer& renderer) {
    Thing& thing = things_[slot];
    thing.mesh = renderer.Mesh();
    thing.material = renderer.SharedMaterial().get();
    thing.shaper = renderer.GetShaper().get();
    thing.over = renderer.Override().Version();
    const std::shared_ptr<Paint> paint = paints_.Of(renderer.SharedMaterial(), renderer.Override());
    const bool isSkinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    if (renderer.IsStatic && !isSkinned && !thing.shaper && renderer.Override().IsEmpty() &&
        thing.mesh->vertices.size() <= Merged::kMostVertices) {
        thing.cell = &merged_.Add(slot, renderer, paint);
        return;
    }
    const auto shape =
        thing.shaper ? shapes_.Make(*thing.mesh, isSkinned) : shapes_.Of(thing.mesh, isSkinned);
    thing.drawing = std::make_unique<Drawing>(
        engine_, scene_, shape, paint,
        Drawing::Manner{.box = renderer.LocalBounds(),
                        .castsShadow = renderer.CastsShadow,
                        .receivesShadow = renderer.ReceivesShadow,
                        .bones = isSkinned ? SkinnedMeshRenderer::kMaxBones : 0});
    singles_.push_back(slot);
}

void Things::Follow(Thing& thing, MeshRenderer& renderer, const Eye& eye) {
    Show(*thing.drawing, thing.box, thing.layer, renderer.NearDistance, eye);
    if (!renderer.IsSeen() && DistanceTo(thing.box, eye.at) > kBendDistance) return;
    if (const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer))
        thing.drawing->Bend(skinned->Skinning());
    if (thing.shaper && !std::ranges::equal(thing.weights, renderer.Shapes())) {
        thing.weights.assign(renderer.Shapes().begin(), renderer.Shapes().end());
        MeshData bent = *thing.mesh;
        thing.shaper->Shape(thing.weights, bent);
        thing.drawing->shape->Update(bent);
    }
}

void Things::Show(Drawing& drawing, const Bounds& box, int layer, float nearDistance,
                  const Eye& eye) {
    const float distance = DistanceTo(box, eye.at), most = eye.distance[size_t(layer)];
    if (most > 0 && distance > most)
        drawing.Hide();
    else
        drawing.Show(distance < nearDistance, distance < kShadowDistance);
}
