// On a trigger: races' cars and those of the police keep to a limit in it.
#pragma once

#include "engine/objects/Object.h"

class LimitedSpeedZone : public ComponentOf<LimitedSpeedZone> {
public:
    float maxSpeed = 100; // kilometres an hour
};
