// Where somebody who is on their way will be in a moment.
#pragma once

#include "math/Vec.h"

#include <vector>

class NavAgent;

class Walk {
public:
    explicit Walk(const NavAgent& who);
    Vec3 PlaceIn(float seconds) const;

private:
    float pace_; // metres a second
    Vec3 at_;
    std::vector<Vec3> corners_;
};
