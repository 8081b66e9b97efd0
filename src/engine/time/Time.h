// The engine's seconds. Simulated time is real time times the scale; physics, delayed calls and
// everything named Now or Delta go by it.
#pragma once

#include <cstdint>

struct Time {
    float Scale = 1;
    float StepSeconds = 0.02f; // of physics
    float Delta = 0, RealDelta = 0;
    double Now = 0, RealNow = 0;
    uint64_t Frame = 0;

    void Begin(float realSeconds);
    bool TakeStep();     // is another physics step due?
    float Blend() const; // how far the frame is into the step to come, 0..1

private:
    double waiting_ = 0; // simulated seconds not yet covered by steps
};
