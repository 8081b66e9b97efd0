// What stands before and hangs on the houses where people live.
#pragma once
#include "art/town/premises/Outside.h"

namespace art::town {

void HomeFront(Outside& out);
void Dwelling(Outside& out); // of an ordinary house, with its front garden
void Flats(Outside& out);

void Pot(Mesh& m, Vec3 foot, Chance& dice); // with flowers
void AirConditioner(Mesh& m, Vec3 foot);    // its back at z = 0

} // namespace art::town
