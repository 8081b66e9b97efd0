/*
 * Clears the archery trophy on a solid collider tagged Arrow, then removes itself, so it reports
 * once.
 */
#include "events/challenges/KyudoMatoTrigger.h"

#include "core/trophies/TrophyManager.h"
#include "engine/physics/Collider.h"

void KyudoMatoTrigger::TriggerEnter(Collider& other) {
    if (other.IsTrigger() || other.object->tag != "Arrow") return;
    TrophyManager::Instance()->MissionClear(Trophy::ID::KyudoMato);
    Destroy();
}
