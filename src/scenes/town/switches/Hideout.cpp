#include "art/shapes/Chance.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/models/Opening.h"
#include "kit/services/Volumes.h"
#include "npc/senses/StopArea.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/town/TownSite.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/movers/LaserPulse.h"
#include "world/switches/EventWarpTrigger.h"
#include "world/switches/HideoutView.h"
#include "world/switches/LaserHint.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

using enum ActionSwitchType;

constexpr float kFloor = 60.4f;

// One bars the corridor and is switched in the hall; the other bars the boss's room and is
// switched in the store.
constexpr struct Barrier {
    const char* name;
    ActionSwitchType kind;
    Vec3 gate;
    float gateYaw;
    Vec3 post;
    float postYaw;
} kBarriers[] = {
    {"Laser switch 1", Momogumi_1F_Laser, {284.3f, kFloor, 522}, -90, {318, kFloor, 522}, 90},
    {"Laser switch 2", Momogumi_2F_Laser, {273, kFloor, 524.7f}, 0, {277, kFloor, 505}, 180},
};

void AddBeam(Object& lasers, Models& models, float y) {
    art::Mesh mesh;
    mesh.Ink(0xff2030).Rod({0, 0, -1.5f}, {0, 0, 1.5f}, 0.5f, 0.5f, 8, false);
    Object& beam = lasers.AddChild("Beam", {0, y, 0}, {0, 90, 0});
    models.AddMesh(beam, std::move(mesh), Look::Unlit).IsStatic = false;
    beam.Add<LaserPulse>([](LaserPulse& pulse) {
        pulse.m_MinWidth = 0.03f;
        pulse.m_MaxWidth = 0.07f;
        pulse.m_PulseSpeed = 0.08f;
    });
}

Object& Arm(Object& gate, Models& models) {
    Object& lasers = *gate.Child("Lasers");
    lasers.Add<NavSurface>().Area = NavSurface::kLeftOut;
    Object& before = AddZone(lasers, "Before the lasers", {0, 1, 0}, {3, 2, 1.8f});
    before.Add<StopArea>();
    before.Add<LaserHint>();
    for (float y = 0.25f; y < 2.6f; y += 0.32f) AddBeam(lasers, models, y);
    lasers.AddChild("Glow", {0, 1.3f, -0.5f}).Add<Light>([](Light& light) {
        light.Tint = 0xff2030;
        light.Strength = 3;
        light.Reach = 5;
    });
    return lasers;
}

Object& AddSparks(Object& post) {
    Object& sparks = post.AddChild("Sparks", {0, 1.1f, 0});
    sparks.SetActive(false);
    sparks.Add<ParticleSystem>([](ParticleSystem& its) {
        its.PlaysByItself = its.Loops = false;
        its.Rate = 0, its.Burst = 40;
        its.Spread = 60, its.Speed = 3, its.Gravity = 5;
        its.Form = ParticleSystem::Shape::Star;
        its.StartColor = 0x80ff90, its.EndColor = 0xffe060;
    });
    return sparks;
}

void AddBarrier(Object& to, Models& models, const Barrier& barrier) {
    Object& gate = *AddProp(to, "Scene/LaserGate", barrier.gate, barrier.gateYaw);
    Object& reach =
        AddSwitchPost(to, barrier.name, "Scene/SwitchLaser", barrier.post, barrier.postYaw);
    Object& post = *reach.Parent();
    reach.Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
        its.Atype = barrier.kind;
        its.gobj = {Arm(gate, models), post.Child("Button"), gate.Child("Free"),
                    post.Child("Free")};
        if (barrier.kind == Momogumi_2F_Laser) its.gobj.push_back(AddSparks(post));
    });
}

void AddDoor(Object& door, const char* name, ActionSwitchType kind, Object& to) {
    AddReach(door, name).Add<EventWarpTrigger>([&](EventWarpTrigger& its) {
        its.etype = kind;
        its.To = to;
    });
}

// The roof has no stairs: its door leads back in.
void AddDoors(Object& to, const TownSite& site) {
    Object& inside = site.Point("WarpPointMomogumiInside");
    AddDoor(to.AddChild("Front door", {294.2f, 27.3f, 503.45f}, {0, 90, 0}), "Hideout entrance",
            MomogumiDungeonEnter, inside);
    AddDoor(site.Place("Hideout door 1"), "Hideout exit 1", MomogumiDungeonExit1,
            to.AddChild("Yard", {291.0354f, 27.29225f, 503.4462f}, {0, -90, 0}));
    AddDoor(site.Place("Hideout door 2"), "Hideout exit 2", MomogumiDungeonExit2,
            to.AddChild("Roof", {299.81f, 48.64f, 510.95f}, {0, -90, 0}));
    AddDoor(*AddProp(to, "Scene/HideoutRoofDoor", {304, 48.5f, 510.95f}, 90), "Roof entrance",
            MomogumiDungeonEnter, inside);
}

// Whoever flies there sees what they bump against, and whoever lands there stands on it.
Object& AddCloud(Object& to, Models& models) {
    constexpr float kApart = 5.8f, kWidth = 8, kFlat = 0.45f; // metres; of its width
    constexpr Vec3 kFrom{255, 65.6f, 500}, kTo{325, 65.6f, 545};
    art::Mesh mesh;
    mesh.Ink(0xfff6fb);
    art::Chance dice(9);
    for (float x = kFrom.x; x <= kTo.x; x += kApart)
        for (float z = kFrom.z; z <= kTo.z; z += kApart) {
            const float width = kWidth * dice.Between(1, 1.4f), height = width * kFlat;
            const Vec3 aside{dice.Between(-1, 1), dice.Between(0, 0.2f), dice.Between(-1, 1)};
            mesh.Ball(Vec3{x, kFrom.y - height, z} + aside, {width, height, width}, 12, 7);
        }
    Object& cloud = to.AddChild("Cloud");
    models.AddMesh(cloud, std::move(mesh)).CastsShadow = false;
    cloud.Add<NavSurface>().Area = NavSurface::kLeftOut;
    cloud.Add<BoxCollider>([&](BoxCollider& top) { // the rooms' roof is smaller
        constexpr float kThick = 0.4f;
        top.Center = (kFrom + kTo) / 2 - Vec3{0, kThick / 2, 0};
        top.Size = kTo - kFrom + Vec3{0, kThick, 0};
    });
    return cloud;
}

Object& AddInside(Object& to, const TownSite& site) {
    Object& inside = to.AddChild("Inside");
    inside.SetActive(false);
    Object& rooms = site.Volume("HideoutRooms");
    auto& view = rooms.Add<HideoutView>();
    view.Inside = inside;
    view.Outside = AddCloud(to, site.content.models);
    return inside;
}

} // namespace

void AddHideout(Object& to, const TownSite& site) {
    Object& hideout = to.AddChild("Hideout");
    Object& inside = AddInside(hideout, site);
    for (const Barrier& barrier : kBarriers) AddBarrier(inside, site.content.models, barrier);
    for (Opening* door : site.town.GetAllBelow<Opening>(Among::All))
        if (door->Building == "momo_inside") door->object->SetParent(&inside);
    AddDoors(hideout, site);
}
