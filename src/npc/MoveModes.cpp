// How a mind goes from one thing to the next.
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/Actions.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Flight.h"
#include "npc/following/Following.h"
#include "npc/teaching/Itagaki.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/HeadMarks.h"

namespace {

constexpr float kPace = 5;         // metres a second at speed 1
constexpr float kOnItsWay = 0.3f;  // metres: stops there
constexpr float kHurry = 3;        // metres a second: the player can get away
constexpr float kAtArmsLength = 1; // metres

} // namespace

// What a mode does as it begins, with each step, and before another one begins. Without any of it
// somebody stands there, and does their action.
struct CharacterAI::Movement {
    MoveMode mode;
    std::string_view name;
    void (*enter)(CharacterAI&) = nullptr;
    void (*step)(CharacterAI&) = nullptr;
    void (*leave)(CharacterAI&) = nullptr;
    bool isRoute = false; // its step leads along the points of a route, too
    bool strays = false;  // away from its place, where distance no longer hides it
};

// Find goes by mode and ModeNamed by name, so the rows may stand in any order; but ChangeMoveMode
// takes no mode that has no row.
const CharacterAI::Movement CharacterAI::kMovements[] = {
    {.mode = MoveMode::None, .name = "None"},
    {.mode = MoveMode::Idle,
     .name = "Idle",
     .enter = [](CharacterAI& ai) { ai.StopAll(); },
     .step =
         [](CharacterAI& ai) {
             ai.StopMove();
             // None has to come before CheckComplite, which may begin the queued mode: set
             // afterwards, it would wipe that out.
             ai.isMoveMode = MoveMode::None;
             ai.CheckComplite();
         }},
    {.mode = MoveMode::Sleep, .name = "Sleep"},
    {.mode = MoveMode::Die, .name = "Die"},
    {.mode = MoveMode::Seach, .name = "Seach"},
    {.mode = MoveMode::Chase,
     .name = "Chase",
     .enter = [](CharacterAI& ai) { ai.Hurry(); },
     .step =
         [](CharacterAI& ai) {
             if (!::Chase(ai)) ai.AllMove();
         },
     .leave = [](CharacterAI& ai) { ai.KeepOwnPace(); },
     .strays = true},
    {.mode = MoveMode::Attack,
     .name = "Attack",
     .enter =
         [](CharacterAI& ai) {
             ai.NavMeshOFF();
             ai.StopMove();
         },
     .step = ::Attack,
     .leave = ::LowerFists,
     .strays = true},
    {.mode = MoveMode::Runaway,
     .name = "Runaway",
     .enter = [](CharacterAI& ai) { ai.Hurry(); },
     .step =
         [](CharacterAI& ai) {
             if (!::Runaway(ai)) ai.AllMove();
         },
     .leave =
         [](CharacterAI& ai) {
             ai.KeepOwnPace();
             ::TakeHeart(ai);
         },
     .strays = true},
    {.mode = MoveMode::Goto,
     .name = "Goto",
     .enter =
         [](CharacterAI& ai) {
             ai.StopAbilities();
             ai.SetStopDistance(kOnItsWay);
         },
     .step = [](CharacterAI& ai) { ai.AllMove(); }},
    {.mode = MoveMode::Defend,
     .name = "Defend",
     .enter =
         [](CharacterAI& ai) {
             ai.LeaveOwnPace(SettingManager::Chosen().FollowDistance);
             ai.MoveComplite = false; // whom it follows may be far away by now
             // NavMeshStart also makes that character the Agent_Target AllMove heads for. Whoever
             // waits keeps the old target.
             if (!ai.WaitMode) ai.NavMeshStart(ai.DefendCharacter.Get());
         },
     .step =
         [](CharacterAI& ai) {
             if (!::Defend(ai)) ai.AllMove();
         },
     .leave = [](CharacterAI& ai) { ai.KeepOwnPace(); },
     .strays = true},
    {.mode = MoveMode::Guard, .name = "Guard"},
    {.mode = MoveMode::PathMotion, .name = "PathMotion"},
    {.mode = MoveMode::Return, .name = "Return", .step = [](CharacterAI& ai) { ai.AllMove(); }},
    {.mode = MoveMode::Action,
     .name = "Action",
     .enter =
         [](CharacterAI& ai) {
             if (ai.nextActionMode == ActionMode::None) return;
             // Emptied as it is taken, so that it begins only once. Patrol must go too, or Move
             // would walk the route instead.
             ai.isActionMode = std::exchange(ai.nextActionMode, ActionMode::None);
             ai.Patrol = false;
         }},
    {.mode = MoveMode::Itagaki, .name = "Itagaki", .step = ::Itagaki, .isRoute = true},
    {.mode = MoveMode::Obake_Kanoke,
     .name = "Obake_Kanoke",
     .step =
         [](CharacterAI& ai) {
             if (ai.m_Sit && !ai.m_Sit->m_Active) ai.SitAtOnce(ai.SeatOf(ai.isMoveMode));
             ShowSleepMark(*ai.object); // it is only a nap
         },
     .leave = [](CharacterAI& ai) { HideSleepMark(*ai.object); }},
    {.mode = MoveMode::SitMySeat,
     .name = "SitMySeat",
     .step = [](CharacterAI& ai) { ai.GoToSeat(); }},
    {.mode = MoveMode::GotoSeatAuto,
     .name = "GotoSeatAuto",
     .step = [](CharacterAI& ai) { ai.GoToSeat(); }},
    {.mode = MoveMode::Pannic, .name = "Pannic"},
    {.mode = MoveMode::Stop, .name = "Stop"},
    {.mode = MoveMode::GotoHome,
     .name = "GotoHome",
     .step = [](CharacterAI& ai) { ai.GotoHome(); }},
    {.mode = MoveMode::GotoClub, .name = "GotoClub"},
    {.mode = MoveMode::SitClubSeat,
     .name = "SitClubSeat",
     .step = [](CharacterAI& ai) { ai.GoToSeat(); }},
};

const CharacterAI::Movement* CharacterAI::Find(MoveMode mode) {
    const auto* const row = std::ranges::find(kMovements, mode, &Movement::mode);
    return row == std::end(kMovements) ? nullptr : row;
}

bool CharacterAI::Knows(MoveMode mode) { return Find(mode); }

template <> std::optional<MoveMode> ModeNamed(std::string_view name) {
    for (const CharacterAI::Movement& row : CharacterAI::kMovements)
        if (row.name == name) return row.mode;
    return {};
}

// Takes a mind out of one mode and into the next; a mode without a row changes nothing. The old
// leave runs before the new enter, and that order counts: from Chase to Runaway, KeepOwnPace first
// gives back the speed that was saved, then Hurry saves it anew and sets 3. Beginning the same
// mode again skips leave but runs enter once more.
void CharacterAI::ChangeMoveMode(MoveMode movemode) {
    const Movement *next = Find(movemode), *last = Find(isMoveMode);
    if (!next) return;
    // Below 0, Step returns before it gets to Think; 0 lets the mind think again, while a wait
    // still being counted down stays as it is.
    loopWait = std::max(loopWait, 0);
    if (last && last != next && last->leave) last->leave(*this);
    if (next->strays && m_CharacterStatus) m_CharacterStatus->MovedFlag = true;
    isMoveMode = movemode;
    isDucking &= last == next;          // a jolt may have come first
    if (movemode != MoveMode::Action) { // which goes on sitting
        SitFlag = false;
        // The flag is cleared as it is read, so ActiveCol runs once, and only if the flag was set.
        if (std::exchange(SitDisableColFlag, false)) ActiveCol(true);
    }
    if (next->enter) next->enter(*this);
}

// True on a route, where it does nothing else.
bool CharacterAI::Move() {
    const Movement* movement = Find(isMoveMode);
    // Noted before the step, since WalkRoute can end the route and clear Patrol: this step still
    // counts as one on the route, and Think leaves queue and action for the next.
    const bool isLed = movement && movement->isRoute, isOnRoute = Patrol || isLed;
    if (Patrol && !isLed)
        WalkRoute();
    else if (movement && movement->step)
        movement->step(*this);
    return isOnRoute;
}

// Leaves nextMoveMode and nextActionMode alone, so Idle can stop everything and still go on to
// what is queued.
void CharacterAI::StopAll() {
    StopAbilities();
    StopMove();
    isActionMode = ActionMode::None;
    Patrol = false;
}

bool CharacterAI::CheckComplite() {
    if (isMoveMode == MoveMode::Runaway) return false;
    // Must be worked out before the queue is emptied below, or a queued mode would pass for an
    // entry that is done. A patrol not yet at its end holds the day back, too.
    const bool isEntryDone = nextMoveMode == MoveMode::None && nextActionMode == ActionMode::None &&
                             (!Patrol || PatrolEnd);
    // The queue is empty before ChangeMoveMode runs. If Action was queued, its enter has taken
    // nextActionMode as well, and the next test finds None.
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

// Whoever goes along with somebody has no day to go on with, but has looked after the fallen, say.
void CharacterAI::GoOnWithDay() {
    isMoveMode = MoveMode::None;
    if (DefendHuman) return ReturnToWork(*this);
    if (!m_CharacterAI_Time) return;
    m_CharacterAI_Time->SetComplete();
    m_CharacterAI_Time->Next(false, false);
}

// Target and route are kept; NavMeshStart and WalkRoute let the agent resume.
void CharacterAI::StopMove() {
    if (m_Agent) m_Agent->Stop();
    if (m_RigidbodyCC && m_RigidbodyCC->IsEnabled()) m_RigidbodyCC->StopMovement();
}

void CharacterAI::StopAbilities() {
    StopGestures();
    if (m_Sleep) m_Sleep->StopAbility();
}

void CharacterAI::StopGestures() {
    if (!m_RigidbodyCC) return;
    m_RigidbodyCC->TryStopGenericAnime(true);
    m_RigidbodyCC->TryStopAllGeneric();
}

void CharacterAI::Wait() {
    StopMove();
    // Puts isPatroled back to -1, so a later patrol begins anew through PatrolStart instead of
    // going on where it broke off.
    ResetPatrol();
    NavMeshOFF();
    WaitMode = true;
    Patrol = false;
}

void CharacterAI::SetSpeed(float spd) {
    Speed = spd;
    if (m_Agent) m_Agent->Speed = PaceAt(spd);
}

// At 0.5 a person goes 2.5 metres a second, an animal 0.5. Whoever has no status counts as a
// person.
float CharacterAI::PaceAt(float spd) const {
    return m_CharacterStatus && m_CharacterStatus->isAnimal ? spd : kPace * spd;
}

void CharacterAI::LeaveOwnPace(float stopsAt) {
    SetStopDistance(stopsAt);
    // Speedtmp at 0 means that nothing is saved. Without this test a second Hurry in a row would
    // save the hurried 3, and the real pace, 5 say, would be lost.
    if (m_Agent && Speedtmp <= 0) Speedtmp = m_Agent->Speed;
}

// LeaveOwnPace comes first, as it has to read the speed before kHurry replaces it.
void CharacterAI::Hurry() {
    LeaveOwnPace(kAtArmsLength);
    if (m_Agent) m_Agent->Speed = kHurry;
    NavMeshStart(Agent_Target.Get());
}

void CharacterAI::KeepOwnPace() {
    SetStopDistance(kOnItsWay);
    // Emptied as it is read, so the next LeaveOwnPace can save again. With nothing saved the agent
    // keeps the speed it has.
    const float own = std::exchange(Speedtmp, 0);
    if (m_Agent && own > 0) m_Agent->Speed = own;
}

// Large animals keep further away.
void CharacterAI::SetStopDistance(float dist) {
    if (m_Agent) m_Agent->StoppingDistance = dist;
    // The agent takes metres, but AllMove compares squares: 0.3 becomes 0.09.
    stopDistance = dist * dist;
    if (const CharacterStatus* who = m_CharacterStatus.Get()) {
        // Added to the square, not to the metres: at 0.3 a horse gets 0.09 + 3 = 3.09, about 1.76
        // metres, and at 1 it gets 4, so 2 metres. The agent's StoppingDistance stays without
        // this.
        if (who->isHorse || who->isCow || who->isPig) stopDistance += 3;
        if (who->isSheepBaby) stopDistance += 1.5f;
    }
}
