// What every park and garden is made of. Each stands on the land, at its height there.
#pragma once
#include "art/town/OutdoorThings.h"
#include "art/town/Site.h"

namespace art::town {

struct Placed {
    float x, z, yaw;
};

// From the lower end at `foot`, rising along yaw. The way up is a ramp for bodies and wheels.
void Steps(Site& site, Vec3 foot, float yaw, float width, float run, float rise,
           Color c = pal::kStone);
// `half`: of the box that one bumps into.
void Put(Site& site, const Structure& b, float x, float z, float yaw, Vec3 half);
void PlaceBench(Site& site, float x, float z, float yaw);
void Lamp(Site& site, float x, float z, float yaw);
// Of posts and two rails, along a line of corners.
void RailFence(Site& site, std::initializer_list<Vec2> line, Color c, float high = 1.15f);
void Flowers(Site& site, Rect r, int count, uint32_t seed);
void Spike(Mesh& m, Vec3 foot, Vec3 tip, float radius); // three triangles, lit like the lawn

} // namespace art::town
