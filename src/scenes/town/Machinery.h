// What rides, playthings and ornaments are fitted with alike.
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

class Light;

// Named by its path. What is on its root stands still, and is seen as far as houses are.
Object& PutUp(Object& parent, const std::string& path, Vec3 at, float yaw = 0);
Light& Shine(Object& lamp, Color tint, float strength, float reach);
// A part that the game moves, with all its colliders.
Object& MakeMoving(Object& part);

inline constexpr const char* kMomoShop = "Momo gang's shop"; // it minds when that falls apart
