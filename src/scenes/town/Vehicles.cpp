// The town's cars and motorbikes, and the places that serve them.
#include "engine/objects/Scene.h"
#include "engine/render/Light.h"
#include "props/pickups/MoneyActiveTrigger.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "vehicles/DrivingButtons.h"
#include "vehicles/fleet/CarColorChange.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/fleet/CarRepairTrigger.h"
#include "vehicles/fleet/CarWaterTrigger.h"
#include "world/water/Water.h"

namespace {

// A single lamp, made switched off and handed to the CarManager as its SpotLight.
Object& AddSpotLight(Object& vehicles) {
    Object& lamp = vehicles.AddChild("Spotlight"); // level, or bonnets hide what it lights
    lamp.Add<Light>([](Light& light) {
        light.Shines = Light::Kind::Spot;
        light.Tint = 0xfff6dc;
        light.Strength = 500;
        light.Reach = 60;
        light.Angle = 46;
    });
    lamp.SetActive(false);
    return lamp;
}

} // namespace

// Needs a PickupItemActiveManager in the scene already, and has to come before FitTraffic, which
// looks for its cars below the CarManager.
void FitVehicles(const TownSite& site) {
    Object& vehicles = site.scene.Add("Vehicles");
    CarManager& cars = vehicles.Add<CarManager>([&](CarManager& made) {
        made.SpotLight = AddSpotLight(vehicles);
        made.RepairShopPoint = site.Point("RepairShopPoint");
        made.RepairShopCarParkingPoint = site.Point("RepairShopCarParkingPoint");
    });
    vehicles.Add<DrivingButtons>();
    site.Volume("CarRepairTrigger").Add<CarRepairTrigger>();
    site.Volume("CarColorChange").Add<CarColorChange>();
    site.Volume("MoneyActiveTrigger").Add<MoneyActiveTrigger>([](MoneyActiveTrigger& roof) {
        auto& pickups = *PickupItemActiveManager::Instance();
        // Both pickups are hidden here, and the trigger keeps hold of them.
        roof.MoneyObj = pickups.Hide("carroof");
        roof.MoneyObjAfter = pickups.Hide("carroofagain");
    });
    // Only water without DontSwim gets the trigger, put on the water's own object.
    for (Water* water : site.town.GetAllBelow<Water>(Among::All))
        if (!water->DontSwim) water->object->Add<CarWaterTrigger>();
    // Comes last, when the repair points, the lamp and the triggers are all there.
    cars.ParkAll();
}
