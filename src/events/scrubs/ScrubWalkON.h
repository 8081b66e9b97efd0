// Whoever comes here makes a brush set out.
#pragma once

#include "core/places/PlayerTrigger.h"
#include "events/scrubs/ScrubManager.h"

class ScrubWalkON : public ComponentOf<ScrubWalkON, PlayerTrigger> {
public:
    void Entered(Object&) override { ScrubManager::Instance()->ScrubFridgeWalk(); }
};
