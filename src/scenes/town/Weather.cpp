/*
 * Fits the tunnel for bad weather: its two volumes get fog triggers that share one light, and the
 * ground materials of the rain learn which rectangle lies under a roof.
 */
#include "world/weather/Weather.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "engine/physics/Collider.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/Daylight.h"
#include "world/weather/FogTrigger.h"

void FitWeather(const TownSite& site) {
    Object &inside = site.Volume("fog.tunnel"), &mouth = site.Volume("fog.tunnel_out");
    for (Object* volume : {&inside, &mouth})
        volume->Add<FogTrigger>([&](FogTrigger& trigger) {
            trigger.m_light = site.system.lighting->m_light;
            trigger.FogON = volume == &inside;
        });
    // The tunnel's road is part of the land.
    const Vec3 from = mouth.Get<Collider>()->Bounds().hi, to = inside.Get<Collider>()->Bounds().hi;
    // The rectangle is given as low x, low z, high x, high z. It begins where the mouth's bounds
    // end in z and goes 2 metres past those of the inside.
    const float west = inside.Get<Collider>()->Bounds().lo.x;
    for (const auto& material : Weather::Instance()->RainEffectMaterials)
        if (material->look == Look::Ground)
            material->Set("_Roofed", Vec4{west, from.z, to.x, to.z + 2});
}
