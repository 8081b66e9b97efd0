// A blow or two of the player may be a slip: somebody pays it back once, and all are even. Whoever
// goes on striking has a fight.
#pragma once

class CharacterAI;
class Object;

void StrikeBack(CharacterAI& ai, Object& attacker); // for itself, or for somebody near
void CountBlow(const CharacterAI& struck, const Object& attacker);
bool PayBack(CharacterAI& player, const Object& striker); // nobody else need mind that blow
bool IsEven(const CharacterAI& ai, const Object& foe);
