// A landing of a lift, where one calls the car. It has the same parent as the car.
#pragma once

#include "core/controls/ActionSpot.h"

class EV;

class EVdoor : public ComponentOf<EVdoor, ActionSpot> {
public:
    int Floor = 1;
    Ref<EV> ev;

    void EVcall();

    std::string Label() const override { return "エレベーター"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

private:
    void TakeAnswer(int answer);
};
