/*
 * Tells whether it is night, switches lamps and hangs a spot light on a head lamp.
 */
#include "vehicles/Lamps.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/render/Light.h"

bool IsNight() {
    const auto* town = SystemManager::Instance();
    // Without a town it counts as day.
    return town && town->clock->isNight();
}

void SwitchLamp(const Ref<Object>& lamp, bool on) {
    // Models may lack a lamp, so an empty one is passed over.
    if (lamp && lamp->IsOwnActive() != on) lamp->SetActive(on);
}

void AddBeam(Object& headLamp, Vec3 at, float angle) {
    headLamp.AddChild("Beam", at, {8, 0, 0}).Add<Light>([&](Light& beam) {
        beam.Shines = Light::Kind::Spot;
        beam.Tint = 0xfff0c8;
        beam.Strength = 30;
        beam.Reach = 22;
        beam.Angle = angle;
        beam.CastsShadow = false;
    });
}
