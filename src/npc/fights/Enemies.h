// Enemies need no reason: whoever comes near them has a fight.
#pragma once

class CharacterAI;
class Object;

void LookForTrouble(CharacterAI& ai);

// Whoever has other things to do, a robber or a friend who goes along, minds only whom it touches.
Object* FoeTouching(const CharacterAI& ai);
void StandUpTo(CharacterAI& companion); // to such a foe
