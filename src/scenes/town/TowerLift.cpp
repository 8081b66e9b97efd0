#include "scenes/town/Fittings.h"

#include "engine/physics/Collider.h"
#include "kit/services/Carrier.h"
#include "scenes/town/TownSite.h"
#include "world/lift/EV.h"
#include "world/lift/EVdoor.h"

namespace {

constexpr int kFloors[] = {1, 11, 20, 21}; // the last is the roof
constexpr float kWide = 2.44f, kHigh = 2.35f, kWall = 0.1f;

BoxCollider& AddBox(Object& to, Vec3 middle, Vec3 size, bool isTrigger = false) {
    return to.Add<BoxCollider>([&](BoxCollider& box) {
        box.Center = middle;
        box.Size = size;
        box.SetTrigger(isTrigger);
    });
}

EV& FitCar(Object& car) {
    constexpr float side = kWide / 2, y = kHigh / 2;
    for (const float x : {-side, side}) AddBox(car, {x, y, 0}, {kWall, kHigh, kWide});
    AddBox(car, {0, y, side}, {kWide, kHigh, kWall});
    AddBox(car, {0, kHigh, 0}, {kWide, kWall, kWide});
    EV& ev = car.Add<EV>();
    ev.Barrier = AddBox(car, {0, y, -side}, {kWide, kHigh, kWall});
    // Not in the doorway: who stands at a landing is not taken along.
    AddBox(car, {0, y, 0.1f}, {kWide, kHigh, kWide - 0.2f}, true);
    car.Add<Carrier>();
    return ev;
}

} // namespace

void FitTowerLift(const TownSite& site) {
    EV& ev = FitCar(site.Mover("TowerLift"));
    for (size_t i = 0; i < std::size(kFloors); ++i) {
        Object& landing = site.Mover("TowerLift door " + std::to_string(i));
        AddBox(landing, {0, 1, -1}, {3, 2, 1.8f}, true);
        EVdoor& door = landing.Add<EVdoor>();
        door.Floor = kFloors[i];
        door.ev = ev;
        ev.evDoors.push_back(door);
    }
}
