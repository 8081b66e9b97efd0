// A board of sushi that stands on a table: whoever sits there can take a piece. It is full again
// for the next guests.
#pragma once

#include "core/controls/ActionSpot.h"

class SusiEat : public ComponentOf<SusiEat, ActionSpot> {
public:
    void Created() override;
    void Enabled() override;
    std::string Label() const override { return "点击动作:吃"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

private:
    Object* Susi() const; // the next piece; none: has been eaten
};
