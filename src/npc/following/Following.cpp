#include "npc/following/Following.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Seats.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr float kNear = 4;    // metres, from the leader's seat
constexpr float kSeatsIn = 5; // metres around it

const Sit* SeatOf(const Ref<Object>& leader) {
    const auto* sit = leader ? leader->Get<Sit>() : nullptr;
    return sit && sit->m_Active && sit->m_SitObject ? sit : nullptr;
}

SharedList<Ref<Object>>* FollowersOf(const Ref<Object>& leader) {
    auto* status = leader ? leader->Get<CharacterStatus>() : nullptr;
    return status ? &status->DefenderChara : nullptr;
}

void Leave(CharacterAI& ai) {
    if (auto* companions = FollowersOf(ai.DefendCharacter)) std::erase(**companions, ai.object);
}

} // namespace

bool IsFollowing(const CharacterAI& ai) { return ai.DefendHuman; }

void DefendStart(CharacterAI& ai, Object& whom, bool SitCancel) {
    if (!ai.DefendHuman) ai.PurposeModeOriginal = ai.isPurposeMode;
    Leave(ai);
    ai.isPurposeMode = PurposeMode::Defender;
    ai.ResetPatrol();
    ai.Patrol = ai.WaitMode = false;
    ai.DefendHuman = true;
    ai.DefendCharacter = ai.Agent_Target = whom;
    ai.isActionMode = ai.nextActionMode = ActionMode::None;
    ai.nextMoveMode = MoveMode::None;
    if (auto* companions = FollowersOf(ai.DefendCharacter)) (*companions)->push_back(ai.object);
    ai.StopAbilities();
    if (SitCancel && ai.m_Sit) ai.m_Sit->StopAbility();
    ai.ChangeMoveMode(MoveMode::Defend);
    ai.SetStopDistance(SettingManager::Chosen().FollowDistance);
    ai.SetSpeed(SettingManager::Chosen().FollowSpeed);
    ai.NavMeshStart(&whom);
}

void DefendEnd(CharacterAI& ai) {
    Leave(ai);
    ai.DefendHuman = ai.WaitMode = false;
    ai.DefendCharacter = nullptr;
    ai.isPurposeMode = ai.PurposeModeOriginal;
    if (ai.m_Sit) ai.m_Sit->StopAbility();
    ai.ChangeMoveMode(MoveMode::Idle);
    if (auto* day = ai.m_CharacterAI_Time.Get(); day && day->GetNextMoveCnt() > 0) {
        day->ResetStateNow();
        day->Next(false, true);
        return;
    }
    const CharacterStatus& who = *ai.m_CharacterStatus;
    if (Object* home = (who.DefaultPoint ? who.DefaultPoint : who.HomePoint).Get()) {
        ai.SetRoute(*home);
        ai.isPatrolMode = PatrolMode::NavMesh;
        ai.Patrol = true;
    }
}

bool SitsAlong(CharacterAI& ai) {
    if (!ai.m_Sit) return false;
    const Sit* leader = SeatOf(ai.DefendCharacter);
    if (!leader) {
        ai.m_Sit->StopAbility();
    } else if (!ai.m_Sit->m_Active && leader->isSat &&
               Distance(ai.object->Position(), ai.DefendCharacter->Position()) < kNear) {
        SitObject* seat = leader->m_SitObject->CanSit()
                              ? leader->m_SitObject.Get()
                              : SitSearchCol(ai, *ai.DefendCharacter, kSeatsIn);
        if (seat) ai.NavMeshOFF();
        TakeSeat(ai, seat);
    }
    return ai.m_Sit->m_Active;
}
