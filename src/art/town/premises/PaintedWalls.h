// Large walls that would be bare: a painted band runs along their foot, open at the doors.
#pragma once
#include "art/town/Side.h"
#include "art/town/premises/Outside.h"

namespace art::town {

struct OuterWall {
    float half; // its length
    Mat4 frame; // from its middle's foot; z leads away from the building
};
OuterWall WallTowards(const Outside& out, Side side);

void PaintBands(Outside& out, Color color);
// In each bay of the walls without a door.
void HangEmblems(Outside& out, void (*emblem)(Mesh&), float up);

} // namespace art::town
