#pragma once
#include "art/shapes/Canvas.h"
#include "art/town/Signs.h"

namespace art {

void Chalk(Sign board, Canvas& c, const Font& font); // what is written on a blackboard

} // namespace art
