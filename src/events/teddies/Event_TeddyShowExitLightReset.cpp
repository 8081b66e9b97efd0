#include "events/teddies/Event_TeddyShowExitLightReset.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/music/Music.h"

void Event_TeddyShowExitLightReset::LightReset() {
    Lighting& lighting = *System().lighting;
    if (!lighting.LightChanged()) return;
    lighting.LightReset(1);
    lighting.SpotLightUnVisible();
    System().music->PlayOn();
}
