/*
 * Makes a working lift from the openings that the town has for it: a car with lamps, a sliding
 * door and a beep, a landing door for each stop, and a row of sensors up the shaft. The car comes
 * first, because each landing refers to its EV and is entered in that EV's evDoors. The sensors
 * come after the landings, whose positions they are spaced between. Last, the shaft gets a guard
 * that knows the car and the volume "TowerLift".
 */
#include "scenes/town/Fittings.h"

#include "art/machines/Rides.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Light.h"
#include "kit/models/Opening.h"
#include "kit/services/Carrier.h"
#include "kit/services/Volumes.h"
#include "scenes/Content.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/doors/DoorOpen.h"
#include "world/lift/EVfloorUpdateTrigger.h"
#include "world/lift/EVshaft.h"

namespace {

// Rising, as AddSensors needs it. The index, not the floor, is in the mover's name: "TowerLift
// door 1" is at floor 11.
constexpr int kFloors[] = {1, 11, 20, 21}; // the last is the roof

LiftLamps LampsOf(Object& model) {
    return {model.Below("LightDown"), model.Below("LightUp"), model.Below("LightFloor")};
}

// A model at the mover's place, with a door that stays open while somebody is so near.
Object& AddWithDoor(Object& mover, Models& models, art::Model model, float near) {
    Object& made = mover.AddChild("Lift");
    models.Build(made, std::move(model));
    made.Add<Opening>([&](Opening& leaves) {
        leaves.Kind = mover.Get<Opening>()->Kind;
        leaves.DoorL = made.Below("DoorL");
        leaves.DoorR = made.Below("DoorR");
        leaves.moveXYZ = Opening::XYZ::Z;
        leaves.SlideLimit = art::kLiftDoorway / 2 - 0.03f;
        leaves.Speed = 0.8f;
    });
    made.Add<DoorOpen>().hitCheckRadius = near;
    return made;
}

EV& AddCar(Object& mover, Models& models) {
    Object& car = AddWithDoor(mover, models, art::LiftCar(), 4.5f);
    car.Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    car.Add<Carrier>();
    Shine(car.AddChild("Lamp", {0, 1.9f, 0}), 0xfff0d8, 0.5f, 3);
    DoorOpen& door = *car.Get<DoorOpen>();
    door.SoundFileName = door.SoundFileNameClose = "AutoDoor";
    door.SoundPlayerOnly = false;
    return car.Add<EV>([&](EV& ev) {
        // Fills only the part that EV has from LiftLamps and leaves its other fields alone.
        ev.LiftLamps::operator=(LampsOf(car));
        ev.Spd = 6;
        ev.SoundFileName = "ElevatorBeep";
        // A box over the sill: as wide as the doorway, and from the car's leaves to those of the
        // landing.
        ev.Threshold = {{-art::kLiftDoorway / 2, 0.05f, art::kLiftCarLeaves},
                        {art::kLiftDoorway / 2, 2, art::kLiftLandingLeaves}};
    });
}

void AddLanding(Object& mover, Models& models, int floor, EV& ev) {
    Object& landing = AddWithDoor(mover, models, art::LiftDoor(floor), 3);
    landing.Add<NavSurface>().Area = NavSurface::kLeftOut;
    // The EV gets its landings in the order of the calls, so FitTowerLift has to go up from the
    // lowest floor.
    ev.evDoors.push_back(landing.Add<EVdoor>([&](EVdoor& door) {
        door.LiftLamps::operator=(LampsOf(landing));
        door.Floor = floor;
        door.ev = ev;
        door.EVtrm = landing.Child("EVtrm");
    }));
}

void AddSensor(Object& shaft, int floor, Vec3 at) {
    Object& sensor = shaft.AddChild("Floor sensor");
    sensor.SetPosition(at + Vec3{0, 1, 0});
    MakeVolume(sensor, Vec3{0.2f}).Add<EVfloorUpdateTrigger>().floor = floor;
}

// One for each floor, also for those at which the car does not stop.
void AddSensors(Object& shaft, const std::vector<Ref<EVdoor>>& landings) {
    // The lowest floor goes alone; then each pair adds the floors above low up to high, so none
    // comes twice. Between 1 and 11, floor 2 sits a tenth of the way up; between 20 and 21 only 21
    // is added, right at the upper landing. That makes 21 sensors in all.
    AddSensor(shaft, landings[0]->Floor, landings[0]->EVtrm->Position());
    for (size_t i = 1; i < landings.size(); ++i) {
        const EVdoor &low = *landings[i - 1], &high = *landings[i];
        for (int floor = low.Floor + 1; floor <= high.Floor; ++floor)
            AddSensor(shaft, floor,
                      Blend(low.EVtrm->Position(), high.EVtrm->Position(),
                            float(floor - low.Floor) / float(high.Floor - low.Floor)));
    }
}

} // namespace

void FitTowerLift(const TownSite& site) {
    Object& shaft = site.Mover("TowerLift");
    EV& ev = AddCar(shaft, site.content.models);
    for (size_t i = 0; i < std::size(kFloors); ++i)
        AddLanding(site.Mover("TowerLift door " + std::to_string(i)), site.content.models,
                   kFloors[i], ev);
    AddSensors(shaft, ev.evDoors);
    shaft.Add<EVshaft>([&](EVshaft& guard) {
        guard.ev = ev;
        guard.Volume = "TowerLift";
    });
}
