// How a mind walks. Its agent finds the way over the mesh; where there is none it goes straight.
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/crowd/MakeRoom.h"
#include "npc/points/AnyPoint.h"

namespace {

constexpr float kArrived = 1.5f, kCrowded = 9, kLost = 25; // squared metres
constexpr float kMoved = 0.25f; // squared: a target that has gone that far is looked for anew
// Seconds without getting on. Whoever looks for another way too soon never squeezes through a
// crowd.
constexpr float kPatience = 5, kLongPatience = 12;
constexpr float kGettingOn = 1;    // metres in that time
constexpr float kStraightPace = 4; // metres a second at speed 1, where nobody looks
constexpr float kGotoStick = 2;    // the stick at speed 1
constexpr float kOntoMesh = 4;     // metres

// By place in class, in steps of 0.3 m.
constexpr int8_t kAside[][2] = {{0, 0},   {1, 0},  {0, 1},  {1, 1}, {-1, 0}, {0, -1},
                                {-1, -1}, {1, -1}, {-1, 1}, {2, 0}, {0, 2},  {2, 1},
                                {1, 2},   {-1, 2}, {1, -2}, {2, -1}};

float Squared(Vec3 way) { return Dot(way, way); }

// The banks of a pond are too steep for a way.
bool ClimbsAshore(CharacterAI& ai) {
    constexpr float kBank = 2.5f, kUp = 1.6f, kAround = 1; // metres
    const bool isAtBank = ai.m_Agent && ai.m_Agent->Floats && !ai.m_Agent->HasPath() &&
                          ai.m_Agent->PathStatus() == NavStatus::Partial && ai.distance > kLost;
    if (!isAtBank) return false;
    const Vec3 here = ai.object->Position(),
               way = Normalize(Level(ai.Agent_Target->Position() - here));
    const auto ground =
        Game::Instance().navigation.Nearest(here + way * kBank + Vec3{0, kUp, 0}, kAround);
    if (!ground || ground->y < here.y + kAround) return false;
    ai.MoveWithNavMesh(*ground);
    ai.NavMeshStart(ai.Agent_Target.Get());
    return true;
}

// Round a hall, say.
void DanceOnWay(const CharacterAI& ai) {
    for (const auto& [action, state] : {std::pair{ActionMode::DanceRotate, "DanceRotate"},
                                        std::pair{ActionMode::Dancing, "Dancing"}})
        if (ai.isActionMode == action && ai.m_RigidbodyCC)
            ai.m_RigidbodyCC->TryStartGenericAnime(state, state, false, true, false, false);
}

} // namespace

void CharacterAI::ResetPatrol() {
    PatrolEnd = MoveComplite = isDetour = false;
    isPatroled = -1;
}

void CharacterAI::SetRoute(Object& point) {
    PatrolPoint = {point};
    PatrolLoop = false;
    Agent_Target = point;
    ResetPatrol();
}

void CharacterAI::ReturnToRoute() {
    if (PatrolPoint.empty()) return;
    isDetour = true;
    if (isPatroled < 0) isPatroled = int(PatrolPoint.size()) - 1;
    SetOut();
    DanceOnWay(*this);
}

void CharacterAI::NavMeshStart(Object* trm) {
    Agent_Target = trm;
    if (!m_Agent || !trm) return;
    m_Agent->Resume();
    if (!m_Agent->IsOnMesh())
        if (const auto ground = Game::Instance().navigation.Nearest(object->Position(), kOntoMesh))
            MoveWithNavMesh(*ground);
    Agent_TargetPosOld = trm->Position();
    m_Agent->SetDestination(Agent_TargetPosOld);
}

void CharacterAI::NavMeshOFF() {
    if (m_Agent) m_Agent->ForgetPath();
}

void CharacterAI::MoveWithNavMesh(Vec3 at) {
    if (m_RigidbodyCC)
        m_RigidbodyCC->SetPosition(at);
    else
        object->SetPosition(at);
}

void CharacterAI::TrmHosei() {
    if (idSpeed <= 0 || size_t(idSpeed) >= std::size(kAside)) return;
    const auto& [x, z] = kAside[idSpeed];
    MoveWithNavMesh(object->Position() + Vec3{float(x), 0, float(z)} * 0.3f);
}

void CharacterAI::WalkRoute() {
    if (PatrolPoint.empty() || PatrolEnd || !IsAlive()) return;
    if (isPatroled < 0) PatrolStart();
    if (!Agent_Target) return;
    if (m_Agent) m_Agent->Resume();
    distance = Squared(Agent_Target->Position() - object->Position());
    if (WalksStraight() && distance > kArrived) GoStraight(Speed);
    if (ClimbsAshore(*this)) return;
    HasArrived() && !StepsAside() ? GoOn() : SamePositionCheck();
}

void CharacterAI::PatrolStart() {
    if (m_Sit && m_Sit->m_Active) {
        m_Sit->StopAbility();
        if (m_RigidbodyCC) m_RigidbodyCC->TryStopAllGeneric();
    }
    Dismount(*this);
    isPatroled = 0;
    SetOut();
    DanceOnWay(*this);
}

bool CharacterAI::WalksStraight() const { return isPatrolMode == PatrolMode::Point && !isDetour; }

void CharacterAI::SetOut() {
    const bool isByChance = isPatrolMode == PatrolMode::NavMeshRandom;
    const Ref<Object> point =
        isByChance ? AnyPoint(*this, PatrolPoint) : PatrolPoint[size_t(isPatroled)];
    TimePositionSame = 0;
    if (!WalksStraight()) return NavMeshStart(point.Get());
    NavMeshOFF();
    Agent_Target = point;
}

// The controller walks as far as it can; out of sight there is nothing to bump into.
void CharacterAI::GoStraight(float stick) {
    const Vec3 way = Level(Agent_Target->Position() - object->Position());
    const float far = Length(way);
    if (far < 1e-3f) return;
    if (m_RigidbodyCC && m_RigidbodyCC->IsEnabled())
        return m_RigidbodyCC->Move(0, std::min(stick, 1.f), Facing(way));
    const float step = std::min(Speed * kStraightPace * Seconds(), far);
    Vec3 at = object->Position() + way * (step / far);
    at.y += (Agent_Target->Position().y - at.y) * (step / far);
    object->SetPose(at, Facing(way));
}

// Near enough, or as near as those who are there already leave room. Whoever has lost the way has
// no path either, but is far away: they set out again.
bool CharacterAI::HasArrived() const {
    if (distance <= kArrived) return true;
    if (m_Agent && m_Agent->PathStatus() == NavStatus::Complete && distance > kLost) return false;
    return !WalksStraight() && m_Agent && !m_Agent->HasPath() && !m_Agent->IsPending() &&
           m_Agent->PathStatus() != NavStatus::Invalid;
}

// On a stroll one stands where others leave room for one's arms.
bool CharacterAI::StepsAside() {
    if (isPatrolMode != PatrolMode::NavMeshRandom || !m_Agent) return false;
    const bool isOnItsWay = m_Agent->HasPath() || m_Agent->IsPending();
    if (isOnItsWay && m_Agent->Destination() != Agent_TargetPosOld) return true;
    const auto room = RoomForArms(*this);
    if (room) m_Agent->SetDestination(*room);
    return room.has_value();
}

void CharacterAI::GoOn() {
    isDetour = false;
    ++isPatroled;
    const bool isOver = isPatrolMode == PatrolMode::NavMeshRandom ||
                        size_t(isPatroled) >= PatrolPoint.size() ||
                        !PatrolPoint[size_t(isPatroled)];
    if (isOver && !PatrolLoop) return EndRoute();
    if (isOver) isPatroled = 0;
    SetOut();
}

void CharacterAI::EndRoute() {
    MoveComplite = PatrolEnd = true;
    Patrol = false;
    isMoveMode = MoveMode::None;
    NavMeshOFF();
    StopMove();
    CheckComplite();
}

// Who gets stuck tries another way; where nobody looks there is one in the end.
void CharacterAI::SamePositionCheck() {
    const Vec3 at = object->Position();
    const bool getsOn = Distance(at, PositionSame) > kGettingOn;
    const bool isThinking = m_Agent && m_Agent->IsPending(); // others search before it
    if (getsOn) PositionSame = at;
    TimePositionSame = getsOn || isThinking ? 0 : TimePositionSame + Seconds();
    if (TimePositionSame < kPatience) return;
    if (distance < kCrowded) return GoOn(); // others stand there
    if (LoopControl) {
        if (TimePositionSame > kLongPatience) MoveWithNavMesh(Agent_Target->Position());
        return;
    }
    TimePositionSame = 0;
    isDetour = true;
    NavMeshStart(Agent_Target.Get());
}

void CharacterAI::AllMove() {
    if (!Agent_Target) return;
    const Vec3 goal = Agent_Target->Position();
    distance = Squared(goal - object->Position());
    const bool wasThere = std::exchange(MoveComplite, distance <= stopDistance);
    if (MoveComplite && wasThere) return; // may step aside
    if (MoveComplite) {
        NavMeshOFF();
        return StopMove();
    }
    if (!m_Agent) return GoStraight(kGotoStick * Speed);
    const bool stands = !m_Agent->HasPath() && !m_Agent->IsPending();
    if (Squared(goal - Agent_TargetPosOld) > kMoved) return NavMeshStart(Agent_Target.Get());
    if (stands) GoStraight(kGotoStick * Speed); // the last steps, beside the mesh
}
