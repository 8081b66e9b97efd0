/*
 * Lets a player dressed as a mechanic mend the broken vehicle nearest to them. The check for
 * starting stores the wreck that the start then repairs, so the one must run before the other.
 */
#include "vehicles/RepairCar.h"

#include "actions/Situation.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "kit/characters/CharacterController.h"
#include "persistence/texts/Localize.h"
#include "vehicles/CarHealth.h"
#include "vehicles/InReach.h"
#include "vehicles/fleet/CarManager.h"

RepairCar::RepairCar() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
}

bool RepairCar::CanStartAbility() {
    if (!IsPlayer() || !HasFreeHands(*object) || !Wears(*object, "Mechanic")) return false;
    wreck_ = NearestInReach<CarHealth>(*object);
    return wreck_ && wreck_->IsBroken();
}

void RepairCar::AbilityStarted() {
    Ability::AbilityStarted();
    // Set up before the early returns below, so that the ability ends whatever becomes of the
    // wreck.
    After(1, &RepairCar::AbilityStopInvoke);
    CarManager& cars = *CarManager::Instance();
    if (!wreck_) return;
    cars.CarRepair(*wreck_->object, false);
    System().messages->MessageAdd(Localize::FindKey("车已修好!"), 3);
    // Without both points the vehicle is mended where it stands, and nobody is moved.
    if (!cars.RepairShopPoint || !cars.RepairShopCarParkingPoint) return;
    const Object& parking = *cars.RepairShopCarParkingPoint;
    m_Controller->SetPosition(cars.RepairShopPoint->Position());
    m_Controller->SetRotation(parking.Rotation());
    ParkVehicle(*wreck_->object, parking.Position(), parking.Angles().y);
}
