// A changing room for who is played. It puts on the clothes that belong there, and takes them off
// again; where there are none, the player picks some from the list.
#pragma once

#include "characters/clothes/Cloth.h"
#include "core/controls/ActionSpot.h"

class ChangeClothTrigger : public ComponentOf<ChangeClothTrigger, ActionSpot> {
public:
    std::optional<Cloth> Offer;
    bool ChildOK = false, ChildOnly = false;

    Rank GetRank() const override { return Rank::ChangeCloth; }
    std::string Label() const override { return IsInUse() ? "" : "着替える"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

private:
    bool IsFor(const Object& player) const;
    bool IsInUse() const; // who presses twice does not change back at once

    double free_ = 0; // from when on
};
