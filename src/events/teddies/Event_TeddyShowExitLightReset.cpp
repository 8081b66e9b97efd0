#include "events/teddies/Event_TeddyShowExitLightReset.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/music/Music.h"

// Whoever travels away has daylight at once, while the show's spotlight and music still go on.
void Event_TeddyShowExitLightReset::LightReset() {
    Lighting& lighting = *System().lighting;
    const bool isLit = lighting.SpotLightShow && lighting.SpotLightShow->IsActive();
    if (!lighting.LightChanged() && !isLit) return;
    lighting.LightReset(1);
    lighting.SpotLightUnVisible();
    System().music->PlayOn();
}
