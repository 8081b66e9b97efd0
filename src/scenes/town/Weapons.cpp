// Where toys for fights lie ready.
#include "art/shapes/Palette.h"
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "props/weapons/WeaponManager.h"
#include "props/weapons/WeaponPickup.h"
#include "scenes/Content.h"
#include "scenes/Streaming.h"
#include "scenes/WeaponSet.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/breaking/ShieldUpTrigger.h"

namespace {

constexpr Vec3 kLevel{0, 90, 0}, kSwordLevel{0, 0, 90}; // degrees, along x

struct Lying {
    const char* weapon;
    Vec3 at, angles;
};
using AllLying = std::vector<Lying>;

// They come and go with the rooms around them.
void LayOut(Object& volume, const std::string& path, const AllLying& weapons,
            const std::shared_ptr<const ItemTypes>& types) {
    // The builder owns copies of the list and of the shared pointer, because the parameters are
    // gone once LayOut returns. A weapon for which no pickup comes back is skipped, and the others
    // are still laid out.
    Game::Instance().resources.Register(path, [weapons, types](Object& root) {
        for (const Lying& one : weapons)
            if (Object* thing = AddWeaponPickup(root, *types, one.weapon, one.at))
                thing->SetLocalAngles(one.angles);
    });
    Stream(volume, {{path, {}}});
}

// Whoever walks into it wears it.
void AddArmour(Object& root, Vec3 at) {
    // The model loses its own colliders, which leaves the volume, 0.9 metres wide and 2 high from
    // the ground up, as what one walks into. That volume is made even when there is no model to
    // show.
    Object& armour = root.AddChild("Armour", at);
    if (const Ref<Object> looks = AddProp(armour, "Scene/ArmourGold", {}, 180))
        for (Collider* part : looks->GetAllBelow<Collider>(Among::All)) part->Destroy();
    MakeVolume(armour, {0.9f, 2, 0.9f}, {0, 1, 0}).Add<ShieldUpTrigger>();
}

AllLying OfTheGang(const TownSite& site) {
    constexpr const char* kKinds[] = {"Katana",  "Pistol",       "RocketLauncher",
                                      "Shotgun", "AssaultRifle", "SniperRifle"};
    // The length of the list so far is the number of the next point: Katana lies at
    // YakuzaWeapons[0], SniperRifle at YakuzaWeapons[5]. Changing the order of the kinds therefore
    // moves them to other points, and the sword must stay first, since an empty list is what marks
    // it.
    AllLying weapons;
    for (const char* kind : kKinds) {
        const std::string point = "YakuzaWeapons[" + std::to_string(weapons.size()) + "]";
        const bool isSword = weapons.empty();
        weapons.push_back({kind, site.Point(point).Position(), isSword ? kSwordLevel : kLevel});
    }
    return weapons;
}

// The toy shelf in the player's home has what the player owns, upright side by side.
void AddToyShelf(const TownSite& site) {
    constexpr const char* kKinds[] = {"Katana",  "Pistol",       "AssaultRifle",  "SniperRifle",
                                      "Shotgun", "BeamLauncher", "RocketLauncher"};
    // The width follows from the number of kinds: seven of them make 2.94 metres. The first toy
    // stands half a step in, at 0.21, and the last at 2.73, which leaves the same 0.21 at the
    // other end.
    constexpr float kApart = 0.42f, kWidth = kApart * float(std::size(kKinds));
    Object& group = site.scene.Add("Toys");
    Object& shelf = group.AddChild("Toy shelf", site.In("home_a_living", {0.25f, 1.15f, -0.12f}));
    art::Mesh wood;
    wood.Ink(art::pal::kPaleWood).RoundBox({0, -0.45f, -0.04f}, {kWidth, 0.9f, 0}, 0.015f);
    // The ledge ends at -0.45, where the back board begins, and comes 0.22 metres further forward
    // than the board. The toys hang in front of the board at -0.14, about the middle of that
    // depth.
    wood.Ink(art::pal::kWood).RoundBox({0, -0.49f, -0.26f}, {kWidth, -0.45f, 0}, 0.015f);
    site.content.models.AddMesh(shelf, std::move(wood));
    Vec3 at{kApart / 2, 0, -0.14f};
    for (const char* kind : kKinds) {
        // This compares pointers, not text. It holds for the first entry because kind is copied
        // out of this same array; a name from elsewhere would need a real comparison of strings.
        const bool isSword = kind == kKinds[0];
        if (Object* toy = AddWeaponPickup(shelf, *site.content.itemTypes, kind, at,
                                          WeaponPickup::Shown::ToOwners))
            toy->SetLocalAngles({isSword ? 0.f : -90.f, 90, 0});
        at.x += kApart;
    }
    // The shelf starts hidden and is handed to the area of the home, whose list of shown things
    // then holds it. What each toy shows is a second condition, set by ToOwners above.
    group.SetActive(false);
    site.system.places->Areas["HomeBokuKagu"].shown.push_back(group);
}

void FitKeep(const TownSite& site) {
    Object& keep = site.Volume("ShiroNaka");
    LayOut(keep, "Area/KeepWeapons",
           {{"MagicStick", site.In("keep_3", {13.8f, 0.6f, 1.6f}), {0, 90, 15}},
            {"Syuriken", site.In("keep_3", {11.3f, 0.65f, 1.6f}), {0, 90, 0}}},
           site.content.itemTypes);
    // LayOut handles weapons alone, so the armour gets a path and a builder of its own in the same
    // volume. Its place is worked out now and kept by value, so the builder does not need the site
    // later.
    Game::Instance().resources.Register(
        "Area/KeepArmour",
        [at = site.In("keep_2", {13.7f, 0, 5.9f})](Object& root) { AddArmour(root, at); });
    Stream(keep, {{"Area/KeepArmour", {}}});
}

// On the wall, also for whoever has shot all arrows: nobody sells them.
void HangBow(const TownSite& site, Object& lying) {
    const Vec3 onWall = site.In("kyudo_hall_in", {3.75f, 1.4f, 13.37f});
    if (Object* bow = AddWeaponPickup(lying, *site.content.itemTypes, "Bow", onWall,
                                      WeaponPickup::Shown::Always))
        bow->SetLocalAngles({0, 90, 0});
}

void AddWeaponTest(const TownSite& site, Object& lying) {
    Object& set = lying.AddChild("WeaponTest", site.Point("WeaponTest").Position());
    // Switched off before the weapons are added, so that they come into a set that is already
    // inactive. The manager gets the set to keep, and its instance must exist by then.
    set.SetActive(false);
    AddWeaponSet(set, site.content);
    WeaponManager::Instance()->WeaponTest = set;
}

} // namespace

// The weapons of the gang and the keep are streamed with their volumes, while the bow, the toys
// and the test set are put into the scene at once. The named volumes and points must therefore
// exist before this call.
void FitWeapons(const TownSite& site) {
    LayOut(site.Volume("YakuzaNaka"), "Area/GangWeapons", OfTheGang(site), site.content.itemTypes);
    FitKeep(site);
    Object& lying = site.scene.Add("Weapons");
    HangBow(site, lying);
    AddToyShelf(site);
    AddWeaponTest(site, lying);
}
