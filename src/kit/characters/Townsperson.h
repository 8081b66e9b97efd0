// People and animals whom the player does not lead.
#pragma once

#include "engine/objects/Object.h"

inline bool IsTownsperson(const Object& who) {
    return who.tag == "Character 1" || who.tag == "Enemy";
}
