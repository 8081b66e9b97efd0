// Enemies need no reason: whoever comes near them has a fight.
#pragma once

class CharacterAI;

void LookForTrouble(CharacterAI& ai);
