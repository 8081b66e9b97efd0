// Keeps something loose in the town: what falls through the ground lies on the nearest way
// again, and what falls into deep water floats.
#pragma once

#include "engine/objects/Object.h"

class StaysInTown : public ComponentOf<StaysInTown> {
public:
    void Started() override { Look(); }

private:
    void Look(); // from time to time
};

Vec3 InTown(Vec3 at); // if it is not, the nearest place that one can walk to
