// What hangs from the ceilings of rooms.
#pragma once
#include "art/town/Frame.h"

namespace art::town {

void HangLamp(Mesh& m, const Look& look, Vec3 ceiling, float tall); // tall: the room

} // namespace art::town
