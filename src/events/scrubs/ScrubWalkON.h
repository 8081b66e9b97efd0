// Whoever comes here makes a brush set out.
#pragma once

#include "engine/objects/Object.h"

class ScrubWalkON : public ComponentOf<ScrubWalkON> {
public:
    void TriggerEnter(Collider& other) override;
};
