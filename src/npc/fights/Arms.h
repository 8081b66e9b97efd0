// What somebody fights with, and how far that reaches.
#pragma once

class CharacterAI;
class Object;

void HasWeaponCheck(CharacterAI& ai);          // what it owns
void Draw(CharacterAI& ai, const Object& foe); // takes what suits into the hand
void PutAway(CharacterAI& ai);
bool Reaches(const CharacterAI& ai, const Object& foe);
bool Strike(CharacterAI& ai, Object& foe); // false: not yet
bool HoldsFire(const CharacterAI& ai);     // a sniper stays, and waits for a free view
void EndBurst(const CharacterAI& ai);      // of what shoots for as long as it is held
