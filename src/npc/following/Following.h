// Going along with somebody, as a rule with the player: through doors, up stairs, onto the bench
// beside them.
#pragma once

class CharacterAI;
class Object;

void DefendStart(CharacterAI& ai, Object& whom, bool SitCancel); // SitCancel: gets up for it
void DefendEnd(CharacterAI& ai);                                 // goes back to its day
bool IsFollowing(const CharacterAI& ai);
bool SitsAlong(CharacterAI& ai); // takes a seat when they do, and gets up when they do
