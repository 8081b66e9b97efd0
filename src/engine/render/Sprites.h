// Meshes for the looks Halo and Falling: squares that lie folded on a point until they are drawn.
#pragma once

#include "math/MeshData.h"

inline void AddSprite(MeshData& mesh, Vec3 at, Color color, float radius) {
    const uint32_t first = uint32_t(mesh.vertices.size());
    for (const Vec2 corner : {Vec2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}})
        mesh.vertices.push_back({at, {0, 1, 0}, color, Surface::Matt, {}, corner * radius});
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3})
        mesh.lists[MeshData::Both].push_back(first + corner);
}
