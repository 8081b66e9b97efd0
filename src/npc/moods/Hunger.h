// Everybody gets hungry, and eats or drinks what they were given.
#pragma once

class CharacterAI;
class CharacterStatus;

void GetHungry(CharacterAI& ai);
void Feed(CharacterStatus& who, bool isDrink = false); // at a table, which pleases them
