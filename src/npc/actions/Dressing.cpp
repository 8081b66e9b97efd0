#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"

// What the player has picked for those whom one can play stays on; for all others it ends here.
Then ChangeInto(CharacterAI& ai, Cloth cloth) {
    const bool isChosen = ai.CanResetCloth() && !ai.isClothOfPlace && !DressesByTheHour(ai);
    if (ai.IsPlayed() || isChosen) return Then::GoOn;
    ai.PickedCloth = {};
    WearHere(ai, cloth);
    return Then::GoOn;
}

Then ChangeBack(CharacterAI& ai) {
    WearOwnClothes(ai);
    return Then::GoOn;
}
