/*
 * Tells the leaves' material each frame how far it is from the eye to whoever the camera follows.
 * Once the eye has moved 3 metres, it also gathers the trees within 32 metres and, if they are
 * others than before, builds their single mesh anew. Both halves need a main camera; without one
 * the last grove stays.
 */
#include "kit/models/RoundTrees.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/ForPhoto.h"
#include "kit/vehicles/VehicleCameraController.h"

namespace {

constexpr float kNear = 32, kStep = 3; // metres
constexpr float kBreast = 1, kArm = 0.6f, kFine = 0.05f;

// From far above, the whole wood would be bare.
bool FollowsVehicle(const Object& eye) {
    const auto* view = eye.Get<VehicleCameraController>();
    return view && view->IsEnabled() && view->mode != VehicleCameraController::OrbitFar;
}

} // namespace

void RoundTrees::StepAside(const Camera& camera) const {
    const auto* view = camera.object->Get<CameraController>();
    const bool follows = view && view->Anchor() &&
                         (view->IsEnabled() || FollowsVehicle(*camera.object) || IsForPhoto());
    const Vec3 seen = follows ? view->Anchor()->Position() + Vec3{0, kBreast, 0} : Vec3{};
    // Measured to a point 1 metre above the anchor, less 0.6. Steps of 5 centimetres spare the
    // material tiny changes: 4.63 metres away leave 4.03, which rounds to 4.05. With nobody to
    // follow it is 0.
    const float away = follows ? Distance(camera.object->Position(), seen) - kArm : 0;
    const float free = std::max(std::round(away / kFine) * kFine, 0.f);
    const float aside = IsForPhoto() ? -free : free;
    if (Leaves->Number("_Aside") != aside) Leaves->Set("_Aside", aside);
}

void RoundTrees::LateFrame() {
    const Camera* camera = Game::Instance().visibility.Main();
    if (camera) StepAside(*camera);
    // lookedFrom_ starts so far off that the first frame with a camera gets past this.
    if (!camera || Distance(camera->object->Position(), lookedFrom_) < kStep) return;
    lookedFrom_ = camera->object->Position();
    std::vector<size_t> near;
    for (size_t i = 0; i < Trees.size(); ++i)
        if (Distance(Trees[i].at, lookedFrom_) < kNear) near.push_back(i);
    // Indices are gathered in rising order, so equal lists mean the same trees, and the mesh can
    // stay.
    if (near == shown_) return;
    shown_ = std::move(near);
    // Goes before the return for an empty list, or the old grove would stay behind where no trees
    // are near.
    if (grove_) grove_->Destroy();
    if (shown_.empty()) return;
    art::Mesh grove;
    for (const size_t i : shown_) art::town::AddTree(grove, Kinds[size_t(Trees[i].kind)], Trees[i]);
    grove_ = object->AddChild("Round trees");
    grove_->Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(std::make_shared<MeshData>(std::move(grove)));
        renderer.SetMaterial(Leaves);
    });
}
