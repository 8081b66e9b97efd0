// What rooms of the three homes have in common.
#pragma once
#include "art/town/rooms/Decor.h"

namespace art::town {

void KitchenUnits(In& in, float stove, float refrigerator); // at the east wall
void Television(In& in, Side side, float u);
void Bathroom(In& in, const char* tub);

// What makes a room cosy, beyond its furniture.
void DecorateLivingRoom(In& in);
void DecorateBedroom(In& in, Color wardrobe, Color bear);

} // namespace art::town
