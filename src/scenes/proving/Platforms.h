// Ground that moves.
#pragma once

#include "engine/objects/Object.h"

// Goes up and down between two heights and waits at each.
class Lift : public ComponentOf<Lift> {
public:
    float Low = 0, High = 3, Speed = 1.2f, Wait = 3;

    void Started() override;
    void Step() override;

private:
    void Leave();

    float goal_ = 0;
    bool isWaiting_ = true;
};

class Turntable : public ComponentOf<Turntable> {
public:
    float DegreesPerSecond = 25;

    void Step() override;
};
