// Finds a place next to somebody where the floor is even under all that their pose lays on it: so
// nobody sits half in a stage or a kerb, or over an edge.
#pragma once

#include "math/Bounds.h"

class Object;

// What lies low is seen from them, in metres.
bool IsEvenGround(const Object& who, Vec3 at, const Bounds& low);
Vec3 EvenGroundNear(const Object& who, const Bounds& low); // where they are, if there is none
