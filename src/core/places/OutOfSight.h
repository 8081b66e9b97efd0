// Where the player does not see somebody come or go.
#pragma once

#include "math/Vec.h"

constexpr float kUnnoticed = 45; // metres from the camera

bool IsOutOfSight(Vec3 place); // behind a wall or the camera's back, or far away

// No wall between an eye and whoever stands there, or will a moment later.
bool IsInSightOf(Vec3 eye, Vec3 place);
