// The middle lines of roads, rivers and fences.
#pragma once
#include "art/town/Plan.h"

#include <span>

namespace art::town {

// To the right of a line at its i-th point: where the edges of both stretches meet, 1 metre off.
Vec2 SideOf(const std::vector<Vec3>& line, size_t i);

// What is left of some stretches, each from x to y, once this one is taken out.
std::vector<Vec2> Without(const std::vector<Vec2>& stretches, float from, float to);

// The point of a line that is next to a spot.
struct Nearest {
    float away = 1e9f, height = 0;
};
Nearest NearestOn(std::span<const Vec3> line, float x, float z);

bool IsNear(const Road& road, float x, float z, float margin); // to its edge

} // namespace art::town
