#include "world/water/UnderwaterFog.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "world/water/Water.h"

namespace {

constexpr Color kByDay = 0x2fa4c8, kByNight = 0x123a5e;
constexpr float kThickness = 2.5f; // a twelfth of the light gets as far as one sees

} // namespace

// The daylight sets the air anew each frame, so there is nothing to switch back.
void UnderwaterFog::LateFrame() {
    Visibility& world = Game::Instance().visibility;
    if (!System().controls->SwimModeNow() || !world.Main()) return;
    const Water* water = Water::At(world.Main()->object->Position());
    if (!water || water->DontSwim) return;
    Environment& air = world.environment;
    air.fog = air.horizon = air.ground = Mixed(kByDay, kByNight, air.night);
    air.fogDensity = kThickness / water->FogDistance;
    air.fogFrom = 0;
    air.cloud = air.banks = 0;
    air.fogMost = air.veil = 1;
}
