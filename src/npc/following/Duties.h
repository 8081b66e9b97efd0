// What calls people away from the player: the bell of a lesson, an empty stomach, bedtime.
#pragma once

class CharacterAI;

void SetOut(CharacterAI& ai); // it comes along from now on
// Whoever was asked to follow stays, whatever calls: until a goodbye, a night without a bed,
// or a lesson without a chair.
void NoteAsked(CharacterAI& ai, bool wasAsked);
bool WasAsked(const CharacterAI& ai);
// Whoever sits with the player in class or on a ride stays, too; who has come along since the bell
// does until the next one.
bool IsCalledAway(const CharacterAI& ai);
bool Rides(const CharacterAI& ai); // nobody gets out of a car on its way, or off the big wheel
bool HasToBeElsewhere(const CharacterAI& ai); // just now, whomever it follows
double NextDuty(const CharacterAI& ai);       // the second of the day
bool HasLessonLeft(const CharacterAI& ai);    // today, if only the one that is on
bool HasTakenLeave(const CharacterAI& ai);    // says why it has to go, and then may
void GoHome(CharacterAI& ai);                 // at once, as whom it follows goes to bed
void GoMeanwhile(CharacterAI& ai);            // if the clock has jumped over what called it away
