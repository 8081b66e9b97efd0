#include "npc/fights/Arms.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/MeleeWeapon.h"
#include "npc/CharacterAI.h"

namespace {

using Types = std::vector<std::shared_ptr<const ItemType>>;

constexpr float kWaist = 0.2f;                 // metres, of the foe
constexpr float kFar = 23, kFarForSniper = 70; // metres
constexpr float kEyes = 1.5f;                  // metres
constexpr uint32_t kHides = Layer::kGround & ~Layer::Bit(Layer::LooseProp);

// The first one counts: nobody takes long to choose.
const ItemType* WeaponOf(const CharacterAI& ai) {
    const auto* inventory = ai.object->Get<Inventory>();
    if (!inventory) return nullptr;
    Types own;
    inventory->GetAvailableItems(own);
    const auto weapon = std::ranges::find_if(own, [](const auto& type) {
        return type->kind == ItemKind::Primary && !type->IsBareHands();
    });
    return weapon == own.end() ? nullptr : weapon->get();
}

const MeleeWeapon* BladeOf(const CharacterAI& ai) {
    const auto* inventory = ai.object->Get<Inventory>();
    const Item* item = inventory ? inventory->GetCurrentItem() : nullptr;
    return item ? item->object->Get<MeleeWeapon>() : nullptr;
}

bool Sees(const CharacterAI& ai, const Object& foe) {
    const Vec3 eyes = ai.object->ToWorld({0, kEyes, 0});
    return !Game::Instance().physics.Linecast(eyes, foe.ToWorld({0, kEyes, 0}), {.mask = kHides});
}

} // namespace

void HasWeaponCheck(CharacterAI& ai) {
    ai.HasWeapon = WeaponOf(ai);
    ai.HasWeaponChecked = true;
}

void Draw(CharacterAI& ai) {
    const ItemType* weapon = WeaponOf(ai);
    if (weapon) ai.object->Get<Inventory>()->EquipItem(*weapon);
}

void PutAway(CharacterAI& ai) {
    if (auto* items = ai.object->Get<ItemHandler>()) {
        items->StopUse();
        items->SetAiming(false);
        items->Target = nullptr;
    }
    auto* inventory = ai.object->Get<Inventory>();
    if (inventory && !inventory->IsEmptyHanded()) inventory->UnequipCurrentItem();
}

bool Reaches(const CharacterAI& ai, const Object& foe) {
    const float away = Distance(ai.object->Position(), foe.Position());
    const auto* inventory = ai.object->Get<Inventory>();
    const bool isArmed = inventory && inventory->GetCurrentItem();
    if (const MeleeWeapon* blade = BladeOf(ai))
        return away < blade->Reach * ai.object->WorldScale().y + kWaist * foe.WorldScale().x;
    return isArmed && away < (ai.isSniper ? kFarForSniper : kFar) && Sees(ai, foe);
}

bool Strike(CharacterAI& ai, Object& foe) {
    auto* items = ai.object->Get<ItemHandler>();
    if (!items) return false;
    items->Target = foe;
    return items->TryUse();
}
