// Meshes for the looks Halo, Falling and Wire: squares that lie folded on a point, and bands that
// lie folded on a line, until they are drawn.
#pragma once

#include "math/MeshData.h"

#include <algorithm>
#include <span>

inline void AddSprite(MeshData& mesh, Vec3 at, Color color, float radius) {
    const uint32_t first = uint32_t(mesh.vertices.size());
    for (const Vec2 corner : {Vec2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}})
        mesh.vertices.push_back({at, {0, 1, 0}, color, Surface::Matt, {}, corner * radius});
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3})
        mesh.lists[MeshData::Both].push_back(first + corner);
}

inline void AddWire(MeshData& mesh, std::span<const Vec3> path, Color color, float radius) {
    for (size_t i = 0; i < path.size(); ++i) {
        const Vec3 along =
            Normalize(path[std::min(i + 1, path.size() - 1)] - path[std::max<size_t>(i, 1) - 1]);
        for (const float side : {-radius, radius})
            mesh.vertices.push_back({path[i], along, color, Surface::Matt, {}, {side, 0}});
        if (i == 0) continue;
        const uint32_t last = uint32_t(mesh.vertices.size()) - 1;
        for (const uint32_t back : {3, 2, 1, 1, 2, 0})
            mesh.lists[MeshData::Both].push_back(last - back);
    }
}
