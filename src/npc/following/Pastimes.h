// What companions do while the player stands: they turn to each other, stretch, and look about.
#pragma once

class CharacterAI;

void PassTime(CharacterAI& companion);
void EndPastime(CharacterAI& companion); // its hands are free again
