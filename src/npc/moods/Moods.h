// What somebody feels for the player: a mark over the head, and a word for a friend.
#pragma once

class CharacterAI;

void CheckMoodParticle(CharacterAI& ai); // when the player comes close, or a liking has changed
void ShowAnger(CharacterAI& ai);         // for some seconds
void LikeUpInstant(CharacterAI& ai);     // it and the player are best friends from now on
bool TagsAlong(const CharacterAI& ai);   // with the player, as best friends do
void RemoveMoodMarks();                  // all that hover over heads now
void RemoveMoodMarks(CharacterAI& ai);
