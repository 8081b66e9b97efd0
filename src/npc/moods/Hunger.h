// Everybody gets hungry, and eats or drinks what they were given.
#pragma once

class CharacterAI;

void GetHungry(CharacterAI& ai);
