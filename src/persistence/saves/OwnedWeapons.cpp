/*
 * Keeps the weapons of the playable characters in the saved game, and gives a hint or a reward as
 * the town starts. Save writes one list of amounts for each weapon type, with one entry per
 * character in the order of System().ChangeCharacter; Load relies on the same order to find the
 * owners again. AmountOf adds up what Give has split between the clip and the reserve.
 */
#include "persistence/saves/OwnedWeapons.h"

#include "characters/ModelKinds.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/trophies/TrophyManager.h"
#include "kit/characters/items/Inventory.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr std::string_view kOfDealer[] = {"AssaultRifle", "Pistol", "Shotgun", "SniperRifle",
                                          "RocketLauncher"};

constexpr float kHint = 6; // seconds

Inventory* InventoryOf(int CharaNum) {
    const Ref<Object>& one = System().ChangeCharacter[size_t(CharaNum)];
    return one ? one->Get<Inventory>() : nullptr;
}

int Players() { return int(System().ChangeCharacter.size()); }

// "Pistol" is kept as "HasPistol", but "Shotgun" as "HasShotGun". Save and Load both take the name
// from here, and with another spelling the values saved so far would no longer be found.
std::string SavedName(const ItemType& weapon) {
    return "Has" + (weapon.name == "Shotgun" ? "ShotGun" : weapon.name);
}

// Fills the clip first and puts the rest in reserve: with a clip of 8, an amount of 20 becomes 8
// and 12, and an amount of 5 becomes 5 and 0. The endless amount goes into the reserve
// undiminished, since less than kEndless would no longer equal the mark.
void Give(Inventory& inventory, const ItemType& weapon, int amount) {
    const int loaded = std::min(weapon.clip, amount);
    const bool isEndless = amount == Inventory::kEndless;
    inventory.SetItemCount(weapon, loaded, isEndless ? amount : amount - loaded);
}

} // namespace

std::vector<std::shared_ptr<const ItemType>> OwnedWeapons::Kinds() {
    std::vector<std::shared_ptr<const ItemType>> weapons;
    for (int i = 0; i < Players(); ++i) {
        const Inventory* inventory = InventoryOf(i);
        if (!inventory || !inventory->Types) continue;
        for (const auto& type : inventory->Types->All())
            if (type->kind != ItemKind::Ammunition && !type->IsBareHands()) weapons.push_back(type);
        // The first inventory that knows its types speaks for everybody; the others are not asked.
        break;
    }
    return weapons;
}

// kNone means the weapon is not there at all, while 0 means it is held without a round left.
// Callers therefore test for >= 0.
int OwnedWeapons::AmountOf(const ItemType& weapon, int CharaNum) {
    const Inventory* inventory = InventoryOf(CharaNum);
    if (!inventory || !inventory->Has(weapon)) return kNone;
    return inventory->GetItemCount(weapon, true) + inventory->GetItemCount(weapon, false);
}

bool OwnedWeapons::CheckWeaponShop() {
    const auto weapons = Kinds();
    for (int i = 0; i < Players(); ++i) {
        const Ref<Object>& one = System().ChangeCharacter[size_t(i)];
        // One character in these clothes is enough, with or without a weapon.
        if (one && Wears(*one, "Keikan")) return true;
        for (const auto& weapon : weapons)
            if (std::ranges::count(kOfDealer, weapon->name) && AmountOf(*weapon, i) >= 0)
                return true;
    }
    return false;
}

void OwnedWeapons::Save(SavedGame& game) const {
    for (const auto& weapon : Kinds()) {
        std::vector<int> amounts;
        // Those without the weapon get an entry too, kNone, so that the index stays that of the
        // character.
        for (int i = 0; i < Players(); ++i) amounts.push_back(AmountOf(*weapon, i));
        game.Save(SavedName(*weapon), amounts);
    }
}

void OwnedWeapons::Load(SavedGame& game) {
    for (const auto& weapon : Kinds()) {
        std::vector<int> amounts;
        // Whatever is below kNone is raised to it: {-5, 12} becomes {-1, 12}, which LoadInto then
        // notes as damage.
        game.LoadInto(SavedName(*weapon), amounts, [](std::vector<int>& all) {
            for (int& amount : all) amount = std::max(amount, kNone);
        });
        // The saved list may be shorter or longer than the present row of characters, so only the
        // part they share is used. An entry of kNone gives nothing, and takes nothing away either.
        for (int i = 0; i < std::min(Players(), int(amounts.size())); ++i)
            if (Inventory* inventory = InventoryOf(i); inventory && amounts[size_t(i)] >= 0)
                Give(*inventory, *weapon, amounts[size_t(i)]);
    }
}

void OwnedWeapons::Started() {
    if (FindWarpPoint("warp.gang_office")) After(1, &OwnedWeapons::MesWeaponHimawariInvoke);
    const auto* trophies = TrophyManager::Instance();
    if (trophies && trophies->MissionCheck(Trophy::ID::MomogumiInside)) GiveBeamLaunchers();
}

void OwnedWeapons::GiveBeamLaunchers() {
    for (int i = 0; i < Players(); ++i) {
        Inventory* inventory = InventoryOf(i);
        const auto beam =
            inventory && inventory->Types ? inventory->Types->Find("BeamLauncher") : nullptr;
        // A launcher is found only through an inventory, so this test covers the missing inventory
        // as well.
        if (beam) Give(*inventory, *beam, Inventory::kEndless);
    }
}

void OwnedWeapons::MesWeaponHimawariInvoke() {
    constexpr const char* hint = "武器が必要なら【ひまわり組】に行こう！  [MENU]→[場所移動]";
    const Object& player = *System().m_Character;
    const bool isForChildren = LooksLikeChild(player) || IsIn("Kindergarten", player.Position());
    // The weapons are looked at when the hint is due, not when it was scheduled, so one received
    // in between counts.
    if (!isForChildren && !CheckWeaponShop())
        System().messages->MessageAdd(Localize::FindKey(hint), kHint);
}
