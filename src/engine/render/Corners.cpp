/*
 * Bends each vertex of a part's mesh by its weighted bones and returns the results in world space,
 * in the order of the mesh's vertices.
 */
#include "engine/render/Corners.h"

#include "engine/render/MeshRenderer.h"

std::vector<Vec3> CornersOf(const MeshRenderer& part) {
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&part);
    std::vector<Mat4> bones =
        skinned ? skinned->Skinning() : std::vector<Mat4>(SkinnedMeshRenderer::kMaxBones);
    const Mat4 toWorld = part.object->Matrix();
    // With the object's matrix multiplied into each bone beforehand, a corner needs just one
    // matrix product for each of its weights.
    for (Mat4& bone : bones) bone = toWorld * bone;
    std::vector<Vec3> corners;
    corners.reserve(part.Mesh()->VertexCount());
    for (size_t i = 0; i < part.Mesh()->VertexCount(); ++i) {
        const Vertex v = part.Mesh()->VertexAt(i);
        Vec3 at;
        // Weights are bytes out of 255, and a bone with weight 0 is not looked up.
        for (size_t k = 0; k < 4; ++k)
            if (v.skin.weight[k])
                at += (bones[v.skin.bone[k]] * Vec4{v.pos, 1}).Xyz() *
                      (float(v.skin.weight[k]) / 255);
        corners.push_back(at);
    }
    return corners;
}
