// A blow or two of the player may be a slip: somebody pays it back once, and all are even. Whoever
// goes on striking has a fight, and so has who strikes an officer or knocks somebody out.
#pragma once

class CharacterAI;
class Object;

void StrikeBack(CharacterAI& ai, Object& attacker); // for itself, or for somebody near
void CountBlow(const CharacterAI& struck, const Object& attacker);
bool PayBack(CharacterAI& player, const Object& striker);     // nobody else need mind that blow
void BeLenient(CharacterAI& officer, const Object& attacker); // comes for a slip: one blow will do
bool IsEven(const CharacterAI& ai, const Object& foe);
