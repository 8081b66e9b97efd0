// Little lamps, and the ways to string them up. The mesh's frame counts.
#pragma once

#include "art/shapes/Mesh.h"

namespace art {

using Tones = std::span<const Color>; // taken in turn

void Bulb(Mesh& m, Vec3 at, Color color, float radius = 0.045f);
void Lantern(Mesh& m, Vec3 hook, Color color, float radius = 0.2f); // of paper; it hangs
void LitStar(Mesh& m, Vec3 at, Color color, float radius);          // upright, facing along z

std::vector<Vec3> Sagging(Vec3 from, Vec3 to, float sag, float gap); // points so far apart
void Garland(Mesh& m, Vec3 from, Vec3 to, float sag, Tones tones);
void Lanterns(Mesh& m, Vec3 from, Vec3 to, float sag, Tones tones);
void Pole(Mesh& m, Vec3 foot, float height, Color color);

// All over those of the near triangles that lie within the rectangle x0, z0, x1, z1.
void Sprinkle(Mesh& m, const MeshData& over, Vec4 within, float perSquareMetre, Tones tones);

} // namespace art
