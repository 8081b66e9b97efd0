// Takes its object away after a while, unless it is switched off by then.
#pragma once

#include "engine/objects/Object.h"

class DestroyTimer : public ComponentOf<DestroyTimer> {
public:
    float dtime = 300; // simulated seconds

    void Started() override { After(dtime, &DestroyTimer::End); }

private:
    void End() {
        if (IsEnabled()) object->Destroy();
    }
};
