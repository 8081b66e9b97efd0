// How much room something takes. Cloth counts as it hangs without wind, while its renderer's own
// bounds have room for every way in which it may fly.
#pragma once

#include "math/Bounds.h"

class MeshRenderer;
class Object;

Bounds ExtentOf(const MeshRenderer& part); // in its own space
Bounds WorldExtentOf(const MeshRenderer& part);
// Of all its parts, in metres along the thing's own sides: the box turns with it.
Bounds OwnSpaceOf(const Object& thing);
