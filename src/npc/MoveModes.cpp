// How a mind goes from one thing to the next.
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Actions.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

constexpr float kPace = 5; // metres a second at speed 1

// There are no fights yet: anger stays words.
bool IsRefused(MoveMode mode) {
    return mode == MoveMode::Attack || mode == MoveMode::Chase || mode == MoveMode::Runaway;
}

} // namespace

void CharacterAI::ChangeMoveMode(MoveMode movemode) {
    if (IsRefused(movemode)) return;
    loopWait = std::max(loopWait, 0);
    isMoveMode = movemode;
    isDucking = false;
    if (movemode == MoveMode::Action) { // goes on sitting
        if (nextActionMode == ActionMode::None) return;
        isActionMode = std::exchange(nextActionMode, ActionMode::None);
        Patrol = false;
        return;
    }
    SitFlag = false;
    if (std::exchange(SitDisableColFlag, false)) ActiveCol(true);
    if (movemode == MoveMode::Goto) {
        StopAbilities();
        SetStopDistance(0.3f);
    } else if (movemode == MoveMode::Idle) {
        StopAbilities();
        StopMove();
        isActionMode = ActionMode::None;
        Patrol = false;
    }
}

bool CharacterAI::CheckComplite() {
    if (isMoveMode == MoveMode::Runaway) return false;
    const bool isEntryDone = nextMoveMode == MoveMode::None && nextActionMode == ActionMode::None &&
                             (!Patrol || PatrolEnd);
    if (nextMoveMode != MoveMode::None) ChangeMoveMode(std::exchange(nextMoveMode, MoveMode::None));
    if (nextActionMode != ActionMode::None) {
        isActionMode = std::exchange(nextActionMode, ActionMode::None);
        isMoveMode = MoveMode::Action;
    }
    ChatCnt = 0;
    ChatWait = 0;
    ComeNearTalkReset(*this);
    if (isEntryDone) GoOnWithDay();
    return isEntryDone;
}

void CharacterAI::GoOnWithDay() {
    isMoveMode = MoveMode::None;
    if (!m_CharacterAI_Time) return;
    m_CharacterAI_Time->SetComplete();
    m_CharacterAI_Time->Next(false, false);
}

void CharacterAI::StopMove() {
    if (m_Agent) m_Agent->Stop();
    if (m_RigidbodyCC && m_RigidbodyCC->IsEnabled()) m_RigidbodyCC->StopMovement();
}

void CharacterAI::StopAbilities() {
    if (!m_RigidbodyCC) return;
    m_RigidbodyCC->TryStopGenericAnime(true);
    m_RigidbodyCC->TryStopAllGeneric();
    if (m_Sleep) m_Sleep->StopAbility();
}

void CharacterAI::Wait() {
    StopMove();
    ResetPatrol();
    NavMeshOFF();
    WaitMode = true;
    Patrol = false;
}

void CharacterAI::SetSpeed(float spd) {
    Speed = spd;
    const bool isAnimal = m_CharacterStatus && m_CharacterStatus->isAnimal;
    if (m_Agent) m_Agent->Speed = isAnimal ? spd : kPace * spd;
}

// Large animals keep further away.
void CharacterAI::SetStopDistance(float dist) {
    if (m_Agent) m_Agent->StoppingDistance = dist;
    stopDistance = dist * dist;
    if (const CharacterStatus* who = m_CharacterStatus.Get()) {
        if (who->isHorse || who->isCow || who->isPig) stopDistance += 3;
        if (who->isSheepBaby) stopDistance += 1.5f;
    }
}
