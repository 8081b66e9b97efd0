/*
 * Takes a character out of what it is doing and puts it back afterwards. Interrupt adds an entry
 * of owner and mode to mind.Interruptions, drops the work through LeaveWork and changes the mode.
 * GoOn and GoOnIfOver take entries out; then the newest one left sets the mode, or ReturnToWork
 * runs if none is left. The seat has to be noted before LeaveWork, which clears the fields it is
 * read from. ReturnToWork tries the ways back in a fixed order, and the first that succeeds ends
 * the search.
 */
#include "npc/Interruption.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/StaysBehind.h"
#include "npc/actions/Actions.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/homes/Threshold.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

// Also that to which somebody is on the way: back to it from the last interruption, say.
void RememberSeat(CharacterAI& mind) {
    const bool sits = mind.m_Sit && mind.m_Sit->m_Active;
    const bool isOnWay = mind.nextActionMode == ActionMode::Sit && mind.SitEventObj;
    // Overwritten each time, so a seat from an earlier interruption does not come back for
    // somebody who now stands.
    mind.SitFlagBU = sits || isOnWay;
    if (mind.SitFlagBU) mind.m_SittingSeat = sits ? mind.m_Sit->m_SitObject : mind.SitEventObj;
}

// Without a timetable one returns to one's chair, or finishes the way at hand.
bool SitDownAgain(CharacterAI& mind) {
    // The exchange clears the flag at once: a noted seat serves a single return, even if it has
    // gone meanwhile.
    if (!std::exchange(mind.SitFlagBU, false) || !mind.m_SittingSeat) return false;
    mind.GoSit(mind.m_SittingSeat.Get());
    return true;
}

bool WalkOn(CharacterAI& mind) {
    if (mind.PatrolPoint.empty() || mind.PatrolEnd) return false;
    if (mind.isPatroled >= 0) mind.ReturnToRoute(); // had set out
    // An assignment on purpose: it starts the patrol and reports success.
    return mind.Patrol = true;
}

bool TakeUpDay(CharacterAI& mind) {
    auto* day = mind.m_CharacterAI_Time.Get();
    if (!day) return false;
    day->ResetStateNow();
    return day->Next(false, true);
}

// After midnight, before the new day has begun.
bool GoHomeToSleep(CharacterAI& mind) {
    // With a WakeupTime of 6, a clock at 1 sends it home to sleep and one at 7 does not; at
    // exactly 6 it still goes.
    const auto* day = mind.m_CharacterAI_Time.Get();
    const auto* town = SystemManager::Instance();
    if (!day || day->nextMove.empty() || !town || town->clock->GameTime() > mind.WakeupTime)
        return false;
    mind.ChangeMoveMode(MoveMode::GotoHome);
    mind.nextActionMode = ActionMode::SleepDiss;
    return true;
}

bool ReturnToCrowd(CharacterAI& mind) {
    const auto* crowd = MobPeopleManager::Instance();
    return crowd && crowd->SendBack(mind);
}

// Whoever has nothing else to do today.
void GoToPost(CharacterAI& mind) {
    const CharacterStatus* who = mind.m_CharacterStatus.Get();
    // DefaultPoint goes before HomePoint. With neither, it stays where it is.
    Object* post = who ? (who->DefaultPoint ? who->DefaultPoint : who->HomePoint).Get() : nullptr;
    if (!post) return;
    mind.SetRoute(*post);
    mind.isPatrolMode = PatrolMode::NavMesh;
    mind.Patrol = true;
}

void GetUp(CharacterAI& mind) {
    if (mind.m_Sleep) mind.m_Sleep->StopAbility();
    if (mind.m_Sit) mind.m_Sit->StopAbility();
    Dismount(mind);
}

// Also sweeps out entries whose owner no longer exists, so it can return true although `by` had
// none.
bool Forget(CharacterAI& mind, const Component* by) {
    return std::erase_if(mind.Interruptions,
                         [&](const auto& each) { return !each.by || each.by.Get() == by; });
}

// Anger and fear last as long as the mind is in their mode, or busy with somebody else's.
bool KeepsItself(const CharacterAI& mind, MoveMode mode) {
    // Chase is part of an attack: an entry for Attack holds while the mode is Chase.
    const MoveMode now = mind.isMoveMode == MoveMode::Chase ? MoveMode::Attack : mind.isMoveMode;
    // When the newest entry is somebody else's, the present mode is theirs and says nothing about
    // the mind's own, which is therefore kept.
    return now == mode || mind.Interruptions.back().by != &mind;
}

// If a fall came during a hug and ends first, the hug's mode is set again. If the hug ends first,
// the fall's mode is just set once more.
void TakeUpWhatIsLeft(CharacterAI& mind) {
    if (!IsInterrupted(mind)) return ReturnToWork(mind);
    const MoveMode mode = mind.Interruptions.back().mode;
    mind.ChangeMoveMode(mode);
    if (mode == MoveMode::Goto) WalkOn(mind); // an event has sent it
}

} // namespace

bool IsInterrupted(const CharacterAI& mind) { return !mind.Interruptions.empty(); }

bool IsLed(const CharacterAI& mind) {
    const bool poses = mind.m_CharacterStatus && mind.m_CharacterStatus->PoseMode;
    return mind.IsPlayed() || IsInterrupted(mind) || mind.DefendHuman || mind.StopTalkWait > 0 ||
           WaitsForPlayer(mind) || poses || mind.Patrol || mind.m_CharacterAI_Time;
}

bool WaitsForPlayer(const CharacterAI& mind) {
    const CharacterStatus* who = mind.m_CharacterStatus.Get();
    return who && PlayedNumber(who->ID) && (who->PoseMode || StaysBehind::Does(*mind.object));
}

void Interrupt(CharacterAI& mind, MoveMode mode, Interrupter* by) {
    if (mind.IsPlayed() || !CharacterAI::Knows(mode)) return;
    // An Interrupter has to be a Component as well, or this cast throws std::bad_cast.
    Component& whose = by ? dynamic_cast<Component&>(*by) : mind;
    // Just at the first one: later on LeaveWork has already cleared the way to the seat. Followers
    // need none, as ReturnToWork sends them back to Defend.
    if (!IsInterrupted(mind) && !mind.DefendHuman) RememberSeat(mind);
    // Keeps one entry for each owner, and moves a repeated one to the end, where it counts as the
    // newest.
    Forget(mind, &whose);
    mind.Interruptions.push_back({whose, mode});
    LeaveWork(mind);
    mind.ChangeMoveMode(mode);
}

void GoOn(CharacterAI& mind, Component* by) {
    if (Forget(mind, by ? by : &mind)) TakeUpWhatIsLeft(mind);
}

// An entry of the mind itself is judged by its mode, one of somebody else by Keeps. An owner that
// is gone, inactive or no Interrupter counts as over.
void GoOnIfOver(CharacterAI& mind) {
    const auto isOver = [&](const CharacterAI::Interruption& each) {
        if (each.by == &mind) return !KeepsItself(mind, each.mode);
        const auto* by = dynamic_cast<const Interrupter*>(each.by.Get());
        return !by || !each.by->object->IsActive() || !by->Keeps(mind);
    };
    if (std::erase_if(mind.Interruptions, isOver)) TakeUpWhatIsLeft(mind);
}

void InterruptFor(CharacterAI& mind, float seconds) {
    // A shorter wait never cuts a longer one: with 3 seconds left, asking for 1 leaves 3.
    mind.StopTalkWait = std::max(mind.StopTalkWait, seconds);
}

void EndWait(CharacterAI& mind) {
    mind.StopTalkWait = 0;
    if (mind.m_Agent) mind.m_Agent->Resume();
}

void LeaveWork(CharacterAI& mind, bool getsUp) {
    Threshold::Interrupt(mind);
    // Otherwise a check still pending from the old work would come due in the new mode.
    mind.Cancel(&CharacterAI::CheckCompliteInvoke);
    WillDestroyObjReset(mind);
    ComeNearTalkReset(mind);
    mind.isActionMode = mind.nextActionMode = ActionMode::None;
    mind.nextMoveMode = MoveMode::None;
    mind.Patrol = false;
    mind.StopGestures();
    if (getsUp) GetUp(mind);
    mind.NavMeshOFF();
    mind.StopMove();
}

// Nobody is moved by an old jump of the clock before the player's eyes.
void ReturnToWork(CharacterAI& mind) {
    if (IsInterrupted(mind)) return;
    mind.ChangeMoveMode(mind.DefendHuman ? MoveMode::Defend : MoveMode::None);
    if (mind.DefendHuman || mind.IsPlayed()) return;
    mind.SkipStart = false;
    // Whoever waits for the player goes back to a noted seat at most; timetable, crowd and post
    // are left out.
    if (WaitsForPlayer(mind)) return void(SitDownAgain(mind));
    if (TakeUpDay(mind) || GoHomeToSleep(mind) || ReturnToCrowd(mind)) return;
    if (!SitDownAgain(mind) && !WalkOn(mind)) GoToPost(mind);
}
