#pragma once

#include "editor/props/ItemNumbers.h"

class Object;

// Puts a new prop before somebody: turned as they are, on the floor or the table that is there, and
// in no wall. Without any room it stands where it would stand on open land.
void StandAhead(Object& prop, const Object& who, PropType type);
