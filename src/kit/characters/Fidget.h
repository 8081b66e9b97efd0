// Whoever stands about looks round now and then, stretches, or puts the hair right. The first step
// ends it.
#pragma once

#include "engine/objects/Object.h"

class Fidget : public ComponentOf<Fidget> {
public:
    void Created() override;
    void Frame() override;

private:
    void Begin();

    float patience_ = 0; // seconds until the next time
};
