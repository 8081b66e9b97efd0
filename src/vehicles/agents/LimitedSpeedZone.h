// On a trigger: whoever drives by an AICarDriver keeps to a limit in it.
#pragma once

#include "engine/objects/Object.h"

class LimitedSpeedZone : public ComponentOf<LimitedSpeedZone> {
public:
    float maxSpeed = 100; // kilometres an hour
};
