// The list of those who come back in the morning.
#include "actions/CharacterRespawner.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

void StudentManager::AddWakeUpObj(CharacterAI& who) {
    if (!who.object->Get<CharacterRespawner>()) return;
    const TownClock& clock = *System().clock;
    who.WakeupDay = clock.day() + (clock.GameTime() < who.WakeupTime ? 0 : 1);
    wakeUp_.emplace_back(who);
}

void StudentManager::RemoveWakeUpObj(const CharacterAI& who) {
    std::erase_if(wakeUp_, [&](const Ref<CharacterAI>& one) { return one.Get() == &who; });
}

// One at a time: they do not all appear in the same frame.
void StudentManager::WakeNext() {
    std::erase_if(wakeUp_, [](const Ref<CharacterAI>& one) { return !one; });
    if (wakeUp_.empty()) return;
    next_ = (next_ + 1) % wakeUp_.size();
    const Ref<CharacterAI> who = wakeUp_[next_];
    const TownClock& clock = *System().clock;
    if (clock.day() < who->WakeupDay || clock.GameTime() <= who->WakeupTime) return;
    RemoveWakeUpObj(*who);
    WakeUp(*who);
}

void StudentManager::WakeUp(CharacterAI& who) {
    Object& person = *who.object;
    if (who.DefendHuman && who.IsAlive()) { // has stayed with somebody
        AddWakeUpObj(who);
        return BeginDay(person);
    }
    person.SetActive(true);
    if (who.IsAlive())
        who.MoveWithNavMesh(who.WakeupPos);
    else
        person.Get<CharacterRespawner>()->SpawnLocal(who.WakeupPos, {});
    who.StopAbilities();
    if (who.m_chatEvent) who.m_chatEvent->Reset();
    who.ResetAI(true);
    BeginDay(person);
}
