// Props that a room is dressed with.
#pragma once

#include "math/Vec.h"

#include <span>
#include <string>

class Object;

struct Furnishing {
    const char* path;
    Vec3 at;       // the middle of its foot, wherever its model has its origin
    float yaw = 0; // 0 shows its face to the south, 90 to the west
};

// The object stands at the foot and is named by the path. One bumps into it only if it is tall.
Object& AddFurnishing(Object& to, const Furnishing& furnishing);

// They stay where they are and are drawn together. The group is switched off.
Object& AddFurnishings(Object& to, std::string name, std::span<const Furnishing> furnishings);
