/*
 * Switches the player's view between the camera on foot and the one for vehicles, which sit on the
 * same object. SeeVehicle() keeps just one of the two enabled, and SeeAboard() uses the one on
 * foot to circle a vehicle.
 */
#include "vehicles/VehicleView.h"

#include "characters/ModelKinds.h"
#include "core/camera/Cameras.h"
#include "engine/render/Camera.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "vehicles/bikes/RideBike.h"

namespace {

constexpr float kOnFoot = 40, kOnWheels = 50; // degrees

} // namespace

VehicleCameraController* ViewOfDriver(const Cameras& cameras) {
    const auto& eye = cameras.m_CameraController;
    return eye ? eye->object->Get<VehicleCameraController>() : nullptr;
}

void SeeVehicle(Cameras& cameras, Object* vehicle) {
    auto* view = ViewOfDriver(cameras);
    if (!view) return;
    // Cleared before the early return, because SeeAboard() leaves the vehicle camera off and
    // without a target, which looks like being on foot already.
    cameras.m_CameraController->Around = nullptr;
    if (view->IsEnabled() == bool(vehicle) && view->target == vehicle) return;
    view->target = vehicle;
    view->SetEnabled(vehicle);
    cameras.m_CameraController->SetEnabled(!vehicle);
    view->object->Get<Camera>()->FieldOfView = vehicle ? kOnWheels : kOnFoot;
    if (!vehicle) cameras.m_CameraController->ImmediatePosition();
}

void SeeAboard(Cameras& cameras, Object& vehicle) {
    // Has to come first, as it clears Around, which is set below.
    SeeVehicle(cameras, nullptr);
    cameras.m_CameraController->SetDefaultState("Default Horse");
    cameras.m_CameraController->Around = vehicle;
}

// The cat butler would see nothing but the handle bar.
bool CanSeeAsDriver(const Object& driver) {
    const auto* ride = driver.Get<RideBike>();
    return !ride || !ride->m_Active || !isCatButler(driver);
}
