// Puts vehicles where they are wanted, with all wheels on the ground and at rest.
#pragma once

#include "math/Vec.h"

class Object;

void PutVehicle(Object& vehicle, Vec3 place, float yaw);
// There, or beside it while somebody or something is in the way.
void ParkVehicle(Object& vehicle, Vec3 place, float yaw);
