// Things of the town, each known by its path.
#pragma once

#include "engine/objects/Ref.h"
#include "math/Vec.h"

#include <string>

class Object;

// None for an unknown path, and for one that cannot be built.
Ref<Object> AddProp(Object& to, const std::string& path, Vec3 at = {}, float yaw = 0);
// Something that does not move, drawn together with its neighbours.
Object& AddFixedProp(Object& to, const std::string& path, Vec3 at, float yaw, float scale = 1);
