/*
 * While the camera follows a motorbike, widens its view with speed and lets the player set the
 * bike upright again. Bike decides both: without one, the control is unavailable and the field of
 * view stays as it is.
 */
#include "vehicles/bikes/BikeCamera.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "vehicles/bikes/BikeControl.h"

namespace {

constexpr float kNarrow = 60, kWide = 90, kPerDegree = 10; // degrees, km/h
constexpr float kRests = 2;                                // seconds
constexpr float kHop = 4;                                  // metres a second

} // namespace

BikeControl* BikeCamera::Bike() const {
    const auto* view = object->Get<VehicleCameraController>();
    return view && view->IsEnabled() && view->target ? view->target->Get<BikeControl>() : nullptr;
}

void BikeCamera::Started() { System().controls->On("RestBike", *this, &BikeCamera::RestBike); }

void BikeCamera::LateFrame() {
    restTime = Approach(restTime, 0, Game::Instance().time.Delta);
    const BikeControl* bike = Bike();
    System().controls->SetAvailable("RestBike", bike);
    if (bike)
        object->Get<Camera>()->FieldOfView =
            std::clamp(bike->speed / kPerDegree + kNarrow, kNarrow, kWide);
}

// Free of whatever holds it, and ahead as the player looks.
void BikeCamera::RestBike() {
    BikeControl* bike = Bike();
    if (!bike || restTime > 0) return;
    // LateFrame counts this down, with or without a bike; until it is zero, further presses do
    // nothing.
    restTime = kRests;
    bike->PutAt(bike->object->Position(), object->Rotation());
    // Replaces the whole velocity, so the bike also loses its speed along the ground.
    bike->object->Get<RigidBody>()->SetVelocity({0, kHop, 0});
}
