// The school's main gate. It stands open from morning to evening; at night it rolls aside for
// whoever is in its trigger, so nobody is ever locked in or out.
#pragma once

#include "core/Manager.h"
#include "core/clock/TownClock.h"

class KoumonGateManager : public ManagerOf<KoumonGateManager> {
public:
    double OpensAt = At(6, 30), ClosesAt = At(19, 30);
    bool Open = false; // the object's Opening follows

    void Started() override;
    void TriggerStay(Collider& other) override;

private:
    bool IsDay() const;
    void Follow();

    double lastVisit_ = -1e9;
};
