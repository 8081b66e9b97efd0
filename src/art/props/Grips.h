// Where hands hold things: in the space of a wrist, for a grown-up hand of either sex.
#pragma once
#include "art/shapes/Mesh.h"

#include <span>
#include <string_view>

namespace art {

struct Grip {
    const char *name, *path; // the prop
    bool left;
    Vec3 at, turn;
    float size;
    Mat4 Place() const { return Move(at) * Euler(turn) * Mat4::Scaling(size); }
};
std::span<const Grip> Grips();

} // namespace art
