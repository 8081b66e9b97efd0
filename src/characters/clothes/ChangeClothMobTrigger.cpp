#include "characters/clothes/ChangeClothMobTrigger.h"

#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"

void ChangeClothMobTrigger::TriggerEnter(Collider& other) {
    if (other.IsTrigger() || other.object->tag != "Character 1") return;
    auto* mind = other.object->Get<CharacterAI>();
    if (!mind) return;
    if (ResetCloth)
        mind->ResetCloth(false);
    else
        mind->ChangeCloth(ClothType, false);
}
