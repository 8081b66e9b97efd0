// Keeps something loose in the town: what falls through the ground lies on the nearest way
// again, what falls into deep water floats, and what only rocks on the spot comes to rest.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class StaysInTown : public ComponentOf<StaysInTown> {
public:
    void Started() override { Look(); }

private:
    void Look(); // from time to time
    bool HasStayed();

    std::optional<Vec3> corner_; // where it was when last looked at
};

Vec3 InTown(Vec3 at); // if it is not, the nearest place that one can walk to
