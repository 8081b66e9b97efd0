// Hands and feet of whoever rides or drives.
//   TakeHold(rider, Limb::LeftHand, bike.Below("leftHand"));
#pragma once

#include "kit/characters/ik/CharacterIK.h"

// Machines say where the wrist or the ankle is. Without a point the limb does as its clip says.
void TakeHold(Object& rider, Limb limb, Object* point, float seconds = 0.25f);
