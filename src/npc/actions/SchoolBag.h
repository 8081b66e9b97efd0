// A pupil's bag: on the shoulder on the way, and beside the own desk while they are at school.
#pragma once

#include "math/Vec.h"

class CharacterAI;
class Object;
class SitObject;

void GiveSchoolBag(CharacterAI& ai);                       // every morning, but not on Sundays
void KabanToru(CharacterAI& ai);                           // takes it
void KabanOku(CharacterAI& ai);                            // hangs it up
void PutBagBeside(CharacterAI& ai, const SitObject& seat); // from the shoulder
void ShowBag(const CharacterAI& ai, bool isShown);         // it waits with the uniform, say

void StandBag(Object& bag, Vec3 above, Quat turn); // on the floor below that place

enum class Strap { Worn, Hung, Loose };
void LayStrap(Object& bag, Strap strap);

enum class Hip { Right, Left };
void WearBagAt(Hip hip, Object& wearer); // who may have none
