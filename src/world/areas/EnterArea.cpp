/*
 * Passes each coming and leaving on to the town's places, as true or false for the area's name.
 * One pair of handlers heeds the main camera alone, the other its player trigger.
 */
#include "world/areas/EnterArea.h"

#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "kit/characters/camera/Noticed.h"

void EnterArea::TriggerEnter(Collider& other) {
    if (IsMainCamera(other)) System().places->VisibleArea(AreaName, true);
}

void EnterArea::TriggerExit(Collider& other) {
    if (IsMainCamera(other)) System().places->VisibleArea(AreaName, false);
}

void EnterAreaConvenienceHitColliders::Entered(Object&) {
    System().places->VisibleArea(AreaName, true);
}

void EnterAreaConvenienceHitColliders::Left(Object&) {
    System().places->VisibleArea(AreaName, false);
}
