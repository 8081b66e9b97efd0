/*
 * Tells the music when the main camera, rather than the player, enters or leaves.
 */
#include "world/sound/BGM_Trigger_Yuenchi.h"

#include "core/SystemManager.h"
#include "core/music/Music.h"
#include "kit/characters/camera/Noticed.h"

void BGM_Trigger_Yuenchi::Tell(const Collider& other, bool isIn) {
    if (IsMainCamera(other)) System().music->ViewIsInPark(isIn);
}
