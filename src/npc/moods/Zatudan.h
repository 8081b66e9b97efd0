// Pupils on their way chat with a classmate, or say something to themselves.
#pragma once

class CharacterAI;

inline int ZatudanCnt = 0; // occasions to let pass, whoever has them

void ZatudanStart(CharacterAI& ai); // as it comes into view
// False: whoever goes along all day mostly says nothing rather than what was heard today.
bool TalkWith(CharacterAI& ai, CharacterAI& partner);
void ZatudanCheck(CharacterAI& ai); // now and then: it may also have come within earshot
