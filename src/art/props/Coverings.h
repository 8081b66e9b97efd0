// What a surface can be covered with: stone, wood, cloth, grass ... Each picture is a metre wide
// and repeats without a seam.
#pragma once
#include "math/MeshData.h"

#include <span>
#include <string_view>

namespace art {

struct Covering {
    std::string_view name;
    Vec3 (*paint)(Vec2 at); // sRGB, 0..1, at a place of 0..1; none: it has one colour
    Color tint = 0xffffff;
    Surface surface = Surface::Matt;
    bool isClear = false;
};
std::span<const Covering> Coverings();
const Covering* FindCovering(std::string_view name);

std::vector<uint8_t> Paint(const Covering& covering, int size); // size x size pixels, rgba

// The same shape, ready to be covered: all white, and with uv in metres on each side.
MeshData Uncovered(const MeshData& mesh, Surface surface);

} // namespace art
