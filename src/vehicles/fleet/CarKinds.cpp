/*
 * Holds the fixed table of the town's vehicles and finds entries in it. CarManager walks the whole
 * table to park what the settings ask for and to load colours, and looks up one entry by object
 * name when a repaired vehicle must go home. The last part of the path serves as that name, so
 * changing a path also changes the key under which a colour is saved.
 */
#include "vehicles/fleet/CarKinds.h"

#include "persistence/settings/Settings.h"

#include <algorithm>

namespace {

using enum CarType;
using S = Settings;

// Heights are those of the ground below or a little more: whatever comes is put onto it.
// Motorbikes do not fall by themselves: theirs are exact.
// clang-format off
constexpr ParkedVehicle kVehicles[] = {
    {"Car/CompactCar (White", "set.car.CompactMyCar", &S::LoadCar_CompactMyCar, MyCar, {30.35f, 0.1f, -80.39f}, 0, {30.35f, 0.1f, -80.39f}, 0},
    {"Car/Car_SportsCar1", "set.car.SportsMyCar", &S::LoadCar_SportsMyCar, MyCar, {43.39f, 0.14f, -67.59f}, 90, {43.39f, 0.14f, -67.59f}, 90},
    {"Car/Car_SUV", "set.car.SUVMyCar", &S::LoadCar_SUVMyCar, MyCar, {99.61f, 0.14f, -100.66f}, 90, {99.61f, 0.14f, -100.66f}, 90},
    {"Car/CompactCar (Blue)(Patrol)", "set.car.CompactPatrol", &S::LoadCar_CompactPatrol, MobCar, {236.65f, 0, -229.42f}, -90, {236.65f, 0, -229.42f}, -90},
    {"Car/KeitoraCar1(Patrol)", "set.car.KeitoraPatrol", &S::LoadCar_KeitoraPatrol, MobCar, {242.13f, 0, 339.68f}, -180, {242.13f, 0, 339.68f}, -180},
    {"Car/SedanCar1(Patrol)", "set.car.SedanPatrol", &S::LoadCar_SedanPatrol, MobCar, {288.2f, 0, 4.3f}, -90, {288.2f, 0, 4.3f}, -90},
    {"Car/MiniBanCar1(Patrol)", "set.car.MinivanPatrol", &S::LoadCar_MinivanPatrol, MobCar, {315.61f, 0, 339.85f}, -92.7f, {315.61f, 0, 339.85f}, -92.7f},
    {"Car/SedanCar (2)", "set.car.SedanSchool", &S::LoadCar_SedanSchool, MobCar, {111.41f, 0.43f, 28.57f}, -90, {110.41f, 0, 23.94f}, -90},
    {"Car/SedanCar (yakuza)", "set.car.SedanHimawari", &S::LoadCar_SedanHimawari, MobCar, {-33.32f, 0, 119.66f}, -180, {-33.32f, 0, 119.66f}, -180},
    {"Car/KyukyuSyaNew1Car", "set.car.Kyukyusya", &S::LoadCar_Kyukyusya, MobCar, {211.81f, 2.82f, -148.44f}, 90, {198.5f, 2.7f, -180.46f}, 90},
    {"Car/SyoubouCar (1)", "set.car.Syoubousya", &S::LoadCar_Syoubousya, MobCar, {331.63f, 4.73f, 37.89f}, 180, {331.63f, 4.73f, 37.89f}, 180},
    {"Car/PatoCar(Compact)1", "set.car.PatoCar", &S::LoadCar_PatoCar, PatrolCar, {94.12f, 0.1f, -138.06f}, 0, {94.12f, 0.1f, -138.06f}, 0},
    {"Car/Motorbike3 Original2", "set.car.BikeEV", &S::LoadCar_BikeEV, MobBike, {-12.78f, 0, 198.55f}, 180, {-12.78f, 0.14f, 198.55f}, 90},
    {"Car/Motorbike Police", "set.car.BikePolice", &S::LoadCar_BikePolice, MobBike, {84, 0, -147.62f}, 0, {84, 0.35f, -147.62f}, 0},
};
// clang-format on

} // namespace

std::string_view ParkedVehicle::Name() const {
    const std::string_view whole = path;
    // "Car/Car_SUV" gives "Car_SUV". Without a slash rfind returns npos, adding one wraps to 0,
    // and the whole path is the name.
    return whole.substr(whole.rfind('/') + 1);
}

// The table is static, so the span and pointers into it stay valid for the whole run.
std::span<const ParkedVehicle> ParkedVehicles() { return kVehicles; }

const ParkedVehicle* FindParked(std::string_view objectName) {
    const auto found = std::ranges::find_if(kVehicles, [&](const ParkedVehicle& one) {
        // The object's name need only contain the entry's, so additions before or after it do no
        // harm. The first match wins: a new entry whose name is part of another's could take its
        // place.
        return objectName.find(one.Name()) != std::string_view::npos;
    });
    // Names that are not in the table give null, which callers must check.
    return found == std::end(kVehicles) ? nullptr : found;
}
