// Where toys for fights lie ready.
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scene.h"
#include "props/weapons/WeaponManager.h"
#include "props/weapons/WeaponPickup.h"
#include "scenes/Content.h"
#include "scenes/Streaming.h"
#include "scenes/WeaponSet.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr Vec3 kLevel{0, 90, 0}, kSwordLevel{0, 0, 90}; // degrees, along x
constexpr float kGrip = 0.11f;                          // metres below a gun

struct Lying {
    const char* weapon;
    Vec3 at, angles;
    WeaponPickup::Shown shown = WeaponPickup::Shown::ToWhoHasNone;
};
using AllLying = std::vector<Lying>;

// They come and go with the rooms around them.
void LayOut(Object& volume, const std::string& path, const AllLying& weapons,
            const std::shared_ptr<const ItemTypes>& types) {
    Game::Instance().resources.Register(path, [weapons, types](Object& root) {
        for (const Lying& one : weapons)
            if (Object* thing = AddWeaponPickup(root, *types, one.weapon, one.at, one.shown))
                thing->SetLocalAngles(one.angles);
    });
    Stream(volume, {{path, {}}});
}

AllLying OfTheGang(const TownSite& site) {
    constexpr const char* kinds[] = {"Katana",  "Pistol",       "RocketLauncher",
                                     "Shotgun", "AssaultRifle", "SniperRifle"};
    AllLying weapons;
    for (const char* kind : kinds) {
        const std::string point = "YakuzaWeapons[" + std::to_string(weapons.size()) + "]";
        const bool isSword = weapons.empty();
        weapons.push_back({kind, site.Point(point).Position(), isSword ? kSwordLevel : kLevel});
    }
    return weapons;
}

// The toy shelf in the player's home has what the player owns.
void HomeWeaponSet(const TownSite& site) {
    Object& shelf = site.scene.Add("Toy shelf");
    shelf.SetActive(false);
    constexpr const char* kinds[] = {"AssaultRifle", "Pistol",         "Shotgun",     "SniperRifle",
                                     "Katana",       "RocketLauncher", "BeamLauncher"};
    Vec3 at{21, 1, -102};
    for (const char* kind : kinds) {
        if (Object* toy = AddWeaponPickup(shelf, *site.content.itemTypes, kind, at,
                                          WeaponPickup::Shown::ToOwners))
            toy->SetLocalAngles(kLevel);
        at.z -= 0.5f;
    }
    site.system.places->Areas["HomeBokuKagu"].shown.push_back(shelf);
}

} // namespace

void FitWeapons(const TownSite& site) {
    const auto& types = site.content.itemTypes;
    LayOut(site.Volume("YakuzaNaka"), "Area/GangWeapons", OfTheGang(site), types);
    LayOut(site.Volume("ShiroNaka"), "Area/KeepWeapons",
           {{"MagicStick", {-366.5f, 39.6f, 531}, {}}, {"Syuriken", {-369, 39.6f, 531}, {}}},
           types);

    Object& lying = site.scene.Add("Weapons");
    AddWeaponPickup(lying, *types, "Bow", {67, 1, 190});
    HomeWeaponSet(site);

    Object& set = lying.AddChild("WeaponTest", site.Point("WarpPointHome").Position());
    set.SetActive(false);
    AddWeaponSet(set, site.content);
    WeaponManager::Instance()->WeaponTest = set;
}
