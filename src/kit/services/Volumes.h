// Boxes that tell who is in them, and that no ray finds.
#pragma once

#include "math/Bounds.h"

#include <string>

class Object;

// Makes the object itself one; the box turns with it.
Object& MakeVolume(Object& object, Vec3 size, Vec3 middle = {});
Object& AddVolume(Object& parent, std::string name, const Bounds& inTheWorld);
Object& AddZone(Object& parent, std::string name, Vec3 middle, Vec3 size); // in the parent's space
