#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"

// What the player has chosen for somebody stays on.
Then ChangeInto(CharacterAI& ai, Cloth cloth) {
    const bool isChosen = ai.CanResetCloth() && !ai.isClothOfPlace && !DressesByTheHour(ai);
    if (!ai.IsPlayed() && !isChosen) WearHere(ai, cloth);
    return Then::GoOn;
}

Then ChangeBack(CharacterAI& ai) {
    WearOwnClothes(ai);
    return Then::GoOn;
}
