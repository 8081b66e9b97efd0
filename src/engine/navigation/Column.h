// Where a vertical line passes through a box.
#pragma once

#include "engine/navigation/NavGeometry.h"

#include <optional>

struct Column {
    float low, high;
    float upness; // of the side on top: 1 is level
};

// The box is taken as wider by the given metres, sideways only.
std::optional<Column> ColumnThrough(const NavBox& box, float x, float z, float wider = 0);
// Half of the upright box around it.
Vec3 HalfAround(const NavBox& box);
