// Lets things stand still while the main camera is far from this object.
#pragma once

#include "engine/objects/Object.h"

class RunsNearby : public ComponentOf<RunsNearby> {
public:
    float Reach = 100; // metres
    std::vector<Ref<Component>> Parts;

    void Started() override { Every(0, 1, &RunsNearby::Look); }

private:
    void Look();
};
