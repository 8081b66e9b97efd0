// Running away: home, to the police box, or out of town.
#pragma once

class CharacterAI;

void RunawayStart(CharacterAI& ai);
void DuckingON(CharacterAI& ai);
void DuckingOFF(CharacterAI& ai);
void ConfusionStartInvoke(CharacterAI& ai, bool isAION = true); // true: forgets whom it fights
