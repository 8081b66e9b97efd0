#include "vehicles/race/CameraScript.h"

#include "engine/Game.h"
#include "kit/vehicles/VehicleCameraController.h"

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
    if (std::exchange(followed_, target).Get() != target.Get())
        yaw_ = wantedYaw, height_ = wantedHeight;
    yaw_ += WrappedAngle(wantedYaw - yaw_) * std::min(rotationDamping * seconds, 1.f);
    height_ = Blend(height_, wantedHeight, std::min(heightDamping * seconds, 1.f));
    Vec3 eye = target->Position() - Turned({0, yaw_, 0}) * Vec3{0, 0, distance};
    eye.y = height_;
    object->SetPosition(eye);
    object->LookAt(target->Position());
}
