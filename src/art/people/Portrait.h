// People as small pictures, painted without a graphics card.
#pragma once

#include "art/people/Figure.h"

#include <optional>

namespace art {

// Head and shoulders, or more or less of them. Square, rgba, top row first.
std::vector<uint8_t> PaintPortrait(const Figure& figure, int side, Color ground, float zoom = 1);
// The whole person with hanging arms.
std::vector<uint8_t> PaintStanding(const Figure& figure, int width, int height, Color ground);

// In any pose, and as near as it lets the whole person be seen: from where that shows most, or
// turned before an eye in front.
std::vector<uint8_t> PaintPosed(const Figure& figure, const Pose& pose, int width, int height,
                                Color ground, std::optional<Mat4> turned = {});

} // namespace art
