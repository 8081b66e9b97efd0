#include "npc/timetable/CharacterAI_Time.h"

#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/Actions.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/points/AnyPoint.h"
#include "npc/school/ChairManager.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"
#include "npc/teaching/Lessons.h"
#include "npc/timetable/CharacterAI_Set.h"

namespace {

constexpr float kLeavesClass = 600; // seconds that it takes

void Put(CharacterAI& ai, const Object& place) {
    if (ai.m_Sit) ai.m_Sit->StopAbility(true); // which leaves them beside their seat
    Dismount(ai, true);
    ai.MoveWithNavMesh(place.Position());
    ai.object->SetRotation(place.Rotation());
    ai.TrmHosei();
}

// Who sits on their own chair of the room to which an entry leads has done it already.
bool SitsWhereItLeads(const CharacterAI& ai, const NextMove& move) {
    const bool isWay = move.MoveMode == MoveMode::Goto && move.PatrolPoint.size() == 1;
    const auto* chairs = ChairManager::Instance();
    if (!(isWay || move.MoveMode == MoveMode::GotoSeatAuto) || !chairs) return false;
    const SitObject* seat = ai.m_Sit && ai.m_Sit->isSat ? ai.m_Sit->m_SitObject.Get() : nullptr;
    const Room room = RoomIn(move.title, Room::None);
    return seat && chairs->ChairFor(ai.m_CharacterStatus->ID, room, seat) == seat;
}

bool LeadsSomewhere(const NextMove& move) {
    constexpr MoveMode kToSeat[] = {MoveMode::SitMySeat, MoveMode::GotoSeatAuto,
                                    MoveMode::SitClubSeat, MoveMode::GotoHome};
    return move.Patrol || std::ranges::find(kToSeat, move.MoveMode) != std::end(kToSeat);
}

// Of the entries before that one, the last that has to do with it.
bool CatchUpWith(Lasting kind, CharacterAI& ai, const std::vector<NextMove>& moves, int entry) {
    for (int i = entry - 1; i >= 0; --i) {
        const NextMove& earlier = moves[size_t(i)];
        if (CatchUp(ai, earlier.nextActionMode, kind) || CatchUp(ai, earlier.actionMode, kind))
            return true;
    }
    return false;
}

bool IsWatched(const CharacterAI& ai) { return ai.m_IsRendered && ai.m_IsRendered->_isRendered; }

template <class T> void TakeIfAny(Ref<T>& to, const Ref<T>& from) {
    if (from) to = from;
}

} // namespace

const std::vector<NamedCall> CharacterAI_Time::kCalls = {
    {"ClockJumped", &CharacterAI_Time::ClockJumped}};

void CharacterAI_Time::Created() {
    if (auto* ai = object->Get<CharacterAI>()) ai->m_CharacterAI_Time = this;
}

void CharacterAI_Time::SetNextMove(std::vector<NextMove> moves) {
    nextMove = std::move(moves);
    NowState = kNoneYet;
    if (auto* ai = object->Get<CharacterAI>()) StudentManager::AwaitMorning(*ai);
}

void CharacterAI_Time::BeginDay() {
    const bool isFree = System().clock->week() == 0 && OnSundays;
    const Ref<CharacterAI_Set>& set = isFree ? OnSundays : m_CharacterAI_Set;
    if (set) SetNextMove(set->GetNextMove(*object->Get<CharacterStatus>()));
}

// With its next turn it is where it would have got to meanwhile.
void CharacterAI_Time::ClockJumped() { object->Get<CharacterAI>()->SkipStart = true; }

// The same after it was hidden, for a moment or overnight.
void CharacterAI_Time::Enabled() {
    if (auto* ai = object->Get<CharacterAI>()) ai->SkipStart = true;
}

bool CharacterAI_Time::Next(bool CompleteSkip, bool again) {
    auto* ai = object->Get<CharacterAI>();
    if (!ai || nextMove.empty()) return false;
    const float time = float(System().clock->GameTime());
    if (dressesLater_ && !IsWatched(*ai)) {
        dressesLater_ = false;
        Dress(*ai, NowState);
    }
    if (CompleteSkip) {
        dressesLater_ = false;
        ai->SkipStart = false;
        CatchUpWithClub(*ai, time);
        LeaveOutEarlier(time);
    }
    if (NowState >= 0 && KeepsOn(time, CompleteSkip, again)) return false;
    for (int i = 0; i < GetNextMoveCnt(); ++i) {
        NextMove& move = nextMove[size_t(i)];
        if (move.Skip) ai->GetRoomFromAITitle(move.title);
        if (move.Skip || move.Complited || !move.Holds(time) || (i == NowState && !again)) continue;
        if (!CompleteSkip && !again && SitsWhereItLeads(*ai, move)) {
            move.Complited = true;
            continue;
        }
        TakeUp(*ai, i);
        NowState = i;
        if (again) {
            dressesLater_ = IsWatched(*ai);
            CatchUpWithEarlier(*ai, i);
        }
        if (again && ai->Patrol) ai->ReturnToRoute();
        if (CompleteSkip) Place(*ai, i);
        return true;
    }
    return false;
}

// Of several that ask for this hour, all but the latest would be over by now.
void CharacterAI_Time::LeaveOutEarlier(float time) {
    float latest = 0;
    for (const NextMove& move : nextMove)
        if (move.Holds(time)) latest = std::max(latest, move.BeginTimes.Getfloat());
    for (NextMove& move : nextMove)
        if (move.BeginTimes.Getfloat() < latest) move.Skip = true;
}

// Whether the entry at hand has to be gone on with.
bool CharacterAI_Time::KeepsOn(float time, bool CompleteSkip, bool again) {
    NextMove& now = nextMove[size_t(NowState)];
    if (again) {
        if (NowState > 0 && !LeadsSomewhere(now)) WalkBack();
        return false;
    }
    const bool isInTime = now.BeginTimes.Getfloat() <= time && time <= now.EndTimes.Getfloat();
    if (now.CompliteNext && !now.Complited && isInTime) {
        now.Skip = CompleteSkip;
        return !CompleteSkip;
    }
    if (CompleteSkip) return false;
    return (!now.CompliteNext && now.Holds(time)) || (now.DontSkip && !now.Complited);
}

// To the last entry that leads somewhere: from there the work begins anew.
void CharacterAI_Time::WalkBack() {
    do {
        --NowState;
        ResetStateNow();
    } while (NowState > 0 && !LeadsSomewhere(nextMove[size_t(NowState)]));
}

void CharacterAI_Time::TakeUp(CharacterAI& ai, int entry) const {
    const NextMove& move = nextMove[size_t(entry)];
    ai.Cancel(&CharacterAI::CheckCompliteInvoke); // of the job before
    WillDestroyObjReset(ai);
    ai.AItitle = move.title;
    ai.GetRoomFromAITitle(move.title);
    ai.isPurposeMode = move.Purpose;
    ai.ChangeMoveMode(move.MoveMode); // what follows has the last word
    ai.nextMoveMode = move.nextMoveMode;
    ai.isActionMode = move.actionMode;
    ai.nextActionMode = move.nextActionMode;
    TakeIfAny(ai.Agent_Target, move.Agent_Target);
    TakeIfAny(ai.nextTarget, move.nextTarget);
    ai.Speed = move.Speed;
    ai.DefendHuman = move.DefendHuman;
    TakeIfAny(ai.DefendCharacter, move.DefendCharacter);
    TakeIfAny(ai.DefendPoint, move.DefendPoint);
    ai.Patrol = move.Patrol;
    ai.PatrolLoop = move.PatrolLoop;
    ai.isPatrolMode = move.patrolMode;
    if (!move.PatrolPoint.empty()) ai.PatrolPoint = move.PatrolPoint;
    ai.SitEventObj = move.SitEventObj;
    ai.SleepEventObj = move.SleepEventObj;
    if (!move.Chatstrs.empty()) {
        ai.chatstr = move.Chatstrs;
        ai.chatDistance = move.chatDistance;
        Lessons::Prepare(ai, move, nextMove);
    }
    ai.ChatCnt = 0;
    ai.SceneObjects = move.SceneObjects;
    ai.ResetPatrol();
    ai.PlayAnimeStateName = move.AnimeName;
    if (move.StartPoint && Distance(ai.object->Position(), move.StartPoint->Position()) > 1)
        Put(ai, *move.StartPoint);
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->TryStopGenericAnime(false);
}

// Some change clothes first.
bool CharacterAI_Time::LeadsHome(int entry) const {
    const Times begin = nextMove[size_t(entry)].BeginTimes;
    return std::any_of(nextMove.begin() + entry, nextMove.end(), [&](const NextMove& move) {
        return move.MoveMode == MoveMode::GotoHome && move.BeginTimes == begin;
    });
}

// Where the entry begins or, when it is done on the spot, where the one before it leads.
void CharacterAI_Time::Place(CharacterAI& ai, int entry) const {
    ai.SitDisableColFlag = false;
    int way = entry;
    while (way > 0 && !LeadsSomewhere(nextMove[size_t(way)])) --way;
    const NextMove& lead = nextMove[size_t(way)];
    const auto& points = lead.PatrolPoint;
    if (LeadsHome(entry) && !ai.Patrol) {
        if (ai.m_CharacterStatus->HomePoint) Put(ai, *ai.m_CharacterStatus->HomePoint);
    } else if (lead.Patrol) {
        const bool isAnywhere = lead.patrolMode == PatrolMode::NavMeshRandom;
        const Ref<Object> point = points.empty() ? Ref<Object>()
                                  : isAnywhere   ? AnyPoint(ai, points)
                                  : way == entry ? points.front()
                                                 : points.back();
        if (point) Put(ai, *point);
    } else if (SitObject* seat = ai.SeatOf(lead.MoveMode)) {
        way == entry ? Put(ai, *seat->object) : ai.SitAtOnce(seat);
    }
    CatchUpWithEarlier(ai, entry);
}

// It wears, carries and says what it would by now.
void CharacterAI_Time::CatchUpWithEarlier(CharacterAI& ai, int entry) const {
    if (!dressesLater_) Dress(ai, entry);
    for (const Lasting kind : {Lasting::Bag, Lasting::Greeting})
        CatchUpWith(kind, ai, nextMove, entry);
}

void CharacterAI_Time::Dress(CharacterAI& ai, int entry) const {
    if (!CatchUpWith(Lasting::Clothes, ai, nextMove, entry)) WearOwnClothes(ai);
}

// A club has a timetable of its own, which has begun while the clock jumped.
void CharacterAI_Time::CatchUpWithClub(CharacterAI& ai, float time) {
    const auto change = std::ranges::find_if(nextMove, [&](const NextMove& move) {
        return move.actionMode == ActionMode::GetAfterSchool &&
               move.BeginTimes.Getfloat() + kLeavesClass < time;
    });
    if (change == nextMove.end() || !StudentManager::IsInClub(*ai.m_CharacterStatus)) return;
    CatchUpWithEarlier(ai, int(change - nextMove.begin()));
    SetNextMove(StudentManager::Instance()->GetAI_Club(*ai.m_CharacterStatus));
}

void CharacterAI_Time::SetComplete() {
    if (nextMove.empty()) return;
    if (NowState < 0) NowState = 0;
    nextMove[size_t(NowState)].Complited = true;
}

void CharacterAI_Time::ResetStateNow() {
    if (NowState < 0) return;
    NextMove& now = nextMove[size_t(NowState)];
    now.Complited = now.Skip = false;
}
