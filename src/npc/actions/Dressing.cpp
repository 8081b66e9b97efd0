#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"

Then ChangeInto(CharacterAI& ai, Cloth cloth) {
    if (DressesByTheHour(ai)) ai.ChangeCloth(cloth, false);
    return Then::GoOn;
}

Then ChangeBack(CharacterAI& ai) {
    if (DressesByTheHour(ai)) ai.ResetCloth(false);
    return Then::GoOn;
}
