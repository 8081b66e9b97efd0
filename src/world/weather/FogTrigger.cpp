#include "world/weather/FogTrigger.h"

#include "core/SystemManager.h"
#include "engine/physics/Collider.h"
#include "world/Daylight.h"

namespace {

constexpr float kReach = 12; // metres around the volume

} // namespace

void FogTrigger::Stays(Object&) {
    m_light->IsPitchDark = FogON;
    SetEnabled(FogON);
}

// Who travels away, or becomes somebody else, passes no volume that would lift the fog.
void FogTrigger::Frame() {
    const Bounds box = object->Get<Collider>()->Bounds();
    if (Bounds{box.lo - Vec3{kReach}, box.hi + Vec3{kReach}}.Has(System().cPos)) return;
    m_light->IsPitchDark = false;
    SetEnabled(false);
}
