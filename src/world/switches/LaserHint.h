// Before lasers: whoever comes up to them is told how they are turned off.
#pragma once

#include "core/places/PlayerTrigger.h"

class LaserHint : public ComponentOf<LaserHint, PlayerTrigger> {
public:
    void Entered(Object& player) override;
};
