/*
 * Wins a trophy once the player has spent a second within seven metres of somebody whose body is
 * rendered; leaving that range starts the count again, while an unrendered body only pauses it.
 */
#include "core/trophies/JetAoiTrophyTrigger.h"

#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"

namespace {

constexpr float kNear = 7, kLong = 1; // metres, and seconds

} // namespace

void JetAoiTrophyTrigger::Frame() {
    const Ref<IsRendered>& body = object->Get<CharacterAI>()->m_IsRendered;
    if (System().GetDistancePlayer(object->Position()) >= kNear * kNear)
        SecCnt = 0;
    else if (body && body->_isRendered)
        SecCnt += Game::Instance().time.Delta;
    // Stays true on the frames that follow, which is harmless as MissionClear ignores a trophy
    // already won.
    if (SecCnt >= kLong) TrophyManager::Instance()->MissionClear(Trophy::ID::JetAoiRun);
}
