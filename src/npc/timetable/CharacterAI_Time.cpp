#include "npc/timetable/CharacterAI_Time.h"

#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "actions/Unplayed.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "kit/characters/Glide.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/actions/Actions.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/following/Duties.h"
#include "npc/homes/Threshold.h"
#include "npc/points/AnyPoint.h"
#include "npc/school/ChairManager.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"
#include "npc/teaching/Itagaki.h"
#include "npc/teaching/Lessons.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/FollowDay.h"

namespace {

constexpr float kLeavesClass = 600; // seconds that it takes
constexpr float kPace = 0.17f;      // metres in a second of the clock
constexpr float kCorners = 1.3f;    // a way is so much longer than the bee's
constexpr float kNextRoom = 40, kSeat = 10, kLine = 12, kMoment = 2; // metres, or as long
constexpr float kForLong = 1e6f;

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

// Who wears the uniform need not go and change into it.
bool IsDressedFor(const CharacterAI& ai, const NextMove& move) {
    return move.nextActionMode == ActionMode::ChangeSchoolWear1 && ai.WearsUniform();
}

bool IsLesson(const NextMove& move) { return move.title.starts_with("Lesson"); }

bool LeadsToBed(const NextMove& move) {
    return move.actionMode == ActionMode::SleepDiss || move.nextActionMode == ActionMode::SleepDiss;
}

float LengthOf(const std::vector<Ref<Object>>& way) {
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i)
        length += kCorners * Distance(way[i - 1]->Position(), way[i]->Position());
    return length;
}

bool IsLongWay(const NextMove& move) {
    return move.Patrol && !move.PatrolLoop && move.patrolMode == PatrolMode::NavMesh &&
           move.PatrolPoint.size() > 1;
}

// How far one would walk in the time that a job takes.
float EffortOf(const NextMove& move) {
    if (!move.CompliteNext || move.PatrolLoop || move.MoveMode == MoveMode::GotoHome ||
        move.MoveMode == MoveMode::Itagaki || LastingOf(move.actionMode) == Lasting::Class)
        return kForLong;
    if (move.actionMode == ActionMode::GetAfterSchool) return kForLong; // leads to the club
    if (IsLongWay(move)) return LengthOf(move.PatrolPoint);
    if (move.Patrol) return kNextRoom;
    if (move.MoveMode != MoveMode::Action) return kSeat;
    return kMoment + kLine * float(move.Chatstrs.size());
}

// A whole class at once has room at its desks, but not at a door or a tap.
bool EndsOnSeat(const NextMove& move, const NextMove& next) {
    const bool isStopover = move.Patrol && next.MoveMode == MoveMode::GotoSeatAuto;
    return isStopover || move.MoveMode == MoveMode::GotoSeatAuto;
}

// Of those that follow each other in one window, all that there has been time for. Answers how far
// it has walked since.
float LeaveOutDone(std::vector<NextMove>& nextMove, float time) {
    const auto isOpen = [&](const NextMove& move) {
        return !move.Skip && !move.Complited && move.Holds(time);
    };
    auto next = std::ranges::find_if(nextMove, isOpen);
    if (next == nextMove.end()) return 0;
    float walked = (time - next->BeginTimes.Getfloat()) * kPace;
    for (; next + 1 != nextMove.end() && isOpen(next[1]); ++next) {
        const float effort = EndsOnSeat(*next, next[1]) ? 0 : EffortOf(*next);
        if (walked < effort) return walked;
        walked -= effort;
        next->Complited = true;
    }
    return walked;
}

// So far along it, and on the way to the next of its points.
void PutOnWay(CharacterAI& ai, float walked) {
    const std::vector<Ref<Object>>& way = ai.PatrolPoint;
    for (size_t i = 1; i < way.size(); ++i) {
        const Vec3 from = way[i - 1]->Position(), to = way[i]->Position();
        const float leg = kCorners * Distance(from, to);
        if (walked > leg) {
            walked -= leg;
            continue;
        }
        const NavPath path = Game::Instance().navigation.PathBetween(from, to);
        float rest = path.length * walked / leg;
        for (size_t k = 1; k < path.corners.size(); ++k) {
            const Vec3 side = path.corners[k] - path.corners[k - 1];
            const float length = Length(side);
            if (rest <= length) {
                ai.MoveWithNavMesh(path.corners[k - 1] + side * (rest / length));
                ai.object->SetRotation(Facing(Level(side)));
                break;
            }
            rest -= length;
        }
        ai.isPatroled = int(i);
        return ai.ReturnToRoute();
    }
    Put(ai, *way.back());
    ai.isPatroled = int(way.size()) - 1;
    ai.ReturnToRoute();
}

void WalkAhead(CharacterAI& ai, float metres) {
    const std::vector<Vec3> corners = ai.m_Agent->Corners();
    Vec3 here = ai.object->Position();
    for (const Vec3 corner : corners) {
        const float leg = Distance(here, corner);
        if (leg > metres) return ai.MoveWithNavMesh(here + (corner - here) * (metres / leg));
        metres -= leg;
        here = corner;
    }
    if (!corners.empty()) ai.MoveWithNavMesh(here);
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

// Nobody still crowds round their door, or waits for the lift. After midnight no entry leads there
// any more.
void BeHome(CharacterAI& ai) {
    const bool isOnWay = ai.Patrol || ai.isMoveMode == MoveMode::GotoHome;
    const bool goesToBed = (isOnWay && ai.nextActionMode == ActionMode::SleepDiss) ||
                           ai.isActionMode == ActionMode::SleepDiss;
    Object* home = ai.m_CharacterStatus->HomePoint.Get();
    if (!goesToBed || !home || IsInterrupted(ai) || ai.DefendHuman) return;
    Put(ai, *home);
    if (!HasGrown(*ai.object)) SleepAtHome(ai);
}

bool IsWatched(const CharacterAI& ai) { return ai.m_IsRendered && ai.m_IsRendered->_isRendered; }

template <class T> void TakeIfAny(Ref<T>& to, const Ref<T>& from) {
    if (from) to = from;
}

} // namespace

const std::vector<NamedCall> CharacterAI_Time::kCalls = {
    {"ClockJumped", &CharacterAI_Time::ClockJumped},
    {"MinutePassed", &CharacterAI_Time::MinutePassed}};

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

// It is where it would have got to meanwhile, before the next picture. Who is kept from its day now
// catches up later.
void CharacterAI_Time::ClockJumped() {
    auto& ai = *object->Get<CharacterAI>();
    Unplayed::ClockJumps();
    GoMeanwhile(ai);
    const bool isUpset = ai.isAttacker() || ai.isMoveMode == MoveMode::Runaway;
    if (isUpset && ai.IsAlive()) ai.ResetAim(); // that has passed
    ai.SkipStart = true;
    if (!ai.IsAlive() || ai.isSleepDiss) return;
    Threshold::Interrupt(ai);
    if (!ai.DefendHuman) EndWait(ai);
    FollowDay(ai);
    BeHome(ai);
    // Off a chair of the last lesson and onto the next, without the way between them.
    if (auto* glide = object->Get<Glide>()) glide->SetEnabled(false);
}

void CharacterAI_Time::MinutePassed() {
    auto& ai = *object->Get<CharacterAI>();
    const bool isOnWay = ai.IsAlive() && HasFreeHands(*object) && ai.m_Agent &&
                         ai.m_Agent->HasPath() && !ai.m_Agent->IsStopped() && !IsInterrupted(ai) &&
                         !ai.DefendHuman;
    if (isOnWay) WalkAhead(ai, 60 * kPace);
}

// The same after it was hidden, for a moment or overnight.
void CharacterAI_Time::Enabled() {
    if (auto* ai = object->Get<CharacterAI>()) ai->SkipStart = true;
}

bool CharacterAI_Time::Next(bool CompleteSkip, bool again) {
    auto* ai = object->Get<CharacterAI>();
    if (!ai || nextMove.empty()) return false;
    const float time = float(System().clock->GameTime());
    DressUnseen(*ai);
    if (CompleteSkip) {
        dressesLater_ = false;
        ai->SkipStart = false;
        CatchUpWithClub(*ai, time);
        LeaveOutEarlier(time);
    }
    if (NowState >= 0 && KeepsOn(time, CompleteSkip, again)) return false;
    if (again) ChangeAgain(*ai);
    const float walked = CompleteSkip ? LeaveOutDone(nextMove, time) : 0;
    for (int i = 0; i < GetNextMoveCnt(); ++i) {
        NextMove& move = nextMove[size_t(i)];
        if (move.Skip) ai->GetRoomFromAITitle(move.title);
        if (move.Skip || move.Complited || !move.Holds(time) || (i == NowState && !again)) continue;
        const bool sleeps = ai->m_Sleep && ai->m_Sleep->m_Active;
        if (sleeps && (LeadsToBed(move) || LeadsHome(i))) continue; // lies there
        const bool isDone = IsDressedFor(*ai, move) || (!again && SitsWhereItLeads(*ai, move));
        if (!CompleteSkip && isDone) {
            move.Complited = true;
            continue;
        }
        TakeUp(*ai, i);
        NowState = i;
        if (again) CatchUpWith(Lasting::Bag, *ai, nextMove, i);
        if (again && ai->Patrol) ai->ReturnToRoute();
        if (CompleteSkip) Place(*ai, i);
        dressesLater_ |= again || IsLesson(move);
        DressUnseen(*ai);
        if (CompleteSkip && IsLongWay(move)) PutOnWay(*ai, walked);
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

// Whoever wears their own clothes by now changes first, as long as there is time for that.
void CharacterAI_Time::ChangeAgain(const CharacterAI& ai) {
    if (ai.isClothOfPlace) return;
    for (NextMove& move : nextMove)
        if (IsChange(move.nextActionMode)) move.Complited = move.Skip = false;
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
    for (int earlier = way; earlier < entry; ++earlier)
        ai.SitAtOnce(nextMove[size_t(earlier)].SitEventObj.Get());
    CatchUpWithEarlier(ai, entry);
    const float now = float(System().clock->GameTime());
    for (const NextMove& earlier : std::span(nextMove).first(size_t(entry)))
        if (earlier.MoveMode == MoveMode::Itagaki && earlier.Holds(now)) HaveWritten(earlier);
}

// It wears and carries what it would by now.
void CharacterAI_Time::CatchUpWithEarlier(CharacterAI& ai, int entry) const {
    Dress(ai, entry);
    CatchUpWith(Lasting::Bag, ai, nextMove, entry);
}

void CharacterAI_Time::Dress(CharacterAI& ai, int entry) const {
    if (!CatchUpWith(Lasting::Clothes, ai, nextMove, entry)) WearOwnClothes(ai);
}

// The entry at hand counts as soon as it has changed them. What the player has picked for somebody
// lasts until a lesson.
void CharacterAI_Time::DressUnseen(CharacterAI& ai) {
    if (!dressesLater_ || IsWatched(ai)) return;
    dressesLater_ = false;
    const NextMove* now = NowState >= 0 ? &nextMove[size_t(NowState)] : nullptr;
    if (KeepsPickedClothes(ai) && !(now && IsLesson(*now))) return;
    Dress(ai, NowState + (now && now->Complited));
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

// After the last one it is the next morning's affair.
float CharacterAI_Time::NextCall() const {
    const float now = float(System().clock->GameTime());
    float next = float(At(24 + 5));
    for (const NextMove& move : nextMove)
        if (const float begin = move.BeginTimes.Getfloat(); begin > now && LeadsSomewhere(move))
            next = std::min(next, begin);
    return next;
}

// An hour at most, or all night. Whoever is in class already goes on with the lesson.
void CharacterAI_Time::Rest() {
    constexpr float kLongest = 3600; // seconds of the clock
    const auto& ai = *object->Get<CharacterAI>();
    const float now = float(System().clock->GameTime());
    const auto isDoneHere = [&](const NextMove& move) {
        return move.Holds(now) && SitsWhereItLeads(ai, move);
    };
    if (std::ranges::any_of(nextMove, isDoneHere)) return;
    const bool isNight = ai.m_Sleep && ai.m_Sleep->m_Active && now < ai.WakeupTime;
    const float until = isNight ? ai.WakeupTime : std::min({now + kLongest, NextCall(), kLastCall});
    for (NextMove& move : nextMove)
        if (move.BeginTimes.Getfloat() < until) move.BeginTimes = {.Second = int(until)};
}

void CharacterAI_Time::SetComplete() {
    if (nextMove.empty()) return;
    if (NowState < 0) NowState = 0;
    nextMove[size_t(NowState)].Complited = true;
}

bool CharacterAI_Time::IsPushedAway() const {
    constexpr float kPushed = 3; // metres: further than to the shelves
    const auto& ai = *object->Get<CharacterAI>();
    if (NowState < 0 || ai.Patrol || (ai.m_Sit && ai.m_Sit->m_Active)) return false;
    const NextMove& now = nextMove[size_t(NowState)];
    if (now.AnimeName.empty() && now.Chatstrs.empty()) return false;
    int way = NowState;
    while (way > 0 && !LeadsSomewhere(nextMove[size_t(way)])) --way;
    const NextMove& lead = nextMove[size_t(way)];
    const bool hasPlace = lead.Patrol && !lead.PatrolLoop &&
                          lead.patrolMode == PatrolMode::NavMesh && !lead.PatrolPoint.empty();
    return hasPlace &&
           Distance(lead.PatrolPoint.back()->Position(), ai.object->Position()) > kPushed;
}

void CharacterAI_Time::ResetStateNow() {
    if (NowState < 0) return;
    NextMove& now = nextMove[size_t(NowState)];
    now.Complited = now.Skip = false;
}
