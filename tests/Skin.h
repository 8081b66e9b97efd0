// Where somebody's surface is just now: the triangles of their meshes, and points on them.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Corners.h"
#include "engine/render/MeshRenderer.h"

#include <array>
#include <optional>

using Triangle = std::array<Vec3, 3>;

// As seen from near.
inline std::vector<Triangle> TrianglesOf(const MeshRenderer& part) {
    const std::vector<Vec3> corners = CornersOf(part);
    std::vector<Triangle> all;
    // Triangles are kept in lists by level of detail. A near view is made of those for near only
    // and those for both, so one list alone would leave holes.
    for (const MeshData::Lod lod : {MeshData::Near, MeshData::Both}) {
        const std::vector<uint32_t>& list = part.Mesh()->lists[lod];
        // Three indexes in a row make one triangle.
        for (size_t i = 0; i < list.size(); i += 3)
            all.push_back({corners[list[i]], corners[list[i + 1]], corners[list[i + 2]]});
    }
    return all;
}

inline std::vector<Vec3> SkinOf(const MeshRenderer& part) {
    std::vector<Vec3> skin;
    // Seven points a triangle: corners, middles of the edges and the centre. Corners shared by
    // neighbours come up repeatedly.
    for (const auto& [a, b, c] : TrianglesOf(part))
        skin.insert(skin.end(), {a, b, c, (a + b) / 2, (b + c) / 2, (c + a) / 2, (a + b + c) / 3});
    return skin;
}

inline std::vector<Vec3> SkinOf(const Object& who) {
    std::vector<Vec3> skin;
    for (const MeshRenderer* part : who.GetAllBelow<MeshRenderer>()) {
        const std::vector<Vec3> its = SkinOf(*part);
        skin.insert(skin.end(), its.begin(), its.end());
    }
    return skin;
}

// Of the triangle, where it lies above or below that point.
inline std::optional<float> HeightAt(Vec3 at, const Triangle& t) {
    // Twice the area, with sign, of the triangle from, to and at, seen from above.
    const auto side = [&](Vec3 from, Vec3 to) {
        return (to.x - from.x) * (at.z - from.z) - (to.z - from.z) * (at.x - from.x);
    };
    // Each area weighs the corner opposite. For (0,0,0), (4,4,0), (0,0,4) and a point at x = 1, z
    // = 1 they are 8, 4 and 4, so the height is 4 * 4 / 16 = 1.
    const float a = side(t[1], t[2]), b = side(t[2], t[0]), c = side(t[0], t[1]), all = a + b + c;
    // A triangle seen edge-on has no area and gives nothing. Dividing by the sum makes either
    // winding count as inside; points on an edge belong to it.
    if (all == 0 || a / all < 0 || b / all < 0 || c / all < 0) return {};
    return (t[0].y * a + t[1].y * b + t[2].y * c) / all;
}
