// Takes the player who enters its trigger somewhere else.
#pragma once

#include "core/places/PlayerTrigger.h"

class WarpTrigger : public ComponentOf<WarpTrigger, PlayerTrigger> {
public:
    Ref<Object> trm; // none: to Pos
    Vec3 Pos;

    void Entered(Object& player) override;
};
