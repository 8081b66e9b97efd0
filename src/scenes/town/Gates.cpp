/*
 * Fits the town's doors and gates with what opens them, sounds and ways through. Front doors are
 * tied to the entrance of their home, the school and castle gates get doorways of their own size,
 * and curtains with a bell hang before five shops. The openings have to exist already, since they
 * are looked up by names such as "Door sento front 0".
 */
#include "scenes/town/Fittings.h"

#include "art/machines/Rides.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/navigation/NavigationBuilder.h"
#include "kit/NavAreas.h"
#include "kit/models/Opening.h"
#include "kit/services/Volumes.h"
#include "npc/homes/Threshold.h"
#include "scenes/Content.h"
#include "scenes/town/TownSite.h"
#include "world/doors/DoorOpen.h"
#include "world/doors/Doors.h"
#include "world/doors/FrontDoor.h"
#include "world/doors/KoumonGateManager.h"

namespace {

constexpr struct ShopCurtain {
    const char *building, *words;
    Color cloth;
} kShopCurtains[] = {
    {"sento", "ゆ", 0x34508c}, {"shop_ramen", "麺", 0xc8402e}, {"shop_okonomi", "焼", 0xd9822b},
    {"eel", "う", 0x4a3a5c},   {"sushi", "寿", 0x2b3f73},
};

constexpr Vec3 kSideGates[] = {{16.5f, 1, 110}, {231.3f, 1, 110}}, kPassage{24, 3, 6}; // metres

void FitSchoolGate(Object& gate) {
    gate.Get<Opening>()->Speed = 5;
    AddDoorway(gate, 8, 4.5f);
    gate.Add<KoumonGateManager>();
}

// After school one goes home by the front gate, past the others, unless it is a long way round.
void FitSideGates(const TownSite& site) {
    for (const Vec3 gate : kSideGates) {
        Object& detour = MakeVolume(site.volumes.AddChild("Detour", gate), kPassage);
        detour.SetActive(false);
        detour.Add<NavigationArea>().area = kNavCarriageway;
        site.system.clock->NavMeshObstacleAfterSchool.emplace_back(detour);
    }
}

void FitCastleGate(Object& gate) {
    Opening& leaves = *gate.Get<Opening>();
    // Begins shut, and moves far more slowly than the school gate: 0.45 against 5.
    leaves.SetOpen(0);
    leaves.Speed = 0.45f;
    AddDoorway(gate, 7, 6);
    gate.Add<DoorOpen>([](DoorOpen& door) {
        door.SoundFileName = "DoorOpen";
        door.SoundFileNameClose = "DoorClose";
        door.hitCheckRadius = 7.5f;
    });
}

// The curtain is a child of the door, 0.3 metres before it, with its cloth 2.2 metres up. It has a
// doorway and a DoorOpen of its own, apart from those of the door behind it.
void HangBefore(Object& entrance, const ShopCurtain& kind, Models& models) {
    Object& curtain = entrance.AddChild("Shop curtain", {0, 0, 0.3f});
    models.Build(curtain.AddChild("Cloth", {0, 2.2f, 0}), art::ShopCurtain(kind.words, kind.cloth));
    AddDoorway(curtain, 1.6f, 0.8f);
    curtain.Add<DoorOpen>([](DoorOpen& door) {
        // Without the scripted animation, this DoorOpen is there for the bell.
        door.ScriptAnimationON = false;
        door.SoundFileName = "ShopBell";
    });
}

// Houses that the player enters, too. Their people go aside in the hall, where nobody sees them
// through the door.
constexpr struct {
    const char* building;
    Vec3 hall;
} kHalls[] = {
    {"home_a", {1.6f, 0, -1.5f}}, {"home_b", {1.3f, 0, -1.5f}}, {"home_c", {1.6f, 0, -1.5f}}};

// Each doorstep finds its door.
void FitFrontDoors(const TownSite& site) {
    for (FrontDoor* door : site.town.GetAllBelow<FrontDoor>(Among::All)) {
        // The building noted in the door's Opening leads to the home. The door's object is
        // switched off afterwards, but the entrance keeps its reference to it.
        site.Home(door->object->Get<Opening>()->Building).Add<HomeEntrance>().Door = *door;
        door->object->SetActive(false);
    }
    // Has to follow the loop above: the FrontDoors added here would otherwise be found by it, if
    // they lie below the town, and be switched off. These doors stay on, as the player uses them.
    for (const auto& [building, hall] : kHalls) {
        auto& entrance = site.Home(building).Add<HomeEntrance>();
        entrance.Door = site.Mover("Door " + std::string(building) + " front 0").Add<FrontDoor>();
        entrance.Hall = hall;
    }
}

} // namespace

void FitGates(const TownSite& site) {
    FitFrontDoors(site);
    FitSchoolGate(site.Mover("Gate school_fence 0"));
    FitSideGates(site);
    FitCastleGate(site.Mover("Castle gate"));
    for (const ShopCurtain& kind : kShopCurtains)
        HangBefore(site.Mover("Door " + std::string(kind.building) + " front 0"), kind,
                   site.content.models);
}
