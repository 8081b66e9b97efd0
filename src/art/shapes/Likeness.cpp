/*
 * Frames a set of meshes to fill a picture: a first pass bounds their vertices as the camera sees
 * them, and the matrix made from that centres and scales them for Film.
 */
#include "art/shapes/Likeness.h"

#include "art/shapes/Film.h"

namespace art {
namespace {

constexpr float kAside = 28, kAbove = 18; // degrees
constexpr float kMargin = 1.12f;

} // namespace

std::vector<uint8_t> PaintThing(std::span<const PicturePart> parts, float turn, int width,
                                int height, Color ground) {
    const Mat4 view = Euler({kAbove, 0, 0}) * Turn(turn - kAside);
    Vec3 lo{1e9f}, hi{-1e9f};
    for (const PicturePart& part : parts)
        for (size_t i = 0; i < part.mesh->VertexCount(); ++i) {
            const Vec3 at = Apply(view * part.place, part.mesh->VertexAt(i).pos);
            lo = Min(lo, at), hi = Max(hi, at);
        }
    const Vec3 half = (hi - lo) / 2 * kMargin;
    // Half the height on show. Width counts too: half.x of 2 in a 200 by 100 picture asks for 1.
    // The floor avoids dividing by zero.
    const float shown = std::max({half.y, half.x * float(height) / float(width), 1e-3f});
    const Mat4 framed = Mat4::Scaling(Vec3{1 / shown}) * Move((lo + hi) / -2) * view;
    Film film(width, height, ground);
    for (const PicturePart& part : parts) film.Draw(*part.mesh, framed * part.place, part.tint);
    return film.Develop();
}

} // namespace art
