// Who stands by does not look away: somebody tells off whoever strikes a small child or an animal,
// and a teacher's word ends a quarrel in class.
#pragma once

#include <vector>

class CharacterAI;
class Object;

std::vector<CharacterAI*> WhoSees(const Object& victim); // and can help; the nearest first

bool IsTeacher(const Object& who);
bool IsSpared(const Object& who); // nobody's blows do anything to it: a small child, an animal
const Object* SparedAbove(const Object& part); // whose part it is; none: nobody's who is spared
bool IsCalledToOrder(const Object& fighter, const Object& foe); // by the teacher of a lesson
void SayStop(const Object& spared, const Object& attacker);
