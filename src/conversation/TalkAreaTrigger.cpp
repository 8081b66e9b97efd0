#include "conversation/TalkAreaTrigger.h"

#include "core/SystemManager.h"
#include "core/choices/Choices.h"
#include "engine/physics/Collider.h"

void TalkAreaTrigger::TriggerEnter(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player" && TCharacter)
        System().choices->OfferPartner(*TCharacter);
}

void TalkAreaTrigger::TriggerExit(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player") System().choices->ForgetPartner();
}
