#include "characters/clothes/ChangeClothMobTrigger.h"

#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"
#include "npc/school/OwnClothes.h"

void ChangeClothMobTrigger::TriggerEnter(Collider& other) {
    auto* mind = PasserBy<CharacterAI>(other);
    if (!mind) return;
    if (ResetCloth)
        WearOwnClothes(*mind);
    else
        WearHere(*mind, ClothType);
}
