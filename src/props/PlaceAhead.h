#pragma once

#include "math/Vec.h"

class Object;

// Where something comes to lie that somebody puts down: a step ahead of them, but on their side of
// a wall, on their floor, and beside what lies there.
Vec3 PlaceAhead(const Object& who);

// Where something comes to rest that is let go there: on the ground below, or afloat.
Vec3 WhereItFalls(Vec3 from);

// Metres around it from where it can be taken up again: also without a step.
constexpr float kHandy = 1.15f;
