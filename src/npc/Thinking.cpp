// What a mind does in each step, and how often it has one.
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/places/FallOverCheck.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/Actions.h"
#include "npc/fights/Enemies.h"
#include "npc/moods/Hunger.h"
#include "npc/moods/Zatudan.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/FollowDay.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kSteps = SystemManager::MaxCharacter + 1; // until everybody has had a turn
constexpr int kSeldom = (kSteps + 1) / 2;               // steps between thoughts of those far away
constexpr int kLooks = 5;                               // steps between looks how far that is

} // namespace

// The numbers of people are their turns; those without one spread, too.
int CharacterAI::Turn() const {
    const int id = m_CharacterStatus ? m_CharacterStatus->ID : CharacterRecord::kNobody;
    return id >= 0 && id < kSteps ? id : int(Serial() % kSteps);
}

bool CharacterAI::ThinksSeldom() const { return LoopControl && SettingManager::Chosen().SkipAI; }

float CharacterAI::Seconds() const {
    return Game::Instance().time.StepSeconds * float(ThinksSeldom() ? kSeldom : 1);
}

// The order is that of what costs least: most of the town is far away.
void CharacterAI::Step() {
    if (loopWait > 0) {
        --loopWait;
        return;
    }
    frameCnt = (frameCnt + 1) % kSteps;
    if ((frameCnt + turn_) % kLooks == 0) {
        turn_ = Turn();
        LookHowFar();
    }
    if (ThinksSeldom() && (frameCnt + kSteps - turn_) % kSteps % kSeldom) return;
    if (loopWait < 0 || !IsAlive()) return;
    if (m_RagdollGenerater && m_RagdollGenerater->isRagDoll) return;
    Think();
}

void CharacterAI::Think() {
    GoOnIfOver(*this);
    if (frameCnt == turn_) DoRounds();
    if (IsPlayed()) return;
    if ((frameCnt + turn_) % kLooks == 0) StandUpTo(*this);
    if (StopTalkWait > 0) return StandForTalk();
    // Who is held touches the area no longer, and a horse goes where its rider wants.
    WalkStop = WalkStop && !HeldBody::IsHeld(*object, Hold::Shape | Hold::Navigation);
    if (WalkStop) return StopMove();
    if (Move()) return;
    FollowQueue();
    if (isActionMode != ActionMode::None) ActionCheck(*this, isActionMode, true);
}

void CharacterAI::StandForTalk() {
    StopMove();
    StopTalkWait -= Seconds();
    if (StopTalkWait <= 0) EndWait(*this);
}

// Work that can wait: each does it once in three seconds, one after the other.
void CharacterAI::DoRounds() {
    GetHungry(*this);
    if (FallOverCheck(*object)) StopMove();
    ZatudanCheck(*this);
    LookForTrouble(*this);
    FollowDay(*this);
    if (!IsPlayed()) LeaveClothesThere(*this);
}

void CharacterAI::FollowQueue() {
    if (nextMoveMode != MoveMode::Action || !MoveComplite) return;
    ChangeMoveMode(MoveMode::Action);
    nextMoveMode = MoveMode::None;
    if (nextTarget) Agent_Target = std::exchange(nextTarget, nullptr);
}
