// A weapon that lies ready, with its first rounds.
#pragma once

#include "kit/characters/items/ItemPickup.h"

class WeaponPickup : public ComponentOf<WeaponPickup, ItemPickup> {
public:
    enum class Shown { ToWhoHasNone, ToOwners, Always };
    Shown For = Shown::ToWhoHasNone; // of those who are played

    void LookLikeItem(); // as one would hold it now: silly toys look different

    void Started() override;
    void Frame() override;

private:
    Ref<Object> looks_;
};

// None for an unknown type.
Object* AddWeaponPickup(Object& to, const ItemTypes& types, const std::string& name, Vec3 at,
                        WeaponPickup::Shown shown = WeaponPickup::Shown::ToWhoHasNone);
