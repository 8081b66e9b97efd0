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
    Game::Instance().resources.Register(path, [weapons, types](Object& root) {
        for (const Lying& one : weapons)
            if (Object* thing = AddWeaponPickup(root, *types, one.weapon, one.at))
                thing->SetLocalAngles(one.angles);
    });
    Stream(volume, {{path, {}}});
}

// Whoever walks into it wears it.
void AddArmour(Object& root, Vec3 at) {
    Object& armour = root.AddChild("Armour", at);
    if (const Ref<Object> looks = AddProp(armour, "Scene/ArmourGold", {}, 180))
        for (Collider* part : looks->GetAllBelow<Collider>(Among::All)) part->Destroy();
    MakeVolume(armour, {0.9f, 2, 0.9f}, {0, 1, 0}).Add<ShieldUpTrigger>();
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

// The toy shelf in the player's home has what the player owns, upright side by side.
void HomeWeaponSet(const TownSite& site) {
    constexpr const char* kinds[] = {"Katana",  "Pistol",       "AssaultRifle",  "SniperRifle",
                                     "Shotgun", "BeamLauncher", "RocketLauncher"};
    constexpr float apart = 0.42f, width = apart * float(std::size(kinds));
    Object& group = site.scene.Add("Toys");
    Object& shelf = group.AddChild("Toy shelf", {20.3f, 1.5f, -101.12f});
    art::Mesh wood;
    wood.Ink(art::pal::kPaleWood).RoundBox({0, -0.45f, -0.04f}, {width, 0.9f, 0}, 0.015f);
    wood.Ink(art::pal::kWood).RoundBox({0, -0.49f, -0.26f}, {width, -0.45f, 0}, 0.015f);
    site.content.models.AddMesh(shelf, std::move(wood));
    Vec3 at{apart / 2, 0, -0.14f};
    for (const char* kind : kinds) {
        const bool isSword = kind == kinds[0];
        if (Object* toy = AddWeaponPickup(shelf, *site.content.itemTypes, kind, at,
                                          WeaponPickup::Shown::ToOwners))
            toy->SetLocalAngles({isSword ? 0.f : -90.f, 90, 0});
        at.x += apart;
    }
    group.SetActive(false);
    site.system.places->Areas["HomeBokuKagu"].shown.push_back(group);
}

} // namespace

void FitWeapons(const TownSite& site) {
    const auto& types = site.content.itemTypes;
    LayOut(site.Volume("YakuzaNaka"), "Area/GangWeapons", OfTheGang(site), types);
    LayOut(site.Volume("ShiroNaka"), "Area/KeepWeapons",
           {{"MagicStick", {-366.5f, 39.2f, 528}, {0, 90, 15}},
            {"Syuriken", {-369, 39.25f, 528}, {0, 90, 0}}},
           types);

    Game::Instance().resources.Register("Area/KeepArmour", [](Object& root) {
        AddArmour(root, {-368, 33.3f, 531});
    });
    Stream(site.Volume("ShiroNaka"), {{"Area/KeepArmour", {}}});

    Object& lying = site.scene.Add("Weapons");
    // On the wall, also for whoever has shot all arrows: nobody sells them.
    if (Object* bow =
            AddWeaponPickup(lying, *types, "Bow", {70, 1.7f, 194.62f}, WeaponPickup::Shown::Always))
        bow->SetLocalAngles({0, 90, 0});
    HomeWeaponSet(site);

    Object& set = lying.AddChild("WeaponTest", site.Point("WeaponTest").Position());
    set.SetActive(false);
    AddWeaponSet(set, site.content);
    WeaponManager::Instance()->WeaponTest = set;
}
