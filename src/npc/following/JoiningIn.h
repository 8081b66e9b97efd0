// What people do because whom they follow does it.
#pragma once

class CharacterAI;
class Object;

bool SitsAlong(CharacterAI& ai);   // takes a seat when they do, and gets up when they do
void FinishMeal(CharacterAI& ai);  // of which some has been eaten
bool IsFetched(CharacterAI& ai);   // whoever was left behind sits in the car all the same
bool SleepsAlong(CharacterAI& ai); // the same in a bed of its own

bool IsInAHome(const Object& who);            // of those one can play
bool MayStayOvernight(const CharacterAI& ai); // there, while a bed is free
