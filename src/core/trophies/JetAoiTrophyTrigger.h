// On somebody so fast that it takes a trophy to keep up with them.
#pragma once

#include "engine/objects/Object.h"

class JetAoiTrophyTrigger : public ComponentOf<JetAoiTrophyTrigger> {
public:
    void Frame() override;

private:
    float SecCnt = 0; // seconds for which the player has been near
};
