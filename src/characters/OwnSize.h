// How large somebody is for themselves, whatever they hang on.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

Vec3 OwnScaleOf(const CharacterStatus& who); // as a child, small or big

// Just now, whatever is right for a child.
bool HasGrown(const Object& who);
bool HasShrunk(const Object& who);
inline bool IsOfOwnSize(const Object& who) { return !HasGrown(who) && !HasShrunk(who); }

void TakeOwnScale(CharacterStatus& who); // a change that is under way goes on from here
bool IsOnSomebody(const Object& who);    // on a shoulder, on a horse: changes with them

// What the studio has chosen for the head. It lasts in other clothes, and as a child.
class ChosenHead : public ComponentOf<ChosenHead> {
public:
    float Size = 1;
};
float HeadSizeOf(const CharacterStatus& who);
void SetHeadSize(CharacterStatus& who, float size); // which ends magic that has blown it up
void ShapeHead(CharacterStatus& who);               // in proportion to the body
