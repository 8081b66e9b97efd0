// Picks up items that lie about. Who has this ability switched off may not own any that lie about.
#pragma once

#include "kit/characters/abilities/ReachFor.h"

class PickupItem : public ComponentOf<PickupItem, ReachFor> {
public:
    PickupItem();

protected:
    bool IsMeant(Object& thing) override;
    void Handle(Object& thing) override;
};
