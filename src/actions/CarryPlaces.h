// How two people look while one carries the other.
#pragma once

#include "math/Vec.h"

class Object;

struct CarryPlace {
    Vec3 at, angles; // of the carried one, at the carrier's right shoulder
};
struct CarryStates {
    const char *carrier, *carried;
};

// `hold` is one of Carry's.
CarryPlace PlaceToCarry(Object& carrier, const Object& carried, int hold);
CarryStates StatesToCarry(const Object& carried, int hold, bool isLimp);
