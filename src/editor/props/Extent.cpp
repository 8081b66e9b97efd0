/*
 * Measures a mesh part in its own space or as an upright box in the world, going through the
 * vertices where the part is skinned.
 */
#include "editor/props/Extent.h"

#include "engine/render/MeshRenderer.h"

namespace {

Bounds Around(Vec3 point) { return {point, point}; }

} // namespace

Bounds ExtentOf(const MeshRenderer& part) {
    const MeshData* const mesh = part.Mesh().get();
    // Parts that are not skinned, and those without vertices, use their LocalBounds, so vertex 0
    // exists below.
    if (!dynamic_cast<const SkinnedMeshRenderer*>(&part) || !mesh || !mesh->VertexCount())
        return part.LocalBounds();
    Bounds all = Around(mesh->VertexAt(0).pos);
    for (size_t i = 1; i < mesh->VertexCount(); ++i)
        all = Joined(all, Around(mesh->VertexAt(i).pos));
    return all;
}

Bounds WorldExtentOf(const MeshRenderer& part) {
    const Bounds box = ExtentOf(part);
    Bounds all = Around(part.object->ToWorld(box.lo));
    for (int corner = 1; corner < 8; ++corner) {
        // Each bit picks low or high on one axis: corner 5 is high x, low y, high z. A turned part
        // can have any corner outermost.
        const Vec3 side{float(corner & 1), float(corner >> 1 & 1), float(corner >> 2)};
        all = Joined(all, Around(part.object->ToWorld(box.lo + box.Size() * side)));
    }
    return all;
}
