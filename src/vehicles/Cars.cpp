/*
 * Registers a builder for each car among the machines, which runs when a car of that path is
 * wanted. BuildCar makes the model first, and the helpers after it look up named nodes in it for
 * health, seats, stretcher and water jet. A part whose node is missing is left out or falls back
 * to the car itself, so one builder serves every model.
 */
#include "vehicles/Cars.h"

#include "actions/SleepObject.h"
#include "actions/SleepTrigger.h"
#include "actions/combat/ImpulseTrigger.h"
#include "art/machines/Machines.h"
#include "core/light/FootShadows.h"
#include "engine/objects/Resources.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/models/Models.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/CarHealth.h"
#include "vehicles/CarSitPoint.h"
#include "vehicles/VehicleTireEffects.h"
#include "vehicles/police/AgentPolice.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/ramming/KnockOver.h"

namespace {

using enum VehicleTireEffects::SeatType;

// The order decides, because the search stops at the first word found in the path. The empty word
// is found in any path, so it has to stay last, and thanks to it the search always ends on an
// entry. "Scene/RaceCar3" gives Sports, and "Car/Car_SUV" falls through to Sedan.
constexpr struct Kind {
    std::string_view word; // in the path; the first one counts
    VehicleTireEffects::SeatType seats;
} kKinds[] = {{"Sports", Sports},   {"RaceCar3", Sports}, {"RaceCar4", Sports},
              {"Keitora", Keitora}, {"MiniBan", Miniban}, {"KyukyuSya", Miniban},
              {"Syoubou", Miniban}, {"Compact", Compact}, {"RaceCar0", Compact},
              {"", Sedan}};

VehicleTireEffects::SeatType SeatsOf(std::string_view path) {
    return std::ranges::find_if(
               kKinds,
               [&](const Kind& kind) { return path.find(kind.word) != std::string_view::npos; })
        ->seats;
}

constexpr std::string_view kOnCall = "Scene/PatoCar(AI)";
constexpr float kSturdy = 200; // twice what a person bears, or a few toy arrows would wreck it

void AddHealth(Object& car) {
    car.Add<CarHealth>([&](CarHealth& health) {
        health.m_MaxHealth = kSturdy;
        // Nodes the model lacks leave these empty, and the effects then show on the car itself.
        health.DamageSmokeTrm = car.Below("DamageSmokeTrm");
        health.DamageFireTrm = car.Below("DamageFireTrm");
        health.BrokenFireTrm = car.Below("BrokenFireTrm");
        // The kind comes from the car's name, not its path. A car that FindParked does not know
        // keeps None, so its wreck is hidden in time like any that is not MyCar.
        if (const ParkedVehicle* own = FindParked(car.name)) health.cartype = own->kind;
    });
}

void AddStretcher(Object& car) {
    // The bed's node decides whether the car has a stretcher; such a model needs a "Reach" node as
    // well.
    Object* bed = car.Below("SleepPosition");
    if (!bed) return;
    car.Add<SleepObject>([&](SleepObject& stretcher) {
        stretcher.SleepPosition = *bed;
        stretcher.IsKinematicON = stretcher.ParentSet = true;
        stretcher.ColliderON = false;
    });
    car.Below("Reach")->Add<SleepTrigger>([&](SleepTrigger& beside) {
        // The SleepObject has to be on the car by now, since it is fetched from there.
        beside.m_SleepObject = car.Get<SleepObject>();
        beside.IsStretcher = true;
    });
}

// It pushes away whoever it hits, and they know who drives.
void AddWaterJet(Object& car) {
    // DriveVehicle finds this trigger below the car and enters the driver as its attacker.
    if (Object* jet = car.Below("WaterJet"))
        jet->Add<ImpulseTrigger>([](ImpulseTrigger& water) {
            water.AttackEnemy = true;
            water.AttackPlayer = false;
        });
}

void BuildCar(Object& car, const std::string& path, Models& models) {
    // Has to be first: everything below searches the nodes that this creates.
    models.Build(car, art::BuildMachine(path));
    AddVehicleParts(car);
    AddVehicleSeats(car, false);
    AddHealth(car);
    AddStretcher(car);
    AddWaterJet(car);
    car.Add<CarAttack>();
    car.Add<KnockOver>();
    VehicleTireEffects::AddTo(car).seatType = SeatsOf(path);
    if (auto* paint = car.Get<MaterialChangeColorInfo>()) paint->MakeInstance = true;
    if (path == kOnCall) AgentPolice::AddTo(car);
    FootShadow::AddBelow(car);
}

} // namespace

void RegisterCars(Resources& resources, Models& models) {
    for (const art::Machine& machine : art::Machines()) {
        const std::string path = machine.path;
        // Motorbikes can lie under the same paths and are sorted out by their name just below.
        const bool isCar =
            path.starts_with("Car/") || path.starts_with("Scene/RaceCar") || path == kOnCall;
        if (isCar && path.find("Motorbike") == std::string::npos)
            resources.Register(path, [&, path](Object& car) { BuildCar(car, path, models); });
    }
}
