#include "characters/clothes/ChangeClothMobTrigger.h"

#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"

void ChangeClothMobTrigger::TriggerEnter(Collider& other) {
    auto* mind = PasserBy<CharacterAI>(other);
    if (!mind) return;
    if (ResetCloth)
        mind->ResetCloth(false);
    else
        mind->ChangeCloth(ClothType, false);
}
