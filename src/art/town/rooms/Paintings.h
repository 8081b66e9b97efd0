// Pictures laid on walls, flat and bright. Their lower edge is y = 0, the wall z = 0.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Mesh.h"

namespace art::town {

void PaintPicture(Mesh& m, Chance& dice, float wide, float high); // one of many small ones
void PaintMural(Mesh& m, float wide, float high);                 // the town at sunrise

} // namespace art::town
