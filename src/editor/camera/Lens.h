// The view that the player places for a picture: aside, higher, nearer. It stays so until it is
// reset, whatever the character does.
#pragma once

#include "math/Vec.h"

void MoveLens(Vec3 by);    // metres: to the right, up, and nearer
void SetCameraPresetFPS(); // through the character's eyes
void ResetDistanceCamera();

// While time stands still, nobody walks but the lens.
void WalkWithLens();
