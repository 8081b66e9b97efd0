// Several are put in one place when the clock jumps. All but one of them step aside.
#pragma once

#include "math/Vec.h"

#include <optional>

class CharacterAI;

void MakeRoom(CharacterAI& mind);

// Where somebody who comes to stand and chat has to go for it: others are too near. None: nowhere.
std::optional<Vec3> RoomForArms(const CharacterAI& mind);
