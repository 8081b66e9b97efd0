// What each sign shows.
#pragma once
#include "art/shapes/Canvas.h"
#include "art/town/signs/Signs.h"

namespace art {

void Paint(Sign sign, Canvas& canvas, const Font& font);
void Chalk(Sign board, Canvas& canvas, const Font& font); // what is written on a blackboard

} // namespace art
