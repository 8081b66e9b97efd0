// What people wear in their free time: a few kinds of clothes, each in many colours.
#pragma once

#include "characters/clothes/Cloth.h"
#include "math/Color.h"

class CharacterStatus;

Cloth LeisureClothOf(const CharacterStatus& who);
bool IsForLeisure(Cloth cloth);
Color LeisureColorOf(int number); // the same one for the same number
