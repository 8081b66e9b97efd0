/*
 * Hangs everything on one curve: the same function of the share along the width places the rope's
 * points and the tops of the streamers, so both follow the sag.
 */
#include "art/machines/Ornaments.h"

#include "art/shapes/Forms.h"

namespace art {

// A straw rope with paper streamers, and a note on it.
Model DoorSeal(const char* words, float width) {
    constexpr Color straw = 0xd8b06a, paper = 0xfdfbf5, ink = 0xc8402e;
    constexpr float high = 1.25f, sag = 0.07f, step = 0.07f;
    Model v;
    Mesh& m = v.Root().plain;
    // share runs from -1 to 1; a parabola gives 1.25 at both ends and 1.18 in the middle.
    const auto at = [&](float share) {
        return Vec3{share * width / 2, high - sag * (1 - share * share), 0};
    };
    Pipe(m.Ink(straw, Surface::Satin), {at(-1), at(-0.5f), at(0), at(0.5f), at(1)}, 0.022f, 7, 8);
    for (const float share : {-0.8f, -0.55f, 0.55f, 0.8f})
        for (int i = 0; i < 3; ++i) {
            const Vec3 corner = at(share) + Vec3{i % 2 ? 0 : -0.03f, -step * float(i + 1), 0};
            m.Ink(paper).Box(corner, corner + Vec3{0.05f, step, 0.004f});
        }
    Words(v.Root(), words, 0.13f, ink, paper, Move({0, high - 0.2f, 0.026f}));
    return v;
}

} // namespace art
