#include "vehicles/race/CameraScript.h"

#include "engine/Game.h"
#include "kit/vehicles/VehicleCameraController.h"

namespace {

constexpr float kLens = 0.2f; // metres

} // namespace

void CameraScript::LateFrame() {
    const auto* view = object->Get<VehicleCameraController>();
    const bool isWanted = target && view && view->IsEnabled() && view->target == target &&
                          view->mode == VehicleCameraController::SmoothFollow;
    if (!isWanted) {
        followed_ = nullptr;
        return;
    }
    const float wantedYaw = target->Angles().y, wantedHeight = target->Position().y + height;
    const float seconds = Game::Instance().time.Delta;
    if (std::exchange(followed_, target).Get() != target.Get()) {
        yaw_ = wantedYaw, height_ = wantedHeight;
        arm_.Renew();
    }
    yaw_ += WrappedAngle(wantedYaw - yaw_) * std::min(rotationDamping * seconds, 1.f);
    height_ = Blend(height_, wantedHeight, std::min(heightDamping * seconds, 1.f));
    const Vec3 at = target->Position(); // from above it, so that barriers are not in the way
    object->SetPosition(arm_.Stretch({.from = {at.x, height_, at.z},
                                      .look = Turned({0, yaw_, 0}),
                                      .offset = {0, 0, -distance},
                                      .radius = kLens,
                                      .ignored = target.Get()},
                                     seconds));
    object->LookAt(at);
}
