// Ground that moves, and whoever stands on it.
#pragma once

#include "engine/objects/Object.h"

// Takes along every body that stands in its trigger.
class Carrier : public ComponentOf<Carrier> {
public:
    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;
    void Step() override;

private:
    struct Rider {
        Ref<Object> body, before; // to whom it belonged
        double seen = 0;
    };
    template <class Which> void LetOff(Which which);

    std::vector<Rider> riders_;
};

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
