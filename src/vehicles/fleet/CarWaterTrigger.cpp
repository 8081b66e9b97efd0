/*
 * Wrecks a living vehicle in the water as soon as its engine point is no longer above the surface.
 */
#include "vehicles/fleet/CarWaterTrigger.h"

#include "engine/physics/Collider.h"
#include "vehicles/CarHealth.h"
#include "world/water/Water.h"

namespace {

constexpr float kEngine = 0.75f;   // metres above the wheels' ground
constexpr float kTooMuch = 100000; // for any vehicle

} // namespace

void CarWaterTrigger::TriggerStay(Collider& other) {
    auto* health = other.object->tag == "Car" ? other.object->GetAbove<CarHealth>() : nullptr;
    const auto* water = object->Get<Water>();
    if (!health || !water || !health->IsAlive()) return;
    // With FogHeight 2, an upright vehicle at 1.5 has its engine at 2.25 and runs on; at 1.2 it
    // drowns.
    if (health->object->ToWorld({0, kEngine, 0}).y > water->FogHeight) return;
    health->Damage({.amount = kTooMuch, .position = object->Position()});
}
