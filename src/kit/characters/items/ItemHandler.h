// Uses what a character holds: by the player's buttons, or when somebody asks. What cannot be done
// at once waits a little.
#pragma once

#include "kit/characters/ItemStates.h"

class Ability;
class Inventory;
class Item;

class ItemHandler : public ComponentOf<ItemHandler, ItemStates> {
public:
    Ref<Object> Target; // that it aims at; none: where the player looks, others ahead
    int ItemUsePendingCnt = 0;

    bool TryUse(); // what the main hand holds
    void StopUse();
    void EndUse(); // of what is in hand, at once; another use may go on waiting
    bool IsUsePending() const { return isPending_; }
    bool IsAiming() const { return isAiming_; }
    void SetAiming(bool isAiming);
    Vec3 AimPoint(Vec3 from) const; // where a shot from there is to go

    std::string_view StateFor(AnimationLayer layer) override;

    void Created() override;
    void Frame() override;
    void Disabled() override;

    // Clips tell the thing in hand.
    void SetWeaponImpact();
    void ResetWeaponImpact();
    static const std::vector<NamedCall> kCalls;

protected:
    virtual void BeforeUse() {}     // the first moment of each try
    virtual bool CanUseNow() const; // else the use waits
    virtual bool MayUse() const;    // else there is none
    Item* Current() const;

private:
    bool AllLet(bool (Ability::*answer)()) const;
    void FollowButtons();

    Ref<Inventory> inventory_;
    bool isPending_ = false, isAiming_ = false;
};
