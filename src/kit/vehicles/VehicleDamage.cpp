/*
 * Presses dents into copies of the panel meshes and can put the whole ones back. The first dent
 * collects the panels with their undamaged meshes. Later dents start from the mesh on show but
 * measure against the undamaged one, so they add up within a limit.
 */
#include "kit/vehicles/VehicleDamage.h"

#include "engine/render/MeshRenderer.h"

namespace {

constexpr float kReach = 0.75f, kDeepest = 0.17f; // metres
constexpr float kYields = 0.02f;                  // metres for each metre a second of the blow

// Sheet metal does not give evenly.
float Crumple(Vec3 at) { return 0.75f + 0.25f * std::sin(at.x * 31 + at.y * 43 + at.z * 37); }

} // namespace

void VehicleDamage::FindPanels() {
    for (const auto& part : object->Children())
        if (part->name == "Body" || part->name.starts_with("Door"))
            for (MeshRenderer* renderer : part->GetAll<MeshRenderer>())
                panels_.push_back({renderer, renderer->Mesh()});
}

void VehicleDamage::Dent(Vec3 point, Vec3 blow) {
    if (panels_.empty()) FindPanels();
    // A blow of 5 gives 5 * 0.02 = 0.1 m; from 8.5 on the depth stays at 0.17 m.
    const Vec3 depth = Normalize(blow) * std::min(Length(blow) * kYields, kDeepest);
    for (const Panel& panel : panels_)
        if (panel.renderer) Dent(panel, point, depth);
}

void VehicleDamage::Dent(const Panel& panel, Vec3 point, Vec3 depth) {
    MeshRenderer& renderer = *panel.renderer;
    const Vec3 middle = renderer.object->ToLocal(point);
    const Vec3 way = Inverse(renderer.object->Rotation()) * depth;
    auto dented = std::make_shared<MeshData>(*renderer.Mesh());
    bool isHit = false;
    const auto press = [&](Vec3& at, Vec3 was) {
        // Falls from 1 at the point to 0 at kReach. Half way out, 0.5 * (2 - 0.5) leaves 0.75 of
        // the depth.
        const float share = 1 - Distance(was, middle) / kReach;
        if (share <= 0) return;
        isHit = true;
        // The whole way from the undamaged place, older dents included, so that repeated blows
        // cannot exceed kDeepest.
        const Vec3 moved = at + way * (share * (2 - share) * Crumple(was)) - was;
        at = was + moved * std::min(kDeepest / std::max(Length(moved), 1e-4f), 1.f);
    };
    // Pairs vertices by index, so a new mesh has to keep the order and count of the whole one.
    for (size_t i = 0; i < dented->vertices.size(); ++i)
        press(dented->vertices[i].pos, panel.whole->vertices[i].pos);
    for (size_t i = 0; i < dented->tight.size(); ++i)
        press(dented->tight[i].pos, panel.whole->tight[i].pos);
    if (isHit) renderer.SetMesh(std::move(dented));
}

void VehicleDamage::Repair() {
    for (const Panel& panel : panels_)
        if (panel.renderer) panel.renderer->SetMesh(panel.whole);
}
