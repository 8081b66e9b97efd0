#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/water/PoolTransformUp.h"
#include "world/water/SwimUnActive.h"
#include "world/water/UnderwaterFog.h"
#include "world/water/Water.h"

namespace {

// Metres.
constexpr float kShallow = 1.2f;
constexpr float kShins = 0.2f; // a walker's capsule begins above the water of a puddle
constexpr float kSight = 26;

void Fill(BoxCollider& box) {
    const bool isShallow = box.Size.y < kShallow;
    box.object->Add<Water>([&](Water& water) {
        water.FogHeight = box.Center.y + box.Size.y / 2;
        water.FogDistance = kSight;
        water.DontSwim = isShallow;
    });
    if (!isShallow) return;
    box.Size.y += kShins;
    box.Center.y += kShins / 2;
    box.Refresh();
}

void FitPool(const TownSite& site) {
    site.Volume("PoolTransformUp").Add<PoolTransformUp>();
    Object& steps = site.volumes.AddChild("SwimUnActive", {66, 3, 159.5f});
    steps.SetLayer(Layer::IgnoreRaycast);
    steps.Add<BoxCollider>([](BoxCollider& box) {
        box.Size = {2, 2, 5};
        box.SetTrigger(true);
    });
    steps.Add<SwimUnActive>();
}

} // namespace

void FitWaters(const TownSite& site) {
    for (BoxCollider* box : site.town.GetAllBelow<BoxCollider>(Among::All))
        if (box->object->Layer() == Layer::Water) Fill(*box);
    FitPool(site);
    site.scene.Add("Underwater fog").Add<UnderwaterFog>();
}
