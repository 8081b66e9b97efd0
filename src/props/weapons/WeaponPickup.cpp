/*
 * Lays out weapons to take and shows each to the right players. AddWeaponPickup builds the object
 * with a "Looks" child, a trigger and its item list, then LookLikeItem fills that child from the
 * held item's template. Frame shows or hides it by what the played character owns.
 */
#include "props/weapons/WeaponPickup.h"

#include "characters/MaterialManager.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ThrowableItem.h"

namespace {

constexpr int kClips = 4;       // full ones, that come with what shoots
constexpr int kThrown = 5;      // pieces
constexpr float kComesBack = 4; // seconds
constexpr float kReach = 0.5f;

} // namespace

void WeaponPickup::Started() {
    looks_ = object->Child("Looks");
    auto* materials = MaterialManager::Instance();
    if (materials && looks_) materials->PickupWeapons.push_back(looks_);
}

// Reads the type from the back of m_ItemList, so the weapon has to be the last entry, after its
// ammunition. Old parts go with DestroyNow because the loop ends only once no child is left.
void WeaponPickup::LookLikeItem() {
    Game& game = Game::Instance();
    const Object* held = game.resources.Find(m_ItemList.back().type->thing);
    Object* looks = object->Child("Looks");
    if (!looks || !held) return;
    while (!looks->Children().empty()) looks->Children().back()->DestroyNow();
    for (const auto& part : held->Children()) game.world.Copy(*part, {.parent = looks});
    // The copied parts lose their colliders, which leaves the pickup's own sphere to be reached.
    for (Collider* solid : looks->GetAllBelow<Collider>(Among::All)) solid->Destroy();
}

void WeaponPickup::Frame() {
    if (For == Shown::Always) return;
    const Object* played = System().m_Character.Get();
    const auto* inventory = played ? played->Get<Inventory>() : nullptr;
    const bool isOwned = inventory && inventory->Has(*m_ItemList.back().type);
    // Owned and ToOwners, or not owned and ToWhoHasNone, give true. With nobody played, isOwned is
    // false, so the latter kind shows.
    const bool isShown = isOwned == (For == Shown::ToOwners);
    if (looks_) looks_->SetActive(isShown);
    object->Get<Collider>()->SetEnabled(isShown);
}

Object* AddWeaponPickup(Object& to, const ItemTypes& types, const std::string& name, Vec3 at,
                        WeaponPickup::Shown shown) {
    const auto type = types.Find(name);
    const Object* held = type ? Game::Instance().resources.Find(type->thing) : nullptr;
    if (!held) return nullptr;
    Object& thing = to.AddChild("Pickup", at);
    thing.AddChild("Looks");
    thing.Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kReach;
        reach.SetTrigger(true);
    });
    const bool isNew = shown != WeaponPickup::Shown::ToOwners;
    auto& lying = thing.Add<WeaponPickup>([&](WeaponPickup& pickup) {
        pickup.For = shown;
        // Four full clips: a clip of 6 gives 24 rounds. Pickups for owners bring no rounds and a
        // count of 0 for the weapon.
        if (type->ammunition && isNew)
            pickup.m_ItemList.push_back({type->ammunition, type->clip * kClips});
        pickup.m_ItemList.push_back({type,
                                     !isNew                       ? 0
                                     : held->Get<ThrowableItem>() ? kThrown
                                                                  : 1,
                                     true});
        pickup.m_PickupOnTrigger = false;
        pickup.m_RespawnSeconds = kComesBack;
    });
    // Needs both the list and the "Looks" child from above.
    lying.LookLikeItem();
    return &thing;
}
