// A thing that answers blows: a good one of the player's throws the switch on it.
#pragma once

#include "kit/characters/Health.h"

class ObjHealth : public ComponentOf<ObjHealth, Health> {
public:
    enum class ObjType { Switch };
    ObjType objType = ObjType::Switch;
    bool HealthON = false; // blows take something from it

    void Damage(const Hit& hit) override;
};
