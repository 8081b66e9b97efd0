// Friends who go along talk on the way: of what they see, of old times, and of this and that, to
// which the player has an answer.
#pragma once

class CharacterAI;

void ChatAlong(const CharacterAI& companion);
void SayThatItWaits(const CharacterAI& companion); // outside, for whomever it follows
