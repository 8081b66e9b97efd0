// How large somebody is for themselves, whatever they hang on.
#pragma once

#include "math/Vec.h"

class CharacterStatus;
class Object;

Vec3 OwnScaleOf(const CharacterStatus& who); // as a child, small or big
void TakeOwnScale(CharacterStatus& who);     // a change that is under way goes on from here
bool IsOnSomebody(const Object& who);        // on a shoulder, on a horse: changes with them
