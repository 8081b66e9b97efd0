// Draws dark rims around those who can be played and around the new clothes of others, and weapons
// in pink, if the player likes that.
#pragma once

#include "core/Manager.h"

#include <vector>

class MaterialManager : public ManagerOf<MaterialManager> {
public:
    std::vector<Ref<Object>> PickupWeapons; // that lie about

    void OutlineCharaONOFF(bool bl);
    void AddOutline(Object& dressed); // whoever has changed clothes: theirs have a rim from now on

    std::vector<Object*> GetPlayerWeapons() const; // in the hands of who can be played
    void SetWeaponPink() const;
    void ResetWeaponColor() const;

    void Frame() override;

private:
    template <class Change> void ChangeWeapons(Change change) const;

    std::vector<Ref<Object>> dressed_;
};
