// Where somebody's surface is just now: the corners of their meshes, and points between them.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/MeshRenderer.h"

inline std::vector<Vec3> CornersOf(const MeshRenderer& part) {
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&part);
    const std::vector<Mat4> bones = skinned ? skinned->Skinning() : std::vector<Mat4>(64);
    std::vector<Vec3> corners;
    for (size_t i = 0; i < part.Mesh()->VertexCount(); ++i) {
        const Vertex v = part.Mesh()->VertexAt(i);
        Vec3 at;
        for (size_t k = 0; k < 4; ++k)
            if (v.skin.weight[k])
                at += (bones[v.skin.bone[k]] * Vec4{v.pos, 1}).Xyz() *
                      (float(v.skin.weight[k]) / 255);
        corners.push_back(part.object->ToWorld(at));
    }
    return corners;
}

inline std::vector<Vec3> SkinOf(const Object& who) {
    std::vector<Vec3> skin;
    for (const MeshRenderer* part : who.GetAllBelow<MeshRenderer>()) {
        const std::vector<Vec3> corners = CornersOf(*part);
        for (const MeshData::Lod lod : {MeshData::Near, MeshData::Both}) {
            const std::vector<uint32_t>& list = part->Mesh()->lists[lod];
            for (size_t i = 0; i < list.size(); i += 3) {
                const Vec3 a = corners[list[i]], b = corners[list[i + 1]], c = corners[list[i + 2]];
                skin.insert(skin.end(),
                            {a, b, c, (a + b) / 2, (b + c) / 2, (c + a) / 2, (a + b + c) / 3});
            }
        }
    }
    return skin;
}
