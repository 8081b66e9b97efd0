// A thing that somebody holds in a hand, and what it does there. It lies in the hand's bone by its
// own local pose. Bare hands are one, too.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Object.h"
#include "kit/characters/items/ItemTypes.h"

class Inventory;

class Item : public ComponentOf<Item> {
public:
    std::shared_ptr<const ItemType> m_ItemType;
    std::string HoldState; // of the arm that carries it; empty: it hangs
    bool IsLeftHanded = false;
    bool m_CanAim = false;

    std::string_view ItemName() const; // of its type
    bool IsBareHands() const { return m_ItemType && m_ItemType->IsBareHands(); }
    // The player's bare hands never aim, those of others do.
    void SetFistZoomONOFF();
    virtual void SetActive(bool active); // in the hand, or out of sight

    virtual bool TryUse() { return false; } // false: not now
    virtual void TryStopUse() {}            // the button is let go
    virtual void EndUse() {}                // at once, whatever it is doing
    virtual bool IsInUse() const { return false; }
    virtual void Strike(bool /*isOn*/) {} // clips tell when a blow hits and a throw lets go
    virtual std::string_view StateFor(AnimationLayer layer);
    virtual bool NeedsBothHands() const { return IsInUse(); } // of what has a place for the other

    void Created() override;
    void Disabled() override { EndUse(); }

protected:
    Object* Wielder() const; // none while it lies about
    Inventory* Owner() const;
    void ShowState();       // after what the functions above answer has changed
    Vec3 Shoulder() const;  // of the wielder: from there it aims
    void TurnToAim() const; // the wielder does, until it looks ahead again
    void LookAhead() const;
    void PlayOneOf(const std::vector<std::string>& sounds) const;
    // Whether the state that shows a use has come to its end, or to that of whoever interrupts it.
    bool IsOver(std::string_view state, double begun) const;

private:
    Ref<Inventory> owner_;
};
