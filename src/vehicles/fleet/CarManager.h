// The town's vehicles: where they stand, which are the player's, their colours, and their way home.
//   CarManager::Instance()->CarRepair(car, true);   // as good as new, and back in its place
#pragma once

#include "core/Manager.h"
#include "math/Vec.h"
#include "persistence/saves/SaveKeeper.h"
#include "vehicles/fleet/CarKinds.h"
#include "vehicles/fleet/Parking.h"

#include <map>
#include <string>

class CarManager : public ManagerOf<CarManager>, public SaveKeeper {
public:
    std::vector<Ref<Object>> PatrolCars, MyCars, MobCars, MobBike;
    Ref<Object> SpotLight; // one for all: it hangs on the car that is driven
    Ref<Object> RepairShopPoint, RepairShopCarParkingPoint;

    void ParkAll(); // those that the player wants
    void AddCar(CarType type, Object& vehicle);

    void CarRepair(Object& vehicle, bool ResetPos);
    void ResetMyCars();
    void ResetMyCars(size_t num);
    void RepairDrivingCar(); // and leaves it at the repair shop

    void HangSpotLight(Object* car); // none: it is kept here
    void SaveColor(const Object& vehicle);

    void Frame() override; // the town's own are there as the player has chosen
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    std::vector<Ref<Object>>* ListOf(CarType type);
    void ShowColor(const Object& vehicle) const;

    Ref<Object> townCars_;               // all that nobody owns
    std::map<std::string, Vec3> colors_; // of those that were painted, by name
};

// What somebody drives, or nothing.
Object* VehicleOf(const Object& driver);
bool HasSiren(const Object& driver); // otherwise it has a horn
void LeaveVehicle(Object& vehicle);  // everybody in it
void GetOutOfCar(const Object& who); // whoever drives one, with everybody in it
