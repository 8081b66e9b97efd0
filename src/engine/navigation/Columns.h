// Where vertical lines pass through a box.
#pragma once

#include "engine/navigation/NavGeometry.h"

#include <optional>

struct Column {
    float low, high;
    float upness; // of the side on top: 1 is level
};

class Columns {
public:
    // The box is taken as wider by the given metres, sideways only.
    explicit Columns(const NavBox& box, float wider = 0);
    std::optional<Column> At(float x, float z) const;

private:
    Vec3 centre_, half_, acrossX_, acrossZ_; // the axes of the world as the box sees them
    Vec3 up_;
};

// Half of the upright box around it.
Vec3 HalfAround(const NavBox& box);
