/*
 * Puts a fog trigger on two volumes of the tunnel, both with the system's light: FogON is set for
 * the inside and cleared for the mouth.
 */
#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/Daylight.h"
#include "world/weather/FogTrigger.h"

void FitTunnel(const TownSite& site) {
    Object &inside = site.Volume("fog.tunnel"), &mouth = site.Volume("fog.tunnel_out");
    for (Object* volume : {&inside, &mouth})
        volume->Add<FogTrigger>([&](FogTrigger& trigger) {
            trigger.m_light = site.system.lighting->m_light;
            trigger.FogON = volume == &inside;
        });
}
