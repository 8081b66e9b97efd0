/*
 * Puts a box in front of a keeper: when the player enters, the keeper is held as the partner, and
 * when the player leaves, the partner is forgotten.
 */
#include "conversation/TalkAreaTrigger.h"

#include "conversation/PartnerSearch.h"
#include "core/SystemManager.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"

void TalkAreaTrigger::AddTo(Object& keeper) {
    Object& area = AddZone(keeper, "Talk area", {0, 1, 1.4f}, {1.8f, 2, 1.8f});
    area.SetLayer(Layer::Doorway);
    area.Add<TalkAreaTrigger>().TCharacter = keeper;
}

void TalkAreaTrigger::Entered(Object&) {
    if (TCharacter) System().partners->Hold(*TCharacter);
}

void TalkAreaTrigger::Left(Object&) { System().partners->Forget(); }
