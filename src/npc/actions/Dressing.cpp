#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"

Then ChangeInto(CharacterAI& ai, Cloth cloth) {
    if (DressesByTheHour(ai)) WearHere(ai, cloth);
    return Then::GoOn;
}

Then ChangeBack(CharacterAI& ai) {
    WearOwnClothes(ai);
    return Then::GoOn;
}
