// Where one part of somebody's day ends and another begins.
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/SchoolBag.h"
#include "npc/actions/Steps.h"
#include "npc/homes/Threshold.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

Then Begin(CharacterAI& ai, std::vector<NextMove> day) {
    ai.isActionMode = ActionMode::None;
    ai.ResetPatrol();
    ai.m_CharacterAI_Time->SetNextMove(std::move(day));
    ai.m_CharacterAI_Time->Next(false, false);
    return Then::Stay;
}

} // namespace

Then BeginSchool(CharacterAI& ai) {
    return Begin(ai, StudentManager::Instance()->GetAI_School(*ai.m_CharacterStatus));
}

// Who is in no club goes on with the day.
Then BeginAfterSchool(CharacterAI& ai) {
    if (!StudentManager::IsInClub(*ai.m_CharacterStatus)) return Then::GoOn;
    return Begin(ai, StudentManager::Instance()->GetAI_Club(*ai.m_CharacterStatus));
}

// Whoever has no front door goes when nobody looks: keepers behind their shops, and whom the lift
// takes home. So does whoever is in a hall already.
Then GoToSleep(CharacterAI& ai) {
    const bool isSeen = IsInView(ai);
    if (isSeen && !Threshold::IsBeforeDoor(ai)) return Then::Stay;
    if (HasGrown(*ai.object)) { // neither door nor bed is for giants
        ai.m_CharacterStatus->RegainSize(!isSeen);
        return Then::Stay;
    }
    if (!Threshold::GoIn(ai)) SleepAtHome(ai);
    return Then::Stay;
}

void SleepAtHome(CharacterAI& ai) {
    LeaveWork(ai);
    WearOwnClothes(ai);
    if (DressesByTheHour(ai)) KabanToru(ai);
    ai.CheckComplite();
    StudentManager::Instance()->StayAtHome(ai);
}

Then StopEverything(CharacterAI& ai) {
    ai.StopAbilities();
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->TryStopAllAbilities();
    return Then::GoOn;
}
