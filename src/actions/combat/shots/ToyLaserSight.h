// Goes on from the chest when its wielder aims behind itself.
#pragma once

#include "characters/RagdollGenerater.h"
#include "kit/characters/items/LaserSight.h"

class ToyLaserSight : public ComponentOf<ToyLaserSight, LaserSight> {
public:
    void Started() override {
        if (const auto* body = object->GetAbove<RagdollGenerater>())
            UpperBodyTrm = body->GetUpperBodyTrm();
    }
};
