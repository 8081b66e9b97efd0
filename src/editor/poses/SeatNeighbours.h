// Who sits beside somebody cannot step aside: no pose lays a hand on them.
#pragma once

#include "math/Vec.h"

#include <span>

class Object;

// The hands as those of an adult who stands and looks ahead, in metres.
bool TouchesNeighbour(const Object& sitter, std::span<const Vec3> hands);
