// Takes the player who enters its trigger somewhere else.
#pragma once

#include "engine/objects/Object.h"

class WarpTrigger : public ComponentOf<WarpTrigger> {
public:
    Ref<Object> trm; // none: to Pos
    Vec3 Pos;

    void TriggerEnter(Collider& other) override;
};
