/*
 * Shows money when the player drives a car into this place, once per GotFlag. MissionClear's
 * answer picks which of the two objects appears; a missing one is passed over.
 */
#include "props/pickups/MoneyActiveTrigger.h"

#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/physics/Collider.h"

void MoneyActiveTrigger::TriggerEnter(Collider& other) {
    if (GotFlag || other.object->tag != "Car" || !System().DriveModeNow()) return;
    GotFlag = true;
    const bool isFirst = TrophyManager::Instance()->MissionClear(Trophy::ID::CarSchoolRoof);
    if (const Ref<Object>& money = isFirst ? MoneyObj : MoneyObjAfter) money->SetActive(true);
}
