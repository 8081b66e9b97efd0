/*
 * Moves items that lie about into the inventory of the object that has this component, and passes
 * over those that are picked up on trigger or cannot be taken.
 */
#include "kit/characters/items/PickupItem.h"

#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemPickup.h"

PickupItem::PickupItem() {
    m_StateName = "Pickup Item.Pickup";
    m_HandleSeconds = 0.75f;
    m_StateSeconds = 1.6f;
}

bool PickupItem::IsMeant(Object& thing) {
    const auto* pickup = thing.Get<ItemPickup>();
    return pickup && !pickup->m_PickupOnTrigger && pickup->CanBeTaken();
}

void PickupItem::Handle(Object& thing) {
    auto* inventory = object->Get<Inventory>();
    auto* pickup = thing.Get<ItemPickup>();
    if (inventory && pickup) pickup->PickUpItems(*inventory);
}
