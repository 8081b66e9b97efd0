// Two hands that meet, wherever their owners' clips would have them.
#pragma once

#include "math/Vec.h"

class Object;

namespace Handclasp {
// From where they would meet by themselves, as the owner of the right one sees it.
struct Moved {
    Vec3 both, right, left; // metres
    Vec3 turn;              // degrees
};
// Their owners, by the hand they give; in each late frame.
void Join(Object& right, Object& left, const Moved& moved = {});
// Of two who face each other; in each late frame.
void Clap(Object& one, Object& other);          // both, held up
void HoldShoulders(Object& one, Object& other); // all four, on the other's shoulders
// A palm on somebody, or below them; in each late frame.
void Lay(Object& who, bool isRight, Vec3 place, Vec3 palm);
void LetGo(Object& who);
} // namespace Handclasp
