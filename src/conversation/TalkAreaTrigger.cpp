#include "conversation/TalkAreaTrigger.h"

#include "conversation/PartnerSearch.h"
#include "core/SystemManager.h"
#include "engine/physics/Collider.h"

void TalkAreaTrigger::TriggerEnter(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player" && TCharacter)
        System().partners->Hold(*TCharacter);
}

void TalkAreaTrigger::TriggerExit(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player") System().partners->Forget();
}
