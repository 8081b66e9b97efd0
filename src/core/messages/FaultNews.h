// Shows the player what has gone wrong unexpectedly, once for each error and one at a time. It can
// be sent to the makers.
#pragma once

#include "engine/objects/Object.h"

class FaultNews : public ComponentOf<FaultNews> {
public:
    void Frame() override;
};
