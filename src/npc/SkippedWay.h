// Skipped hours are enough for any way. Whoever has a new job at their end is put where that leads;
// all others have arrived.
#pragma once

class CharacterAI;

void ArriveMeanwhile(CharacterAI& mind);
