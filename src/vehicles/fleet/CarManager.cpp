/*
 * Parks the town's vehicles, keeps lists of them by kind, repairs them and remembers their paint.
 * Vehicles are known by object name: the parking table, the colour map and the saved game share
 * that key. ParkAll creates them, AddCar lists them, and Frame shows or hides the town's cars as
 * the settings change. The free functions find what somebody drives and get people out of it.
 */
#include "vehicles/fleet/CarManager.h"

#include "actions/Aboard.h"
#include "actions/Die.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/render/Material.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/vehicles/VehicleDamage.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "vehicles/CarHealth.h"
#include "vehicles/traffic/USR_AICar.h"

namespace {

constexpr Vec3 kBehind{0, 0, -4}; // metres: room for a patient

std::shared_ptr<Material> PaintOf(const Object& vehicle) {
    const auto* info = vehicle.Get<MaterialChangeColorInfo>();
    return info && !info->m_mate.empty() ? info->m_mate[0] : nullptr;
}

// Where whoever drove the ambulance can pick them up again.
void LayDownBehind(const Object& vehicle, Object& patient) {
    const StandingRoom room(vehicle, patient, patient.Position());
    // If there is no room four metres behind, the patient stays at the present position.
    patient.Get<CharacterController>()->SetPosition(
        room.Among({&kBehind, 1}).value_or(patient.Position()));
    if (auto* glide = patient.Get<Glide>()) glide->SetEnabled(false);
    if (auto* die = patient.Get<Die>()) die->StartAbility(true);
}

} // namespace

Object* VehicleOf(const Object& driver) {
    const SitObject* seats = SeatsForCompanions(driver);
    // Seats count as a vehicle if their object has CarHealth; other seats give null.
    return seats && seats->object->Get<CarHealth>() ? seats->object.Get() : nullptr;
}

bool HasSiren(const Object& driver) {
    Object* vehicle = VehicleOf(driver);
    return vehicle && vehicle->Below("SirenSound");
}

void LeaveVehicle(Object& vehicle) {
    for (Aboard* each : vehicle.GetAllBelow<Aboard>(Among::All)) {
        if (!each->m_Active) continue;
        // The car and the health are looked up before StopAbility, while the passenger still sits
        // below the vehicle. The dead are then laid down behind it instead of being left beside a
        // door.
        const CarHealth* car = each->object->GetAbove<CarHealth>();
        const auto* health = each->object->Get<Health>();
        each->StopAbility(true);
        if (car && health && !health->IsAlive()) LayDownBehind(*car->object, *each->object);
    }
}

void GetOutOfCar(const Object& who) {
    // The car must be found before anybody leaves, because afterwards the driver no longer leads
    // to it.
    Object* car = VehicleOf(who);
    if (!car) return;
    LeaveVehicle(*car);
    car->Call("DriverIsAsked");
}

void CarManager::ParkAll() {
    townCars_ = object->AddChild("Town cars");
    const Settings& settings = SettingManager::Chosen();
    for (const ParkedVehicle& one : ParkedVehicles()) {
        if (!(settings.*one.isWanted)) continue;
        // MobCar entries get a common parent, so that Frame can switch them together. Bikes,
        // patrol cars and the player's cars hang on the manager itself and ignore that setting.
        Object& group = one.kind == CarType::MobCar ? *townCars_ : *object;
        const Ref<Object> vehicle = AddProp(group, one.path, one.at, one.yaw);
        if (!vehicle) continue;
        // FindParked, the colours and the saved game go by this name, so it must be the one from
        // the table.
        vehicle->name = one.Name();
        PutVehicle(*vehicle, one.at, one.yaw);
        if (auto* health = vehicle->Get<CarHealth>()) health->EnabledONlate();
    }
}

void CarManager::Frame() {
    if (SpotLight && !System().clock->isMidnight()) SpotLight->SetActive(false);
    const bool areWanted = SettingManager::Chosen().CarON;
    // What follows runs only when the setting differs from the present state, not in each frame.
    if (!townCars_ || townCars_->IsOwnActive() == areWanted) return;
    // People get out before the group is switched, or they would vanish with their car. Cars with
    // an enabled USR_AICar keep theirs.
    for (const auto& car : townCars_->Children()) // those who drive all day go with them
        if (const auto* own = car->Get<USR_AICar>(); !own || !own->IsEnabled()) LeaveVehicle(*car);
    townCars_->SetActive(areWanted);
}

std::vector<Ref<Object>>* CarManager::ListOf(CarType type) {
    switch (type) {
    case CarType::None:
        return nullptr;
    case CarType::MyCar:
        return &MyCars;
    case CarType::MobCar:
        return &MobCars;
    case CarType::MobBike:
        return &MobBike;
    case CarType::PatrolCar:
        return &PatrolCars;
    }
    return nullptr;
}

void CarManager::AddCar(CarType type, Object& vehicle) {
    auto* list = ListOf(type);
    // A vehicle that is already listed is not added twice.
    if (!list || std::ranges::count(*list, &vehicle, &Ref<Object>::Get)) return;
    list->emplace_back(vehicle);
    // A vehicle may be listed after the game was loaded; it gets its stored colour here. Load
    // paints those that were listed earlier.
    ShowColor(vehicle);
}

void CarManager::CarRepair(Object& vehicle, bool ResetPos) {
    if (auto* dents = vehicle.Get<VehicleDamage>()) dents->Repair();
    vehicle.SetActive(true); // it may have been taken away
    if (auto* health = vehicle.Get<CarHealth>()) {
        health->Heal(health->m_MaxHealth);
        health->EnabledONlate();
    }
    // Without ResetPos, or with a name that is not in the table, the vehicle is repaired where it
    // stands.
    const ParkedVehicle* place = ResetPos ? FindParked(vehicle.name) : nullptr;
    if (place) ParkVehicle(vehicle, place->home, place->homeYaw);
}

void CarManager::ResetMyCars() {
    for (size_t num = 0; num < MyCars.size(); ++num) ResetMyCars(num);
}

void CarManager::ResetMyCars(size_t num) {
    // The index must be below the size of MyCars; an entry whose car is gone is skipped.
    if (MyCars[num]) CarRepair(*MyCars[num], true);
}

void CarManager::RepairDrivingCar() {
    Object* vehicle = VehicleOf(*System().m_Character);
    if (!vehicle || !RepairShopCarParkingPoint) return;
    CarRepair(*vehicle, false);
    ParkVehicle(*vehicle, RepairShopCarParkingPoint->Position(),
                RepairShopCarParkingPoint->Angles().y);
}

void CarManager::HangSpotLight(Object* car) {
    if (!SpotLight) return;
    Object* lamp = car ? car->Below("SpotLight") : nullptr;
    // The local pose is kept, so the lamp sits the same way on each mount. A car without a mount
    // leaves it on the manager.
    SpotLight->SetParent(lamp ? lamp : object.Get(), Keep::Local);
    if (!car) SpotLight->SetActive(false);
}

void CarManager::ShowColor(const Object& vehicle) const {
    const auto known = colors_.find(vehicle.name);
    const auto paint = PaintOf(vehicle);
    if (paint && known != colors_.end()) paint->Set("_Color", Vec4{known->second, 1});
}

void CarManager::SaveColor(const Object& vehicle) {
    // The first material stands for the whole vehicle, here as in ShowColor.
    if (const auto paint = PaintOf(vehicle)) colors_[vehicle.name] = paint->Color("_Color").Xyz();
}

void CarManager::Save(SavedGame& game) const {
    for (const auto& [name, color] : colors_) game.Save(name, color);
}

void CarManager::Load(SavedGame& game) {
    for (const ParkedVehicle& one : ParkedVehicles()) {
        Vec3 color;
        const std::string name(one.Name());
        // A colour enters the map only if the game yields one for that name.
        if (game.LoadInto(name, color, [](Vec3&) {})) colors_[name] = color;
    }
    for (const auto* list : {&PatrolCars, &MyCars, &MobCars, &MobBike})
        for (const Ref<Object>& vehicle : *list)
            if (vehicle) ShowColor(*vehicle);
}
