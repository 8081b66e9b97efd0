// Where whoever was carried is put down.
#pragma once

#include "math/Vec.h"

class Object;

// Rather ahead of the carrier than beside or behind, and always where they may come along. From
// there both of them may: it is where they are, or the last such place.
Vec3 PlaceToPutDown(const Object& body, const Object& carrier, Vec3 from, bool isLimp);
