// People as small pictures, painted without a graphics card.
#pragma once

#include "art/people/Figure.h"

namespace art {

// Head and shoulders, or more or less of them. Square, rgba, top row first.
std::vector<uint8_t> PaintPortrait(const Figure& figure, int side, Color ground, float zoom = 1);
// The whole person with hanging arms.
std::vector<uint8_t> PaintStanding(const Figure& figure, int width, int height, Color ground);

// In any pose, and as near as it lets the whole person be seen.
std::vector<uint8_t> PaintPosed(const Figure& figure, const Pose& pose, int width, int height,
                                Color ground);

} // namespace art
