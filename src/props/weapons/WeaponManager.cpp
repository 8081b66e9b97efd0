/*
 * Makes weapons follow a changed toy mode. The "Item/" templates are released first, so that
 * inventories and pickups, which are renewed after them, draw on templates built under the new
 * option. Separately, ten seconds after the start, WeaponTest is switched on if the played
 * character's name equals WeaponTestName.
 */
#include "props/weapons/WeaponManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "kit/characters/items/Inventory.h"
#include "props/weapons/WeaponPickup.h"

namespace {

constexpr float kTestAfter = 10; // seconds

} // namespace

void WeaponManager::ChangeFunnyModeWeapon() {
    Game& game = Game::Instance();
    for (const std::string& path : game.resources.Paths())
        if (path.starts_with("Item/")) game.resources.Release(path);
    for (Inventory* inventory : game.world.FindAll<Inventory>(Among::All))
        inventory->MakeItemsAnew();
    for (WeaponPickup* pickup : game.world.FindAll<WeaponPickup>(Among::All))
        pickup->LookLikeItem();
}

void WeaponManager::Started() { After(kTestAfter, &WeaponManager::MakeWeaponTeest); }

void WeaponManager::MakeWeaponTeest() {
    const CharacterStatus* played = System().m_CharacterStatus.Get();
    if (WeaponTest && played && played->Name == WeaponTestName) WeaponTest->SetActive(true);
}
