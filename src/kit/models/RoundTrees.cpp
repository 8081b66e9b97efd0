#include "kit/models/RoundTrees.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"

namespace {

constexpr float kNear = 32, kStep = 3; // metres

} // namespace

void RoundTrees::LateFrame() {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || Distance(camera->object->Position(), lookedFrom_) < kStep) return;
    lookedFrom_ = camera->object->Position();
    std::vector<size_t> near;
    for (size_t i = 0; i < Trees.size(); ++i)
        if (Distance(Trees[i].at, lookedFrom_) < kNear) near.push_back(i);
    if (near == shown_) return;
    shown_ = std::move(near);
    if (grove_) grove_->Destroy();
    if (shown_.empty()) return;
    art::Mesh grove;
    for (const size_t i : shown_) {
        const auto& [at, yaw, size, kind] = Trees[i];
        grove.Add(Kinds[size_t(kind)], art::Move(at) * art::Turn(yaw) * Mat4::Scaling(Vec3{size}));
    }
    grove_ = object->AddChild("Round trees");
    grove_->Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(std::make_shared<MeshData>(std::move(grove)));
        renderer.SetMaterial(Leaves);
    });
}
