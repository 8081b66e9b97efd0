// What shores have in common.
#pragma once
#include "art/town/places/Outdoors.h"

namespace art::town {

constexpr Color kPaints[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb}; // of gay things

// Up along a wall that is too high to climb, to a landing whose middle is `top`.
void WaterSteps(Site& site, Vec3 top, float yaw, float surface, float bed);
void ShoreRock(Site& site, float x, float z, float size, Chance& dice);

} // namespace art::town
