// Something that lies about. The player takes it by walking into it, or with the action button.
#pragma once

#include "core/controls/ActionSpot.h"

class ItemGetTrigger : public ComponentOf<ItemGetTrigger, ActionSpot> {
public:
    bool ON = true;
    int amount = 0;         // of money; 0: it is an item
    bool Indicator = false; // taken with the button

    Rank GetRank() const override { return Rank::GetItem; }
    std::string Label() const override { return "拾う"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

    void Stays(Object& player) override;

private:
    void WalkInto(Object& player);
};
