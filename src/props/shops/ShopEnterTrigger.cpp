/*
 * Switches Enter as colliders tagged "Player" come and go, passing over those that are triggers
 * themselves.
 */
#include "props/shops/ShopEnterTrigger.h"

#include "engine/physics/Collider.h"

void ShopEnterTrigger::TriggerEnter(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player") Enter = true;
}

void ShopEnterTrigger::TriggerExit(Collider& other) {
    if (!other.IsTrigger() && other.object->tag == "Player") Enter = false;
}
