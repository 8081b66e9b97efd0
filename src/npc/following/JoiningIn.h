// What people do because whom they follow does it.
#pragma once

class CharacterAI;
class Object;

bool IsInTheSameRoom(const CharacterAI& ai); // they see and hear each other
bool LooksRound(const CharacterAI& ai);      // now and then, as it takes long

bool SitsAlong(CharacterAI& ai);      // takes a seat when they do, and gets up when they do
void FinishMeal(CharacterAI& ai);     // of which some has been eaten
bool IsFetched(CharacterAI& ai);      // whoever was left behind sits in the car all the same
bool SleepsAlong(CharacterAI& ai);    // the same in a bed of its own
void SleepMeanwhile(CharacterAI& ai); // lies there once the clock has jumped, however far it was

bool MayStayOvernight(const CharacterAI& ai); // at home, while there is a bed or room for one
bool FindsNoSeat(const CharacterAI& ai);      // as whom it follows sits down
bool FindsNoBed(const CharacterAI& ai);       // though whom it follows has gone to bed
