// In front of the shrine's offering box: a coin, and a bow. Once for each visit.
#pragma once

#include "core/controls/ActionSpot.h"

class SaisenTrigger : public ComponentOf<SaisenTrigger, ActionSpot> {
public:
    Rank GetRank() const override { return Rank::Saisen; }
    std::string Label() const override { return "賽銭を入れる"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

private:
    void Entered(Object& player) override;

    bool Action_SaisenON = false;
};
