/*
 * Turns the town's water boxes into water one can swim or wade in, and dresses the shore.
 * FitWaters goes through the box colliders below the town and hands those on the water layer to
 * Fill, so they must stand there before it is called. Then it equips the two pool volumes and
 * gathers moored boats and surf sounds under one Shore object.
 */
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "props/Props.h"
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

constexpr const char *kFishing = "Scene/FishingBoat", *kRowing = "Scene/RowingBoat";
constexpr struct Boat {
    const char* path;
    Vec3 at;
    float yaw;
    Color paint;
} kBoats[] = {
    {kFishing, {202, -2, -268}, 176, 0x3f8fd0},    {kFishing, {209, -2, -268.4f}, 183, 0xe5584a},
    {kFishing, {218, -2, -268}, 179, 0xfdfbf5},    {kFishing, {226, -2, -268.3f}, 185, 0x4fa39a},
    {kFishing, {234, -2, -268}, 178, 0xf2b84a},    {kFishing, {214, -2, -294}, 120, 0x3f8fd0},
    {kRowing, {765, 17.15f, 1427}, 172, 0x6fb2ea}, {kRowing, {775, 17.15f, 1426}, 190, 0xf0685a},
    {kRowing, {780, 17.15f, 1428}, 205, 0xffc23a}};

// The water's surface is read from the top of the box before a shallow box is made taller. Doing
// it afterwards would lift the fog height above the water one sees.
void Fill(BoxCollider& box) {
    const bool isShallow = box.Size.y < kShallow;
    box.object->Add<Water>([&](Water& water) {
        water.FogHeight = box.Center.y + box.Size.y / 2;
        water.FogDistance = kSight;
        water.DontSwim = isShallow;
    });
    // Raising the centre by half of what the height gains keeps the bottom in place. A box 0.6
    // high around 0 has its surface at 0.3; it becomes 0.8 high around 0.1, from -0.3 to 0.5.
    if (!isShallow) return;
    box.Size.y += kShins;
    box.Center.y += kShins / 2;
    box.Refresh();
}

void FitPool(const TownSite& site) {
    site.Volume("PoolTransformUp").Add<PoolTransformUp>();
    site.Volume("SwimUnActive").Add<SwimUnActive>();
}

void Moor(Object& moorings) {
    for (const Boat& one : kBoats) {
        Object& boat = *AddProp(moorings, one.path, one.at, one.yaw);
        Dye(boat, one.paint);
        Animator& waves = *boat.Get<Animator>();
        waves.Body = boat.GetBelow<MeshRenderer>(Among::All);
        // The start comes from the boat's x, so neighbours do not bob in step: 202 gives 0.74 and
        // 209 gives 0.33.
        waves.Play("bob", std::fmod(one.at.x * 0.37f, 1.f));
    }
}

void AddSurf(Object& shore, Vec3 at, float volume) {
    shore.AddChild("Surf", at).Add<AudioSource>([&](AudioSource& surf) {
        surf.Clip = "Waves";
        surf.Loop = surf.PlayOnEnable = true;
        surf.Volume = volume;
        surf.Near = 25;
        surf.Far = 65;
    });
}

} // namespace

void FitWaters(const TownSite& site) {
    for (BoxCollider* box : site.town.GetAllBelow<BoxCollider>(Among::All))
        if (box->object->Layer() == Layer::Water) Fill(*box);
    FitPool(site);
    Object& shore = site.scene.Add("Shore");
    Moor(shore);
    // Sources stand 80 metres apart and reach 65, so halfway between two of them, at 40, both are
    // still heard.
    for (float x = -240; x < 200; x += 80) AddSurf(shore, {x, -2, -272}, 0.5f);
    for (float x = 620; x < 880; x += 80) AddSurf(shore, {x, 17, 1440}, 0.3f); // the lake's
    site.scene.Add("Underwater fog").Add<UnderwaterFog>();
}
