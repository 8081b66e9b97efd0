#include "core/trophies/JetAoiTrophyTrigger.h"

#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/trophies/TrophyManager.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"

namespace {

constexpr float kNear = 7; // metres
constexpr int kLooks = 3;
constexpr int kSlots[] = {1, 10, 20};

} // namespace

void JetAoiTrophyTrigger::Started() {
    for (const int slot : kSlots)
        System().schedule->On(FrameSchedule::Slot(slot), *this, &JetAoiTrophyTrigger::Check);
}

void JetAoiTrophyTrigger::Check() {
    const bool isNear =
        object->IsActive() && System().GetDistancePlayer(object->Position()) < kNear * kNear;
    const Ref<IsRendered>& body = object->Get<CharacterAI>()->m_IsRendered;
    if (!isNear)
        SecCnt = 0;
    else if (body && body->_isRendered && ++SecCnt == kLooks)
        TrophyManager::Instance()->MissionClear(Trophy::ID::JetAoiRun);
}
