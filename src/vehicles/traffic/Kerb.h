// The edge of a street. While it is there, whoever wants to cross waits; all others pass. Its front
// is the road.
#pragma once

#include "npc/senses/StopArea.h"

class Kerb : public ComponentOf<Kerb, StopArea> {
protected:
    bool Stops(const Object& who) const override;
};
