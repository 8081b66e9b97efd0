/*
 * Binds the buttons of whoever drives to their actions once, when the component starts. Siren,
 * horn, attack and water jet look up the player's vehicle at the moment of the press and do
 * nothing without one, while the spot light and the repair shop go through CarManager.
 */
#include "vehicles/DrivingButtons.h"

#include "actions/combat/ImpulseTrigger.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "vehicles/VehicleView.h"
#include "vehicles/fleet/CarManager.h"
#include "world/sound/SoundManager.h"

namespace {

Object* Driven() {
    const Object* player = System().m_Character.Get();
    return player ? VehicleOf(*player) : nullptr;
}

} // namespace

void DrivingButtons::Started() {
    Controls& controls = *System().controls;
    controls.On("CarCameraChange", *this, &DrivingButtons::NextCameraMode);
    controls.On("Siren", *this, &DrivingButtons::SirenOrHorn);
    controls.On("CarLight", *this, &DrivingButtons::SwitchSpotLight);
    controls.On("WaterJet", *this, &DrivingButtons::SwitchWaterJet);
    controls.On("AttackCar", *this, &DrivingButtons::Shoot);
    controls.On("Repairshop", *this, &DrivingButtons::GoToRepairShop);
}

void DrivingButtons::NextCameraMode() {
    auto* view = ViewOfDriver(*System().cameras);
    if (!view) return;
    view->NextCameraMode();
    // Whoever cannot see as the driver steps once more, past the attached mode, so that the button
    // still goes round the other modes.
    if (view->mode == VehicleCameraController::Attached && !CanSeeAsDriver(*System().m_Character))
        view->NextCameraMode();
}

void DrivingButtons::SirenOrHorn() {
    // Called by name: Siren answers by switching its siren, or sounds the horn if it has none.
    if (Object* vehicle = Driven()) vehicle->Call("SireONOFF");
}

void DrivingButtons::Shoot() {
    if (Object* vehicle = Driven()) vehicle->Call("Attack");
}

void DrivingButtons::SwitchSpotLight() {
    const auto& lamp = CarManager::Instance()->SpotLight;
    if (lamp) lamp->SetActive(!lamp->IsOwnActive());
}

void DrivingButtons::SwitchWaterJet() {
    const Object* vehicle = Driven();
    // The search has to find a jet that is switched off too, or it could not be switched on again.
    const auto* jet = vehicle ? vehicle->GetBelow<ImpulseTrigger>(Among::All) : nullptr;
    if (!jet) return;
    jet->object->SetActive(!jet->object->IsOwnActive());
    if (jet->object->IsOwnActive()) SoundManager::PlaySe("Water (2)");
}

void DrivingButtons::GoToRepairShop() { CarManager::Instance()->RepairDrivingCar(); }
