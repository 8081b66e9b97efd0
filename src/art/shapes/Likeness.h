// Things as small pictures.
#pragma once

#include "art/shapes/Mesh.h"

#include <memory>
#include <span>

namespace art {

struct PicturePart {
    std::shared_ptr<const MeshData> mesh;
    Mat4 place;
    Vec3 tint{1};
};

// All of it, seen along its z axis after a turn, and a little from above and aside. Rgba, top row
// first.
std::vector<uint8_t> PaintThing(std::span<const PicturePart> parts, float turn, int width,
                                int height, Color ground);

} // namespace art
