/*
 * Builds the hideout: its laser barriers with their switches, the doors that warp in and out, and
 * the cloud. What belongs to the rooms hangs below one object that starts switched off, and
 * HideoutView is given both this and the cloud as its inside and outside. The entrances hang
 * outside that object, so they stay while the rooms are off.
 */
#include "art/shapes/Chance.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/models/Opening.h"
#include "kit/services/Volumes.h"
#include "npc/senses/StopArea.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/movers/LaserPulse.h"
#include "world/switches/EventWarpTrigger.h"
#include "world/switches/HideoutView.h"
#include "world/switches/LaserHint.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

using enum ActionSwitchType;

// Places on the house are measured from the first, those in the rooms from the second. The two lie
// apart, which is why doors warp.
constexpr const char *kHouse = "momo", *kRooms = "momo_inside";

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
    {"Laser switch 1", Momogumi_1F_Laser, {29.3f, 0, 22}, -90, {63, 0, 22}, 90},
    {"Laser switch 2", Momogumi_2F_Laser, {18, 0, 24.7f}, 0, {22, 0, 5}, 180},
};

// Adds one pulsing beam. The rod is drawn along z, 3 long, and its object is turned by 90 degrees
// so that it lies across the gate.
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

// Fills the gate's "Lasers" object, which its model must have. Beams, glow, zone and the bar to
// navigation all hang on this one object, so whoever switches it deals with them together.
Object& Arm(Object& gate, Models& models) {
    Object& lasers = *gate.Child("Lasers");
    lasers.Add<NavSurface>().Area = NavSurface::kLeftOut;
    // Stands on the floor, 2 high and as wide as the beams are long, and reaches 0.9 to either
    // side of them.
    Object& before = AddZone(lasers, "Before the lasers", {0, 1, 0}, {3, 2, 1.8f});
    before.Add<StopArea>();
    before.Add<LaserHint>();
    // Gives eight beams, from 0.25 up to 2.49; the next would be at 2.81, above the limit.
    for (float y = 0.25f; y < 2.6f; y += 0.32f) AddBeam(lasers, models, y);
    Shine(lasers.AddChild("Glow", {0, 1.3f, -0.5f}), 0xff2030, 3, 5);
    return lasers;
}

// Neither plays by itself nor emits steadily: it is a single burst of 40 stars, for whoever sets
// it off.
Object& AddSparks(Object& post) {
    Object& sparks = post.AddChild("Sparks", {0, 1.1f, 0});
    sparks.SetActive(false);
    sparks.Add<ParticleSystem>([](ParticleSystem& its) {
        its.PlaysByItself = its.Loops = false;
        its.Rate = 0;
        its.Burst = 40;
        its.Spread = 60;
        its.Speed = 3;
        its.Gravity = 5;
        its.Form = ParticleSystem::Shape::Star;
        its.StartColor = 0x80ff90;
        its.EndColor = 0xffe060;
    });
    return sparks;
}

void AddBarrier(Object& to, const TownSite& site, const Barrier& barrier) {
    Object& gate = *AddProp(to, "Scene/LaserGate", site.In(kRooms, barrier.gate), barrier.gateYaw);
    Object& reach = AddSwitchPost(to, barrier.name, "Scene/SwitchLaser",
                                  site.In(kRooms, barrier.post), barrier.postYaw);
    // AddSwitchPost hands back the reach, and the post with its button is the parent of that.
    Object& post = *reach.Parent();
    reach.Add<SwitchSelectTrigger>([&](SwitchSelectTrigger& its) {
        its.Atype = barrier.kind;
        // The switch gets these by position, so keep the order: lasers, button, then what is free
        // at the gate and at the post.
        its.gobj = {Arm(gate, site.content.models), post.Child("Button"), gate.Child("Free"),
                    post.Child("Free")};
        // Goes last, so the first four entries mean the same for both barriers.
        if (barrier.kind == Momogumi_2F_Laser) its.gobj.push_back(AddSparks(post));
    });
}

// Makes a door lead somewhere else: whoever uses its reach is sent to the given object, under the
// given kind of warp.
void AddDoor(Object& door, const char* name, ActionSwitchType kind, Object& to) {
    AddReach(door, name).Add<EventWarpTrigger>([&](EventWarpTrigger& its) {
        its.etype = kind;
        its.To = to;
    });
}

// The roof has no stairs: its door leads back in.
void AddDoors(Object& to, const TownSite& site) {
    // Front door and roof door share this one arrival point, and the same kind of warp.
    Object& inside = site.Point("WarpPointMomogumiInside");
    AddDoor(to.AddChild("Front door", site.In(kHouse, {-0.3f, 0, 5.45f}), {0, 90, 0}),
            "Hideout entrance", MomogumiDungeonEnter, inside);
    // The exits are doors the site already has, while the places they lead to, yard and roof, are
    // made here in the house's measure.
    AddDoor(site.Place("Hideout door 1"), "Hideout exit 1", MomogumiDungeonExit1,
            to.AddChild("Yard", site.In(kHouse, {-3.465f, -0.008f, 5.446f}), {0, -90, 0}));
    AddDoor(site.Place("Hideout door 2"), "Hideout exit 2", MomogumiDungeonExit2,
            to.AddChild("Roof", site.In(kHouse, {5.31f, 21.34f, 12.95f}), {0, -90, 0}));
    AddDoor(*AddProp(to, "Scene/HideoutRoofDoor", site.In(kHouse, {9.5f, 21.2f, 12.95f}), 90),
            "Roof entrance", MomogumiDungeonEnter, inside);
}

// Whoever flies there sees what they bump against, and whoever lands there stands on it.
Object& AddCloud(Object& hideout, Models& models, Vec3 corner) {
    constexpr float kApart = 5.8f, kWidth = 8, kFlat = 0.45f; // metres; of its width
    // Lies 5.2 above the rooms' corner and covers 70 by 45.
    const Vec3 from = corner + Vec3{0, 5.2f, 0}, to = corner + Vec3{70, 5.2f, 45};
    art::Mesh mesh;
    mesh.Ink(0xfff6fb);
    art::Chance dice(9);
    // Makes 13 by 8 balls. They stand 5.8 apart and may shift by 1 each way, so neighbours are at
    // most 7.8 apart along a row and still overlap at their smallest width of 8.
    for (float x = from.x; x <= to.x; x += kApart)
        for (float z = from.z; z <= to.z; z += kApart) {
            // A ball is 8 to 11.2 wide and flattened to 0.45 of that. Its centre sinks by its
            // height, so a bigger ball doesn't rise further out of the cloud.
            const float width = kWidth * dice.Between(1, 1.4f), height = width * kFlat;
            const Vec3 aside{dice.Between(-1, 1), dice.Between(0, 0.2f), dice.Between(-1, 1)};
            mesh.Ball(Vec3{x, from.y - height, z} + aside, {width, height, width}, 12, 7);
        }
    Object& cloud = hideout.AddChild("Cloud");
    models.AddMesh(cloud, std::move(mesh)).CastsShadow = false;
    // Keeps the cloud out of the navigation ground, so that nobody's path leads over it.
    cloud.Add<NavSurface>().Area = NavSurface::kLeftOut;
    cloud.Add<BoxCollider>([&](BoxCollider& top) { // the rooms' roof is smaller
        constexpr float kThick = 0.4f;
        // Lowered by half its thickness, so the box fills 4.8 to 5.2 above the corner and its
        // upper side is level with the cloud's top.
        top.Center = (from + to) / 2 - Vec3{0, kThick / 2, 0};
        top.Size = to - from + Vec3{0, kThick, 0};
    });
    return cloud;
}

// Makes the object for all that is only there with the rooms, and tells the view on the rooms'
// volume about it.
Object& AddInside(Object& to, const TownSite& site) {
    Object& inside = to.AddChild("Inside");
    inside.SetActive(false);
    Object& rooms = site.Volume("HideoutRooms");
    auto& view = rooms.Add<HideoutView>();
    view.Inside = inside;
    // The cloud goes below the hideout, not below Inside, or it would be switched off along with
    // the rooms.
    view.Outside = AddCloud(to, site.content.models, site.In(kRooms, {}));
    return inside;
}

} // namespace

void AddHideout(Object& to, const TownSite& site) {
    Object& hideout = to.AddChild("Hideout");
    Object& inside = AddInside(hideout, site);
    for (const Barrier& barrier : kBarriers) AddBarrier(inside, site, barrier);
    // Doors of the rooms were built with the town. Moving them below Inside makes them go on and
    // off with the rest of it.
    for (Opening* door : site.town.GetAllBelow<Opening>(Among::All))
        if (door->Building == "momo_inside") door->object->SetParent(&inside);
    AddDoors(hideout, site);
}
