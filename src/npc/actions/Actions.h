// What somebody does where they are: sit down, turn, write, eat, change clothes. A table, a row an
// action. The mind performs its own one with each of its steps:
//   ai.isActionMode = ActionMode::SitNote;
#pragma once

#include "npc/Modes.h"

class CharacterAI;

// One step of it. With Reset it is over when it is done; without, it is only shown once more.
void ActionCheck(CharacterAI& ai, ActionMode amode, bool Reset);

// What stays of an action when it is over.
enum class Lasting { Nothing, Clothes, Bag, Class }; // the last: for a whole class
Lasting LastingOf(ActionMode mode);
bool CatchUp(CharacterAI& ai, ActionMode missed, Lasting kind); // false: nothing of that kind
bool IsChange(ActionMode mode);                                 // out of one's own clothes

void ComeNearTalkReset(CharacterAI& ai); // greets again, after a speech
