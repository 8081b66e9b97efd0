// On a trigger: cars with a mind keep to a limit in it.
#pragma once

#include "engine/objects/Object.h"

class LimitedSpeedZone : public ComponentOf<LimitedSpeedZone> {
public:
    float maxSpeed = 100; // kilometres an hour
};
