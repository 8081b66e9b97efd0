// Where the town's people change clothes as they walk through. The player's own changing rooms are
// another matter.
#pragma once

#include "characters/clothes/Cloth.h"
#include "engine/objects/Object.h"

class ChangeClothMobTrigger : public ComponentOf<ChangeClothMobTrigger> {
public:
    bool ResetCloth = false; // back into their own
    Cloth ClothType = Cloth::SeihukuA;

    void TriggerEnter(Collider& other) override;
};
