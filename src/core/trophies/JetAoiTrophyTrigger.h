// On somebody so fast that it takes a trophy to keep up with them.
#pragma once

#include "engine/objects/Object.h"

class JetAoiTrophyTrigger : public ComponentOf<JetAoiTrophyTrigger> {
public:
    void Started() override;

private:
    void Check();

    int SecCnt = 0; // looks in a row at which the player was near
};
