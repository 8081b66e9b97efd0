// At the way out of the hall of the teddy show: gives the town its light and music back.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"

class Event_TeddyShowExitLightReset
    : public ManagerOf<Event_TeddyShowExitLightReset, PlayerTrigger> {
public:
    void LightReset();

    void Entered(Object&) override { LightReset(); }
};
