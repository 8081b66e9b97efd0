/*
 * Hands the listed items to an inventory, by touch or when PickUpItems is called, then destroys
 * the object or hides it until Respawn.
 */
#include "kit/characters/items/ItemPickup.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/PickupItem.h"

void PickupObject::ObjectPickup() {
    isTaken_ = true;
    Game::Instance().audio.PlayAt(m_PickupSound, object->Position());
    if (m_RespawnSeconds <= 0) return object->Destroy();
    object->SetActive(false);
    // The timer has to run while the object is inactive, since Respawn is what wakes it.
    After(m_RespawnSeconds, &PickupObject::Respawn);
}

void PickupObject::Respawn() {
    isTaken_ = false;
    object->SetActive(true);
}

void ItemPickup::Created() { lieFrom_ = Game::Instance().time.Now + m_RestSeconds; }

void ItemPickup::SetAmount(int amount) {
    // With a gun and its rounds in the list, 30 makes 30 rounds, and the gun keeps its own amount.
    for (Entry& entry : m_ItemList)
        if (entry.type && !entry.type->ammunition) entry.amount = amount;
}

void ItemPickup::PickUpItems(Inventory& inventory) {
    if (!CanBeTaken()) return;
    for (const Entry& entry : m_ItemList)
        if (entry.type) inventory.PickupItem(entry.type->m_ID, entry.amount, entry.equip, false);
    // Comes last, as it may destroy the object whose list is read above.
    ObjectPickup();
}

void ItemPickup::TriggerStay(Collider& other) {
    if (other.IsTrigger() || !m_PickupOnTrigger || !CanBeTaken()) return;
    if (Game::Instance().time.Now < lieFrom_) return;
    Object& who = *other.object;
    const auto* ability = who.Get<PickupItem>();
    if (!ability) return;
    if (!ability->IsEnabled()) return Refuse(who);
    if (auto* inventory = who.Get<Inventory>()) PickUpItems(*inventory);
}
