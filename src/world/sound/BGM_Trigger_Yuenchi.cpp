#include "world/sound/BGM_Trigger_Yuenchi.h"

#include "core/SystemManager.h"
#include "core/music/Music.h"
#include "engine/physics/Collider.h"

void BGM_Trigger_Yuenchi::Tell(const Collider& other, bool isIn) {
    if (other.object->tag == "MainCamera") System().music->ViewIsInPark(isIn);
}
