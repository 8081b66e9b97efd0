// What every park and garden is made of. Each stands on the land, at its height there.
#pragma once
#include "art/town/Site.h"

namespace art::town {

// From the lower end at `foot`, rising along yaw. The way up is a ramp for bodies and wheels.
void Steps(Site& s, Vec3 foot, float yaw, float width, float run, float rise,
           Color c = pal::kStone);
void Put(Site& s, const Building& b, float x, float z, float yaw, Vec3 half = {0, 0, 0});
void PlaceBench(Site& s, float x, float z, float yaw);
void Lamp(Site& s, float x, float z, float yaw);
void Flowers(Site& s, Rect r, int count, uint32_t seed);
void Spike(Mesh& m, Vec3 foot, Vec3 tip, float radius); // three triangles, lit like the lawn
void Plant(Site& s, const std::string& kind, float x, float z, Chance& dice); // a tree

} // namespace art::town
