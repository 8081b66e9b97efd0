// Two hands that meet, wherever their owners' clips would have them.
#pragma once

class Object;

namespace Handclasp {
void Join(Object& right, Object& left); // their owners, by the hand they give; in each late frame
void Clap(Object& one, Object& other);  // the right ones, held up; in each late frame
void LetGo(Object& who);
} // namespace Handclasp
