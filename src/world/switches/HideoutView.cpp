/*
 * Swaps two sets of objects and tells the music whenever the main camera, and no other collider,
 * crosses the trigger.
 */
#include "world/switches/HideoutView.h"

#include "core/SystemManager.h"
#include "core/music/Music.h"
#include "kit/characters/camera/Noticed.h"

void HideoutView::Note(const Collider& other, bool isInside) const {
    if (!IsMainCamera(other)) return;
    Inside->SetActive(isInside);
    Outside->SetActive(!isInside);
    System().music->ViewIsInHideout(isInside);
}
