// A blow or two of the player may be a slip: somebody pays it back once, and all are even. Whoever
// goes on striking has a fight, and so has who strikes an officer or knocks somebody out. Nobody
// reports what is paid back, and for another slip one officer's blow will do.
#pragma once

class CharacterAI;
class Object;

void StrikeBack(CharacterAI& ai, Object& attacker); // for itself, or for somebody near
void RunFromBlow(CharacterAI& ai, Object& attacker, bool hasOnlySeenIt = false);
void CountBlow(const CharacterAI& struck, const Object& attacker);
bool MeansBlows(const CharacterAI& player);                // has struck somebody peaceful just now
bool IsPeaceful(const Object& who);                        // fights only if somebody else begins
bool PayBack(CharacterAI& player, const Object& striker);  // nobody else need mind that blow
void Settle(const CharacterAI& ai, Object& foe);           // with a word instead
bool IsOverSlip(const CharacterAI& ai, const Object& foe); // its fight or flight
bool IsEven(const CharacterAI& ai, const Object& foe);
