// Where a body can be touched: what it collides with is wider than its looks.
#pragma once

#include "math/Vec.h"

#include <optional>

class Object;

struct BodyPlace {
    Object& bone; // that it moves with
    Vec3 point;
};
// Of whoever is hit from there; none for those who have no human bones.
std::optional<BodyPlace> OnBody(const Object& who, Vec3 from, Vec3 way);
