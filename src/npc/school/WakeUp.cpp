// In the morning a new day begins for everybody, wherever they are.
#include "actions/CharacterRespawner.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/OutOfSight.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/homes/Bedrooms.h"
#include "npc/homes/Threshold.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

bool MayAppearAtHome(const CharacterAI& who) {
    const Ref<Object>& home = who.m_CharacterStatus->HomePoint;
    const auto* entrance = home ? home->Get<HomeEntrance>() : nullptr;
    return IsOutOfSight(who.WakeupPos) || (entrance && !entrance->IsWatched());
}

// In a bed that may be anywhere, but nobody sees it.
bool SleepsSomewhere(const CharacterAI& who) {
    return who.m_Sleep && who.m_Sleep->m_Active && !IsBedtime(*who.object) &&
           IsOutOfSight(who.object->Position());
}

} // namespace

void StudentManager::AwaitMorning(CharacterAI& who) {
    const TownClock& clock = *System().clock;
    who.WakeupDay = clock.day() + (clock.GameTime() < who.WakeupTime ? 0 : 1);
}

bool StudentManager::IsMorning(const CharacterAI& who) {
    const TownClock& clock = *System().clock;
    return clock.day() > who.WakeupDay ||
           (clock.day() == who.WakeupDay && clock.GameTime() > who.WakeupTime);
}

// Whoever the settings hide sleeps on until they show it again.
bool StudentManager::IsDue(const CharacterAI& who) const {
    return IsMorning(who) && !IsHidden(*who.object);
}

void StudentManager::AddWakeUpObj(CharacterAI& who) {
    if (who.object->Get<CharacterRespawner>()) wakeUp_.emplace_back(who);
}

void StudentManager::RemoveWakeUpObj(const CharacterAI& who) {
    std::erase_if(wakeUp_, [&](const Ref<CharacterAI>& one) { return one.Get() == &who; });
}

// One at a time: they do not all appear in the same frame. Who has no front door waits until nobody
// looks.
void StudentManager::WakeNext() {
    std::erase_if(wakeUp_, [](const Ref<CharacterAI>& one) { return !one; });
    const auto next = std::ranges::find_if(
        wakeUp_, [&](const Ref<CharacterAI>& who) { return IsDue(*who) && MayAppearAtHome(*who); });
    if (next == wakeUp_.end()) return;
    CharacterAI& who = **next;
    RemoveWakeUpObj(who);
    WakeUp(who);
}

// But when the clock jumps past their morning, they are where they would be by now.
void StudentManager::WakeAll() {
    for (const Ref<CharacterAI>& who : std::vector(wakeUp_)) {
        if (!who || !IsDue(*who)) continue;
        RemoveWakeUpObj(*who);
        WakeUp(*who);
    }
}

void StudentManager::WakeUp(CharacterAI& who) {
    Object& person = *who.object;
    who.isSleepDiss = false;
    Threshold::Interrupt(who); // whoever was hidden on the doorstep would go in now
    person.SetActive(true);
    if (who.m_Sleep && who.IsAlive()) who.m_Sleep->StopAbility(true);
    if (who.IsAlive())
        who.MoveWithNavMesh(who.WakeupPos);
    else
        person.Get<CharacterRespawner>()->SpawnLocal(who.WakeupPos, {});
    who.StopAbilities();
    if (who.m_chatEvent) who.m_chatEvent->Reset();
    who.ResetAI(true);
    BeginDay(person);
}

void StudentManager::GreetMorning(CharacterAI& who) {
    if (!IsMorning(who)) return;
    const auto isFree = [&] { return !who.DefendHuman && !IsInterrupted(who); };
    const bool isLeft = isFree() && !who.IsPlayed() && !WaitsForPlayer(who);
    if (isLeft && SleepsSomewhere(who) && MayAppearAtHome(who)) return WakeUp(who);
    GiveDay(who);
    who.ResetAim();                                // of yesterday, if it was hidden since
    if (who.m_chatEvent) who.m_chatEvent->Reset(); // yesterday's farewell
    if (!isFree() || GetClassroomFromID(who.m_CharacterStatus->ID) < 0) return;
    GetReadyForSchool(who);
}
