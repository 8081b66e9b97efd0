// A person's head and shoulders as a small picture, painted without a graphics card.
#pragma once

#include "art/people/Figure.h"

namespace art {

// Square, rgba, top row first.
std::vector<uint8_t> PaintPortrait(const Figure& figure, int side, Color ground);

} // namespace art
