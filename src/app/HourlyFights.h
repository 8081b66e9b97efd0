// From nine to nine, the player picks a fight every hour: each time with somebody else, elsewhere.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI;

class HourlyFights {
public:
    int Count = 0;

    void Follow(); // each frame

private:
    CharacterAI* SomebodyElsewhere() const;

    double next_ = 0; // hours since the first midnight
    Vec3 last_;       // where
};
