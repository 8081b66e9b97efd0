// Animals for a scene. They go where their navigation agents lead them, and can stand up to do what
// people do.
#pragma once

#include "math/Vec.h"

#include <string>

class Content;
class Object;

// By the model's path: "Scene/Dog".
Object& AddAnimal(Object& to, Content& content, const std::string& path, Vec3 at, float yaw = 0);
