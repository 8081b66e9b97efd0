// Items that lie about, for whoever walks into them or picks them up.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/items/ItemTypes.h"

class Inventory;

// What can be taken once, or comes back after a while.
class PickupObject : public ComponentOf<PickupObject> {
public:
    std::string m_PickupSound = "itemg_pop1";
    float m_RespawnSeconds = 0; // 0: it is gone for good

    void ObjectPickup(); // somebody has taken it
    bool CanBeTaken() const { return !isTaken_; }

private:
    void Respawn();

    bool isTaken_ = false;
};

class ItemPickup : public ComponentOf<ItemPickup, PickupObject> {
public:
    struct Entry {
        std::shared_ptr<const ItemType> type;
        int amount = 1;
        bool equip = false;
    };
    std::vector<Entry> m_ItemList;
    bool m_PickupOnTrigger = true; // else by the ability PickupItem
    float m_RestSeconds = 0;       // before anybody can walk into it

    void SetAmount(int amount); // of a gun: its rounds
    virtual void PickUpItems(Inventory& inventory);

    void Created() override;
    void TriggerStay(Collider& other) override;

protected:
    virtual void Refuse(Object& /*who*/) {} // somebody who may not own items

private:
    double lieFrom_ = 0;
};
