/*
 * Sets the wandering brush going when the player's body, not a trigger, enters.
 */
#include "events/scrubs/ScrubWalkON.h"

#include "engine/physics/Collider.h"
#include "events/scrubs/ScrubManager.h"

void ScrubWalkON::TriggerEnter(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player")
        ScrubManager::Instance()->ScrubFridgeWalk();
}
