// At the police box: who flees there from the player reports it.
#pragma once

#include "engine/objects/Object.h"

class PoliceRunawayKobanTrigger : public ComponentOf<PoliceRunawayKobanTrigger> {
public:
    double cnttime = 0; // of the last report

    void TriggerEnter(Collider& other) override;
};
