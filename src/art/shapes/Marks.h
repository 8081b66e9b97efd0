// The little pictures that hover over heads, each with a white rim like a sticker.
#pragma once

#include <cstdint>
#include <vector>

namespace art {

enum class Mark { Heart, Anger, Note, Up, Down, Smile, Frown, Sleep, ThrowingStar };

constexpr int kMarkPixels = 96;
std::vector<uint8_t> PaintMark(Mark mark); // rgba, square, top row first

} // namespace art
