/*
 * Swaps this object for ReplaceEnemy when the player enters it while armed, and Reset swaps them
 * back, putting the foe where this object is. Reset also disarms it, so ON must be set again
 * before a touch counts; Wake works without it.
 */
#include "actions/combat/EnemyReplaceTrigger.h"

#include "engine/physics/Collider.h"

void EnemyReplaceTrigger::TriggerEnter(Collider& other) {
    if (ON && other.object->tag == "Player") Wake();
}

void EnemyReplaceTrigger::Wake() {
    if (!ReplaceEnemy) return;
    object->Get<Collider>()->SetEnabled(false);
    ReplaceEnemy->SetActive(true);
    object->SetActive(false);
}

void EnemyReplaceTrigger::Reset() {
    ON = false;
    if (ReplaceEnemy) {
        ReplaceEnemy->SetActive(false);
        ReplaceEnemy->SetPosition(object->Position());
        ReplaceEnemy->SetLocalRotation(object->LocalRotation());
    }
    object->SetActive(true);
    if (auto* area = object->Get<Collider>()) area->SetEnabled(true);
}
