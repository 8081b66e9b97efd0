/*
 * Switches objects off after a delay, by the player's distance or in their first frame.
 */
#include "world/areas/UnActive.h"

#include "core/SystemManager.h"

namespace {
constexpr int kDistanceSlot = 2;
} // namespace

void UnActive::UnActiveInvoke() {
    object->SetActive(false);
    if (DestroyON) object->Destroy();
}

void DistanceCheckUnvisible::Frame() {
    // Other values of FrameCnt spare the distance query.
    if (SystemManager::FrameCnt != kDistanceSlot) return;
    if (System().GetDistancePlayer(object->Position()) >= dis) object->SetActive(false);
}

void CharacterUnActiveOnStart::Frame() {
    // Disabled first, so that the object can be switched on again later and stay on.
    SetEnabled(false);
    object->SetActive(false);
}
