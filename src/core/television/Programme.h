// What the town's television shows: a short look at each shop, with a line from its keeper.
#pragma once

#include "engine/ui/Icons.h"
#include "engine/ui/Theme.h"

#include <span>

struct Programme {
    const char *name, *line; // keys of texts
    int keeper;              // the person's number
    const char* counter;     // the plan's point where they stand, facing the street
    float front;             // metres from there to the shop's front
    float away, aside, up;   // and from the front to the camera
    ui::Icon icon;
    const ui::Paint& paint;
};

std::span<const Programme> Programmes();
