// Everything that bumps into something.
#pragma once

class Physics {
public:
    void Step(float seconds); // one step, then its events
    void Blend(float share);  // shows bodies between their last two poses
};
