/*
 * Takes a mind through checks in a fixed order, and only one that passes them all has its
 * timetable moved on and a finished walk completed.
 */
#include "npc/timetable/FollowDay.h"

#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/GuestBeds.h"
#include "npc/homes/Bedrooms.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

void FollowDay(CharacterAI& ai) {
    auto* day = ai.m_CharacterAI_Time.Get();
    if (auto* school = StudentManager::Instance(); school && day) school->GreetMorning(ai);
    // Leaving here keeps SkipStart set, so a jump of the clock is caught up with on a later call.
    if (IsInterrupted(ai) || ai.StopTalkWait > 0 || ai.DefendHuman || ai.WaitMode || ai.IsPlayed())
        return;
    const bool poses = ai.m_CharacterStatus && ai.m_CharacterStatus->PoseMode;
    if (!poses && SleepsTonight(*ai.object) && !HasOwnRoom(*ai.object)) return ChangeRooms(ai);
    if (WaitsForPlayer(ai)) return;
    // A pending skip rules out the restart: Next never gets both flags as true.
    if (day) day->Next(ai.SkipStart, !ai.SkipStart && day->IsPushedAway());
    const bool hasArrived = ai.PatrolEnd && !ai.Patrol;
    const bool isFree =
        ai.isActionMode == ActionMode::None && ai.nextActionMode == ActionMode::None;
    if (hasArrived && isFree) ai.CheckComplite();
}
