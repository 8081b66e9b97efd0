// What a character owns, and what of it is in its hands. Putting away and taking out takes a
// moment, in which the hand reaches behind the back.
//   inventory.PickupItem(katana.m_ID, 1, true, false);
//   inventory.UnequipCurrentItem();
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/items/ItemTypes.h"

#include <limits>

class Item;

class Inventory : public ComponentOf<Inventory> {
public:
    static constexpr int kEndless = std::numeric_limits<int>::max(); // an amount that never shrinks

    std::shared_ptr<const ItemTypes> Types;
    std::vector<std::string> m_DefaultLoadout{"Fist"}; // names of types; with endless rounds

    int m_CurrentPrimaryIndex = -1; // none
    int m_CurrentOffHandIndex = -1;
    int m_EquipIndex = -1, m_UnequipIndex = -1; // while they change places

    // Amounts. Of what uses up ammunition, these are its rounds: the loaded ones and the others.
    // Ammunition itself is never loaded: -1.
    void GetAvailableItems(std::vector<std::shared_ptr<const ItemType>>& list) const; // for hands
    int GetItemCount(const ItemType& type, bool loaded) const;
    void SetItemCount(const ItemType& type, int loaded, int unloaded);
    bool Has(const ItemType& type) const;
    void PickupItem(int id, int amount, bool equip, bool immediate);
    bool Spend(const ItemType& type);  // one round or piece; false: there is none
    bool Reload(const ItemType& type); // false: it is full, or nothing is left

    // Hands.
    Item* GetCurrentItem(ItemKind kind = ItemKind::Primary) const;
    bool IsEmptyHanded() const;
    Item* Find(const ItemType& type); // for the hand; none for somebody without hands
    bool EquipItem(const ItemType& type, bool immediate = false);
    void SwitchItem(bool next = true); // to the next one that can be used
    // The off hand's goes first. Bare hands stay.
    void UnequipCurrentItem();
    void UnequipCurrentItem(bool Fistbl);
    void UnequipCurrentItemLocal(); // at once, and bare hands, too
    void PutAway();                 // at once: its hands are bare
    void ResetEquipStatus();        // nothing changes places any more
    bool IsChanging() const { return m_EquipIndex >= 0 || m_UnequipIndex >= 0; }

    // Whether abilities put items away and take them out again.
    void ListenToAbilities(bool listen);
    void BodyChanged();   // the new hands are empty
    void MakeItemsAnew(); // their templates have changed
    static inline const std::vector<NamedCall> kCalls = {{"BodyChanged", &Inventory::BodyChanged}};

    void Created() override;
    void Destroyed() override;

private:
    struct Owned {
        std::shared_ptr<const ItemType> type;
        int count = 0, loaded = 0;
        Ref<Item> item;
    };
    int IndexOf(const ItemType& type) const; // -1: it has never had any
    Owned& Of(const ItemType& type);
    int& Current(ItemKind kind);
    Item* ItemAt(int index);
    Item* Make(const ItemType& type);
    void Change(int to, bool immediate);
    void ReachBack(); // and exchange them there
    void Exchange();  // one thing vanishes behind the back, another appears
    void Show(int index, bool isShown);
    int BareHands() const;
    void AdaptToAbilities();

    std::vector<Owned> owned_;
    bool areHandsFree_ = true; // of abilities
    int waiting_ = -1;         // for free hands
};

bool IsArmed(const Object& who); // has drawn something
