#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "engine/physics/Collider.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/Daylight.h"
#include "world/weather/FogTrigger.h"
#include "world/weather/Weather.h"

void FitTunnel(const TownSite& site) {
    Object &inside = site.Volume("fog.tunnel"), &mouth = site.Volume("fog.tunnel_out");
    for (Object* volume : {&inside, &mouth})
        volume->Add<FogTrigger>([&](FogTrigger& trigger) {
            trigger.m_light = site.system.lighting->m_light;
            trigger.FogON = volume == &inside;
        });
    // The tunnel's road is part of the land, but stays dry.
    const Vec3 from = mouth.Position() + mouth.Get<BoxCollider>()->Size * Vec3{-0.5f, 0, 0.5f};
    const Vec3 to = inside.Position() + inside.Get<BoxCollider>()->Size / 2 + Vec3{0, 0, 2};
    for (const auto& material : Weather::Instance()->RainEffectMaterials)
        if (material->look == Look::Ground)
            material->Set("_Roofed", Vec4{from.x, from.z, to.x, to.z});
}
