// How the cafe and the cake shop welcome people: both have their door in the west.
#pragma once
#include "art/town/premises/Outside.h"

namespace art::town {

void HangAwning(Outside& out, float z, float wide, Color cloth);
void NameOverDoor(Outside& out, float up, float high); // and a lamp
void FlowersByDoor(Outside& out);

} // namespace art::town
