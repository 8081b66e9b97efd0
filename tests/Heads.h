// How close people come with their heads: skin, not bones.
#pragma once

#include "art/people/Skeleton.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <vector>

// The skin on these bones as it is now, in the world.
inline std::vector<Vec3> SkinOn(Object& who, std::initializer_list<int> bones) {
    std::vector<Vec3> skin;
    const auto* body = who.Below("Body")->Get<SkinnedMeshRenderer>();
    const MeshData& mesh = *body->Mesh();
    const Mat4& place = body->object->Matrix();
    const std::vector<Mat4> moved = body->Skinning();
    for (size_t i = 0; i < mesh.VertexCount(); ++i) {
        const Vertex vertex = mesh.VertexAt(i);
        const int bone = vertex.skin.bone[0];
        if (vertex.skin.weight[0] > 200 && std::ranges::find(bones, bone) != bones.end())
            skin.push_back((place * (moved[size_t(bone)] * Vec4{vertex.pos, 1})).Xyz());
    }
    return skin;
}
inline std::vector<Vec3> HeadOf(Object& who) { return SkinOn(who, {art::Head}); }

// The thickest board that fits between two round things, in metres. Below 0 they are that deep in
// each other.
inline float RoomBetween(const std::vector<Vec3>& one, const std::vector<Vec3>& other) {
    const auto middle = [](const std::vector<Vec3>& points) {
        Vec3 sum;
        for (const Vec3 point : points) sum += point;
        return sum / float(points.size());
    };
    const auto along = [&](Vec3 way) {
        float from = -1e9f, to = 1e9f;
        for (const Vec3 point : one) from = std::max(from, Dot(point, way));
        for (const Vec3 point : other) to = std::min(to, Dot(point, way));
        return to - from;
    };
    Vec3 way = Normalize(middle(other) - middle(one));
    float room = along(way);
    for (float turn = 0.4f; turn > 0.01f; turn /= 2)
        for (bool isBetter = true; std::exchange(isBetter, false);)
            for (const Vec3 to : {Vec3{1, 0, 0}, Vec3{0, 1, 0}, Vec3{0, 0, 1}})
                for (const float side : {-turn, turn}) {
                    const Vec3 tried = Normalize(way + to * side);
                    const float found = along(tried);
                    if (found > room + 1e-4f) room = found, way = tried, isBetter = true;
                }
    return room;
}
