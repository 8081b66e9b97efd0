/*
 * Measures boxes around mesh parts, in their own space, in the world or along the sides of a whole
 * thing. The last two carry the eight corners of the first box over and join them.
 */
#include "kit/models/Extent.h"

#include "engine/render/MeshRenderer.h"

namespace {

Bounds Around(Vec3 point) { return {point, point}; }

Vec3 Corner(const Bounds& box, int number) { // 0..7
    // Each bit of the number picks the high side on one axis: 5 is 101 in binary, so high x, low
    // y, high z.
    return box.lo +
           box.Size() * Vec3{float(number & 1), float(number >> 1 & 1), float(number >> 2)};
}

} // namespace

Bounds ExtentOf(const MeshRenderer& part) {
    const MeshData* const mesh = part.Mesh().get();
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
    for (int corner = 1; corner < 8; ++corner)
        all = Joined(all, Around(part.object->ToWorld(Corner(box, corner))));
    return all;
}

Bounds OwnSpaceOf(const Object& thing) {
    const Quat back = Inverse(thing.Rotation());
    Bounds all{Vec3{1e9f}, Vec3{-1e9f}};
    for (const MeshRenderer* part : thing.GetAllBelow<MeshRenderer>()) {
        const Bounds box = ExtentOf(*part);
        for (int corner = 0; corner < 8; ++corner) {
            const Vec3 world = part->object->ToWorld(Corner(box, corner));
            // Only place and rotation are undone, not scale, so the box stays in metres.
            all = Joined(all, Around(back * (world - thing.Position())));
        }
    }
    // Without any part the box is still inside out, as it began, and a cube of 0.4 m stands in.
    return all.lo.x <= all.hi.x ? all : Bounds{Vec3{-0.2f}, Vec3{0.2f}};
}
