// Running away: home, to the police box to report it, or to another refuge. Whoever runs home stays
// there until the next morning; the others come out again when it is over.
#pragma once

class CharacterAI;

void RunawayStart(CharacterAI& ai);
void TakeFright(CharacterAI& ai);        // at what others have to bear: comes back once it is quiet
bool Runaway(CharacterAI& ai);           // a step of it; true: need not run
bool HasToReport(const CharacterAI& ai); // that the player has struck somebody, and not got it back
void TakeHeart(CharacterAI& ai);         // nothing shows of its fear any more
void DuckingON(CharacterAI& ai);
void DuckingOFF(CharacterAI& ai);
