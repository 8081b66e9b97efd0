#include "npc/fights/Flight.h"

#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

void RunawayStart(CharacterAI& ai) { Interrupt(ai, MoveMode::Runaway); }
void DuckingON(CharacterAI& ai) { ai.isDucking = true; }
void DuckingOFF(CharacterAI& ai) { ai.isDucking = false; }
void ConfusionStartInvoke(CharacterAI&, bool) {}
