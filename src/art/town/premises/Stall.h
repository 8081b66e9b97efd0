// What the stalls have in common: one open side in the north, half of it a counter.
#pragma once
#include "art/town/premises/Premises.h"

namespace art::town {

Vec2 StallCounter(In& in, Color body, Color top, const char* clerk); // answers its middle
void StallCurtain(In& in, Color a, Color b); // short cloths under the opening's upper edge
void StallFront(Outside& out);

} // namespace art::town
