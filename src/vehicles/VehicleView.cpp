#include "vehicles/VehicleView.h"

#include "core/camera/Cameras.h"
#include "engine/render/Camera.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/vehicles/VehicleCameraController.h"

namespace {

constexpr float kOnFoot = 40, kOnWheels = 50; // degrees

} // namespace

void SeeVehicle(Cameras& cameras, Object* vehicle) {
    if (!cameras.m_CameraController) return;
    Object& eye = *cameras.m_CameraController->object;
    auto* view = eye.Get<VehicleCameraController>();
    if (!view || (view->IsEnabled() && view->target == vehicle)) return;
    view->target = vehicle;
    view->SetEnabled(vehicle);
    cameras.m_CameraController->SetEnabled(!vehicle);
    eye.Get<Camera>()->FieldOfView = vehicle ? kOnWheels : kOnFoot;
    if (!vehicle) cameras.m_CameraController->ImmediatePosition();
}
