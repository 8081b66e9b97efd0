#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"

Then ChangeInto(CharacterAI& ai, Cloth cloth) {
    ai.ChangeCloth(cloth, false);
    return Then::GoOn;
}

Then ChangeBack(CharacterAI& ai) {
    ai.ResetCloth(false);
    return Then::GoOn;
}
