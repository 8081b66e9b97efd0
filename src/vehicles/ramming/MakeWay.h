// Whoever sees a vehicle come steps out of its way, if there is time. KnockOver brings it along.
#pragma once

#include "engine/objects/Object.h"

class MakeWay : public ComponentOf<MakeWay> {
public:
    void Created() override;
    void Step() override;

private:
    int phase_ = 0;
};
