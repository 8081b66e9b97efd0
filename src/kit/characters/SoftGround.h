// Knows where the ground below its object is grass or sand, and where floors are of wood.
#pragma once

#include "engine/objects/Object.h"

#include <functional>

class SoftGround : public ComponentOf<SoftGround> {
public:
    std::function<bool(Vec3)> IsAt, IsWood;
};
