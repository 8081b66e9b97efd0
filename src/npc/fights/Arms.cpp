/*
 * Picks a weapon to suit the distance, tells whether it reaches a foe, and uses it. A list of
 * usable weapons, built anew from the inventory at each call, serves both the question of what
 * somebody owns and the drawing. Reach is judged by what is in the hand at that moment, so drawing
 * comes before asking. A strike draws once more, since the foe may have come nearer or moved off.
 */
#include "npc/fights/Arms.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/MeleeWeapon.h"
#include "npc/CharacterAI.h"

#include <algorithm>

namespace {

using Types = std::vector<std::shared_ptr<const ItemType>>;

constexpr float kWaist = 0.2f;                 // metres, of the foe
constexpr float kFar = 23, kFarForSniper = 70; // metres
constexpr float kEyes = 1.5f;                  // metres
constexpr uint32_t kHides = Layer::kGround & ~Layer::Bit(Layer::LooseProp);
constexpr uint32_t kWalls = Layer::Bit(Layer::Default); // and panes

bool HasRounds(const Inventory& inventory, const ItemType& type) {
    // What needs no ammunition is usable as it is; for the rest both counts are added, so one
    // round in either will do.
    return !type.ammunition ||
           inventory.GetItemCount(type, true) + inventory.GetItemCount(type, false) > 0;
}

// One strikes close up, and shoots from afar; bare hands are for those who have nothing else.
Types WeaponsOf(const CharacterAI& ai, bool isNear) {
    Types own;
    const auto* inventory = ai.object->Get<Inventory>();
    if (!inventory) return own;
    inventory->GetAvailableItems(own);
    std::erase_if(own, [&](const auto& type) {
        return type->kind != ItemKind::Primary || !HasRounds(*inventory, *type);
    });
    // The lowest key comes first, and equals keep the inventory's order. Close up, what needs
    // ammunition gets 1 and the rest 0; from afar it is the other way round. Bare hands stay at 2.
    std::ranges::stable_sort(own, {}, [&](const auto& type) {
        return type->IsBareHands() ? 2 : int(bool(type->ammunition) == isNear);
    });
    return own;
}

const MeleeWeapon* BladeOf(const CharacterAI& ai) {
    const auto* inventory = ai.object->Get<Inventory>();
    const Item* item = inventory ? inventory->GetCurrentItem() : nullptr;
    return item ? item->object->Get<MeleeWeapon>() : nullptr;
}

bool IsFree(const CharacterAI& ai, const Object& foe, uint32_t of) {
    const Vec3 eyes = ai.object->ToWorld({0, kEyes, 0});
    return !Game::Instance().physics.Linecast(eyes, foe.ToWorld({0, kEyes, 0}), {.mask = of});
}

// A fist is as near to what is before the face as to what is before the feet.
float FromBody(const CharacterAI& ai, Vec3 at) {
    // Height between feet and eyes costs nothing. At scale 1, a foe 1 m ahead and 1 m up is 1 m
    // away; straight above by 2 m, 0.5 m is left. Below the feet the whole drop counts.
    const Vec3 way = at - ai.object->Position();
    const float height = std::clamp(way.y, 0.f, kEyes * ai.object->WorldScale().y);
    return Length(way - Vec3{0, height, 0});
}

} // namespace

void HasWeaponCheck(CharacterAI& ai) {
    const Types weapons = WeaponsOf(ai, true);
    // Bare hands sort last, so finding them in front means there is nothing else to use.
    ai.HasWeapon = !weapons.empty() && !weapons.front()->IsBareHands();
}

void Draw(CharacterAI& ai, const Object& foe) {
    const bool isNear = Distance(ai.object->Position(), foe.Position()) < ai.MeleeDistance;
    const Types weapons = WeaponsOf(ai, isNear);
    // A list with something in it also proves that there is an inventory.
    if (!weapons.empty()) ai.object->Get<Inventory>()->EquipItem(*weapons.front());
}

// Also what the hand has only begun to reach for, or would take up again after a fall.
void PutAway(CharacterAI& ai) {
    if (auto* items = ai.object->Get<ItemHandler>()) {
        items->StopUse();
        items->SetAiming(false);
        items->Target = nullptr;
    }
    if (auto* inventory = ai.object->Get<Inventory>()) inventory->UnequipCurrentItem();
}

bool Reaches(const CharacterAI& ai, const Object& foe) {
    const float away = FromBody(ai, foe.Position());
    const auto* inventory = ai.object->Get<Inventory>();
    const bool isArmed = inventory && inventory->GetCurrentItem();
    // A blade with a reach of 1 gets to a foe under 1.2 m away, if both have scale 1.
    if (const MeleeWeapon* blade = BladeOf(ai))
        return away < blade->Reach * ai.object->WorldScale().y + kWaist * foe.WorldScale().x &&
               IsFree(ai, foe, kWalls);
    return isArmed && away < (ai.isSniper ? kFarForSniper : kFar) && IsFree(ai, foe, kHides);
}

bool HoldsFire(const CharacterAI& ai) { return ai.isSniper && !BladeOf(ai); }

void EndBurst(const CharacterAI& ai) {
    auto* items = ai.object->Get<ItemHandler>();
    // A use that is still pending is left alone, or the blow would be called off before it came.
    if (items && !items->IsUsePending()) items->StopUse();
}

bool Strike(CharacterAI& ai, Object& foe) {
    auto* items = ai.object->Get<ItemHandler>();
    if (!items) return false;
    Draw(ai, foe);
    items->Target = foe;
    return items->TryUse();
}
