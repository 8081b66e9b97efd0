// A mist in which anger and fear are forgotten.
#pragma once

#include "engine/objects/Object.h"

class CalmdownTrigger : public ComponentOf<CalmdownTrigger> {
public:
    void TriggerEnter(Collider& other) override;
};
