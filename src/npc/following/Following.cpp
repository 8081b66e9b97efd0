#include "npc/following/Following.h"

#include "actions/Companions.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/OwnSize.h"
#include "core/places/TownMap.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Does.h"
#include "kit/characters/abilities/Jump.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/crowd/MakeRoom.h"
#include "npc/following/Abreast.h"
#include "npc/following/Company.h"
#include "npc/following/Duties.h"
#include "npc/following/GuestBeds.h"
#include "npc/following/JoiningIn.h"
#include "npc/following/Pastimes.h"
#include "npc/following/WaitsOutside.h"
#include "npc/school/OwnClothes.h"
#include "persistence/settings/SettingManager.h"
#include "vehicles/fleet/CarManager.h"

namespace {

constexpr float kEase = 0.7f;                  // metres that the leader may go before it comes, too
constexpr float kHaste = 1.2f, kFastest = 6;   // a second, and metres a second
constexpr float kGains = 0.5f, kStroll = 1.3f; // metres a second: on who goes on, and who stands
constexpr float kForesight = 0.7f;             // seconds
constexpr float kThere = 0.2f, kMoved = 0.3f;  // metres: from the goal, and that it has gone
constexpr float kElbows = 0.8f;                // metres, before the lens
constexpr float kShoulders = 0.55f;            // metres: nobody can be closer
constexpr float kTries = 1.2f, kHere = 1.5f;   // seconds, and metres: behind a table, say
constexpr float kTooClose = 0.5f, kBack = -0.6f; // metres, and the cosine from ahead
constexpr float kFront = 0.2f;                   // that, too: before the lens
constexpr float kHidden = 0.4f;                  // metres beside the line of sight
constexpr float kLost = 35, kOutOfSight = 6;     // metres
constexpr float kStorey = 2.5f;                  // metres, right above or below
constexpr float kPatience = 4, kGettingOn = 1;   // seconds, and metres in that time
constexpr float kBehind = 2;                     // metres, behind the view
constexpr float kWay = 8;                        // metres from there to the leader, at most

SharedList<Ref<Object>>* FollowersOf(const Ref<Object>& leader) {
    auto* status = leader ? leader->Get<CharacterStatus>() : nullptr;
    return status ? &status->DefenderChara : nullptr;
}

void Leave(CharacterAI& ai) {
    if (auto* companions = FollowersOf(ai.DefendCharacter)) std::erase(**companions, ai.object);
}

void Join(CharacterAI& ai, Object& whom) {
    Leave(ai);
    ai.DefendHuman = ai.DefendReturned = true;
    ai.WaitsOutside = false;
    ai.DefendCharacter = ai.Agent_Target = whom;
    auto* companions = FollowersOf(ai.DefendCharacter);
    if (!companions) return;
    std::erase_if(**companions, [](const Ref<Object>& one) { return !one; });
    (*companions)->push_back(ai.object);
}

Vec3 PaceOf(const Object& who) {
    const auto* controller = who.Get<CharacterController>();
    return controller ? controller->Velocity() : Vec3{};
}

float Away(const CharacterAI& ai) {
    return Distance(ai.object->Position(), ai.DefendCharacter->Position());
}

// At the leader's pace, and the further behind the faster: by as much as the player has chosen, but
// nobody falls back for good.
float SpeedFor(const CharacterAI& ai, float pace, float behind) {
    const float chosen = SettingManager::Chosen().FollowSpeed,
                share = chosen / Settings().FollowSpeed;
    const float fastest = std::max({kFastest * share, std::min(pace + kGains, kFastest), kStroll});
    return std::min(std::max(ai.PaceAt(chosen), pace) + kHaste * share * behind, fastest);
}

void GoTo(NavAgent& agent, Vec3 goal, float reach) {
    agent.StoppingDistance = reach;
    agent.Resume();
    const bool isOnItsWay = agent.HasPath() || agent.IsPending();
    if (!isOnItsWay || Distance(goal, agent.Destination()) > kMoved) agent.SetDestination(goal);
}

// Neither in the player's view nor too close, nor hidden behind the player, as after a talk.
bool StandsWell(const CharacterAI& ai) {
    const Vec3 way = Level(ai.object->Position() - ai.DefendCharacter->Position());
    const Vec3 view = AheadOf(*ai.DefendCharacter);
    const float ahead = Dot(Normalize(way), view), aside = Length(way - view * Dot(way, view));
    return Length(way) > kTooClose && aside > kHidden &&
           (IsBeforeTheLens() ? ahead < kFront : ahead > kBack);
}

// Until the leader goes on.
void BeAtEase(CharacterAI& ai) {
    ai.MoveComplite = true;
    ai.Agent_TargetPosOld = ai.DefendCharacter->Position();
    ai.NavMeshOFF();
    ai.StopMove();
    ai.TimePositionSame = 0;
}

// For a moment, as the last step turns them, too; then they may be told to look elsewhere.
void FaceTheLens(CharacterAI& ai) {
    constexpr float kMoment = 1; // seconds
    if (!ai.m_RigidbodyCC || ai.TimePositionSame > kMoment) return;
    ai.TimePositionSame += ai.Seconds();
    const Quat turn = Facing(AheadOf(*ai.DefendCharacter));
    ai.m_RigidbodyCC->SetRotation(turn);
    ai.m_RigidbodyCC->Move(0, 0, turn);
}

void StandAbout(CharacterAI& ai) {
    if (!IsBeforeTheLens()) return PassTime(ai);
    EndPastime(ai);
    FaceTheLens(ai);
}

bool IsAtEase(CharacterAI& ai) {
    if (!ai.MoveComplite) return false;
    if (Distance(ai.DefendCharacter->Position(), ai.Agent_TargetPosOld) < kEase) return true;
    ai.MoveComplite = false;
    ai.TimePositionSame = 0;
    return false;
}

bool IsFreeWay(Vec3 from, Vec3 to) {
    constexpr float kKnee = 0.6f, kElbow = 0.2f; // metres
    return !Game::Instance().physics.SphereCast(from + Vec3{0, kKnee, 0}, kElbow, to - from,
                                                Length(to - from), {.mask = Layer::kGround});
}

// Upstairs in a lift, say: no way begins there, but it sees its leader, or does so a step aside.
bool StepsOut(CharacterAI& ai) {
    constexpr float kBeside = 0.4f, kPace = 2; // metres, and metres a second
    const Vec3 here = ai.object->Position();
    auto* legs = ai.object->Get<NavMeshAgentBridge>();
    if (!legs || !legs->IsEnabled() || ai.m_Agent->Floats) return false;
    if (Game::Instance().navigation.Nearest(here, kBeside)) return false;
    const Vec3 way = Level(ai.DefendCharacter->Position() - here);
    for (const float aside : {0.f, 0.7f, -0.7f}) {
        const Vec3 step = Cross({0, 1, 0}, Normalize(way)) * aside;
        if (aside != 0 && !IsFreeWay(here, here + step)) continue;
        if (!IsFreeWay(here + step, here + way)) continue;
        ai.NavMeshOFF();
        legs->WalkOn(Normalize(aside == 0 ? way : step) * kPace);
        return true;
    }
    return false;
}

// Onto a stage that has no steps, and off it again, or over the rim of a bath: as far as its leader
// can jump.
bool HopsAfter(CharacterAI& ai, Vec3 place) {
    constexpr float kStep = 0.45f, kHighest = 1.2f, kEdge = 0.7f, kPace = 2.5f; // metres
    constexpr Vec3 kRim{0, 0.25f, 0};
    const Vec3 here = ai.object->Position(), way = place - here;
    const Vec3 ahead = Normalize(Level(way));
    auto* legs = ai.object->Get<NavMeshAgentBridge>();
    auto* jump = ai.object->Get<Jump>();
    if (!legs || !legs->IsEnabled() || !jump) return false;
    if (ai.m_Agent->PathStatus() != NavStatus::Partial || std::abs(way.y) > kHighest) return false;
    const bool isLevel = std::abs(way.y) < kStep;
    const bool isHigher = isLevel || way.y > 0;
    if (isLevel && !IsFreeWay(here + kRim, here + kRim + ahead * kEdge)) return false;
    if (IsFreeWay(here, here + ahead * kEdge) == isHigher) return false; // not at its edge yet
    if (isHigher) jump->StartAbility();
    legs->WalkOn(ahead * kPace);
    return true;
}

// By strangers, here or where it comes to a halt.
bool IsCrowded(const CharacterAI& ai) {
    constexpr float kHalts = 0.12f; // seconds
    const Vec3 here = ai.object->Position(), halt = here + Level(PaceOf(*ai.object)) * kHalts;
    return IsTaken(here, *ai.DefendCharacter) || IsTaken(halt, *ai.DefendCharacter);
}

void WalkAlong(CharacterAI& ai, float keeps) {
    const Vec3 here = ai.object->Position(), leader = GroundOf(*ai.DefendCharacter);
    const Vec3 pace = Level(PaceOf(*ai.DefendCharacter));
    const auto place = PlaceBeside(*ai.DefendCharacter, *ai.object, keeps);
    if (place && HopsAfter(ai, *place)) return;
    const bool isCrowded = IsCrowded(ai);
    const float within = keeps < kElbows ? kThere / 2 : kThere;
    const bool isThere = Away(ai) <= keeps + within && !isCrowded && (!place || StandsWell(ai)) &&
                         IsInTheSameRoom(ai);
    const bool isStuck = ai.TimePositionSame > kTries && Away(ai) < keeps + kHere;
    // Between strangers it takes the nearest gap.
    const auto gap = isCrowded && (isStuck || !place) ? RoomForArms(ai) : std::nullopt;
    if (Stands(*ai.DefendCharacter) && (isThere || (isStuck && !gap))) return BeAtEase(ai);
    if (StepsOut(ai)) return;
    if (gap) return GoTo(*ai.m_Agent, *gap, kThere);
    if (!place) {
        ai.m_Agent->Speed = SpeedFor(ai, Length(pace), std::max(Away(ai) - keeps, 0.f));
        return GoTo(*ai.m_Agent, leader, keeps);
    }
    // Where the place will be: nobody halts there while the leader goes on.
    const Vec3 goal = Game::Instance().navigation.Ray(*place, *place + pace * kForesight).end;
    ai.m_Agent->Speed = std::min(SpeedFor(ai, Length(pace), Distance(*place, here)),
                                 Distance(goal, here) / kForesight);
    GoTo(*ai.m_Agent, goal, within);
}

// The last of many stand far behind where it is narrow.
bool IsInItsRow(const CharacterAI& ai, float keeps) {
    const auto place = PlaceBeside(*ai.DefendCharacter, *ai.object, keeps);
    return place && Distance(*place, ai.object->Position()) < kHere;
}

// Left behind by a ride or a journey, or stuck where nobody looks.
bool IsLost(CharacterAI& ai, float keeps) {
    const float away = Away(ai);
    const bool getsOn = Distance(ai.object->Position(), ai.PositionSame) > kGettingOn;
    if (getsOn) ai.PositionSame = ai.object->Position();
    ai.TimePositionSame = getsOn ? 0 : ai.TimePositionSame + ai.Seconds();
    const float up = ai.object->Position().y - ai.DefendCharacter->Position().y;
    const bool isElsewhere = away > kOutOfSight || std::abs(up) > kStorey;
    return away > kLost || (isElsewhere && ai.TimePositionSame > kPatience && !IsInView(ai) &&
                            !IsInItsRow(ai, keeps));
}

// By something that ways know nothing of, such as a parked car.
bool IsBlocked(Vec3 ground) {
    return !Game::Instance()
                .physics
                .OverlapBox(ground + Vec3{0, 1, 0}, {0.25f, 0.6f, 0.25f}, {},
                            {.mask = Layer::kGround})
                .empty();
}

// No house has room for a giant.
bool StaysOutOf(const CharacterAI& ai, Vec3 place) {
    return WaitsOutside(*ai.object, *ai.DefendCharacter, place) ||
           (HasGrown(*ai.object) && IsIndoors(place + Vec3{0, 1, 0}));
}

bool StaysOutside(const CharacterAI& ai) { return StaysOutOf(ai, ai.DefendCharacter->Position()); }

// On the way from there, before the door, and behind those who came first.
std::optional<Vec3> OutsideOf(const CharacterAI& ai, Vec3 from, Vec3 place, float behind) {
    constexpr float kStep = 0.5f; // metres
    const std::vector<Vec3> way = Game::Instance().navigation.PathBetween(from, place).corners;
    for (size_t i = way.size(); i-- > 1;) {
        const float length = Distance(way[i], way[i - 1]);
        for (float back = 0; back < length; back += kStep) {
            const Vec3 step = Blend(way[i], way[i - 1], back / length);
            if (!StaysOutOf(ai, step) && (behind -= kStep) < 0) return step;
        }
    }
    return {};
}

// Whoever is in there, however they got in, leaves as if they went home.
bool GoesOutside(CharacterAI& ai) {
    const Vec3 here = ai.object->Position();
    if (!ai.m_Agent || !StaysOutOf(ai, here)) return false;
    if (ai.m_Agent->HasPath() || ai.m_Agent->IsPending()) return true;
    const auto place = LooksRound(ai) ? OutsideOf(ai, ai.WakeupPos, here, 0) : std::nullopt;
    if (place) GoTo(*ai.m_Agent, *place, kThere);
    return place.has_value();
}

// Nobody runs after a full car: who finds no seat waits, and is there again after the ride.
bool CatchesUp(CharacterAI& ai) {
    if (IsFetched(ai)) return true;
    if (!SeatsForCompanions(*ai.DefendCharacter)) return ComeBehind(ai);
    BeAtEase(ai);
    ai.MoveComplite = false; // though the leader takes no step after getting off
    return true;
}

// Beside a cushion of the tea club, say. Who will be back in class today leaves it there.
void TakeBagAlong(CharacterAI& ai) {
    constexpr float kBeside = 3; // metres
    const Object* bag = ai.KabanTrm.Get();
    if (!bag || bag->IsBelow(*ai.object) || !DressesByTheHour(ai) || HasLessonLeft(ai)) return;
    if (Distance(bag->Position(), ai.object->Position()) > kBeside) return;
    KabanToru(ai);
    ShowBag(ai, ai.WearsUniform());
}

bool IsLedByPlayer(const CharacterAI& ai) { return ai.DefendCharacter->tag == "Player"; }

// Rude words and blows end a friendship.
bool HasFallenOut(const CharacterAI& ai) {
    const auto *its = ai.m_CharacterStatus.Get(),
               *player = ai.DefendCharacter->Get<CharacterStatus>();
    return IsLedByPlayer(ai) && its && player && its->LikingOf(player->ID) < 0;
}

// Has come by itself, and the player wants to walk alone again.
bool IsUnwanted(const CharacterAI& ai) {
    return IsLedByPlayer(ai) && !WasAsked(ai) && !SettingManager::Chosen().BestFriendFollowMe;
}

} // namespace

bool IsFollowing(const CharacterAI& ai) { return ai.DefendHuman; }

bool MayGoAlong(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    return !isChild(who) || (status && PlayedNumber(status->ID));
}

void DefendStart(CharacterAI& ai, Object& whom, bool SitCancel) {
    if (!MayGoAlong(*ai.object)) return;
    if (!ai.DefendHuman) {
        ai.PurposeModeOriginal = ai.isPurposeMode;
        SetOut(ai);
    }
    NoteAsked(ai, true);
    ai.isPurposeMode = PurposeMode::Defender;
    ai.ResetPatrol();
    ai.WaitMode = false;
    Join(ai, whom);
    ai.ResetAim(); // comes at once, whomever it fights or fears
    EndWait(ai);
    GetOutOfCar(*ai.object);
    if (!IsInterrupted(ai)) LeaveWork(ai, SitCancel);
    ReturnToWork(ai);
}

void TagAlong(CharacterAI& ai, Object& whom) {
    if (IsFollowing(ai)) return; // asked already
    DefendStart(ai, whom, true);
    if (IsFollowing(ai)) NoteAsked(ai, false);
}

void DefendEnd(CharacterAI& ai) {
    if (!ai.DefendHuman) return;
    Leave(ai);
    ai.DefendHuman = ai.DefendReturned = ai.WaitMode = false;
    ai.DefendCharacter = nullptr;
    ai.isPurposeMode = ai.PurposeModeOriginal;
    if (!IsInterrupted(ai) && !ai.IsPlayed()) LeaveWork(ai);
    ReturnToWork(ai);
}

bool Defend(CharacterAI& ai) {
    if (!ai.DefendHuman) return true;
    if (!ai.DefendCharacter) {
        DefendEnd(ai);
        return true;
    }
    if (LetsSleep(*ai.object, *ai.DefendCharacter)) {
        GoHome(ai);
        return true;
    }
    if ((HasFallenOut(ai) || IsUnwanted(ai)) && !Rides(ai)) {
        DefendEnd(ai);
        return true;
    }
    const bool sleeps = !ai.WaitMode && SleepsAlong(ai);
    if (sleeps) EndPastime(ai); // nobody sleeps with their hands on their hips
    if (sleeps && !LooksRound(ai)) return true;
    if (IsLedByPlayer(ai) && IsCalledAway(ai) && HasTakenLeave(ai)) {
        DefendEnd(ai);
        return true;
    }
    if (ai.WaitMode || sleeps) return true;
    ChatAlong(ai);
    if (SitsAlong(ai)) {
        EndPastime(ai);
        return true;
    }
    TakeBagAlong(ai);
    const bool hasWaited = std::exchange(ai.WaitsOutside, StaysOutside(ai));
    if (ai.WaitsOutside) {
        if (!hasWaited && IsLedByPlayer(ai)) SayThatItWaits(ai);
        if (!hasWaited || !GoesOutside(ai)) BeAtEase(ai);
        return true;
    }
    if (hasWaited) ai.MoveComplite = false; // it may come in now
    // Closer for a picture, so that all are in it between the studio's panels.
    const float keeps = IsBeforeTheLens()
                            ? kElbows
                            : std::hypot(SettingManager::Chosen().FollowDistance, kShoulders);
    if (IsAtEase(ai)) {
        StandAbout(ai);
        return true;
    }
    EndPastime(ai);
    if (!ai.m_Agent) return false;
    if (!IsLost(ai, keeps) || !CatchesUp(ai)) WalkAlong(ai, keeps);
    return true;
}

void StandTogether(const Object& leader) {
    for (const Object* companion : CompanionsOf(leader)) {
        auto* ai = companion->Get<CharacterAI>();
        if (!ai) continue;
        ai->MoveComplite = false;
        ai->TimePositionSame = 0;
    }
}

void LineUp(const Object& leader) {
    constexpr float kNear = 6, kStep = 1; // metres: others come on foot
    StandTogether(leader);
    std::vector<std::pair<CharacterAI*, Vec3>> places; // before anybody leaves theirs
    for (const Object* companion : CompanionsOf(leader)) {
        auto* ai = companion->Get<CharacterAI>();
        if (!ai || ai->WaitMode || ai->isHoldHands || IsInterrupted(*ai) || Away(*ai) > kNear ||
            !HasFreeHands(*companion) || StaysOutside(*ai))
            continue;
        const auto place = PlaceBeside(leader, *companion, kElbows);
        const auto ground = place ? Game::Instance().navigation.Nearest(*place, kStep) : place;
        if (ground && !IsBlocked(*ground)) places.emplace_back(ai, *ground);
    }
    for (const auto& [ai, place] : places) {
        ai->MoveWithNavMesh(place);
        BeAtEase(*ai);
    }
}

// Two who come together do so side by side.
bool ComeBehind(CharacterAI& ai) {
    const Object& leader = *ai.DefendCharacter;
    const Vec3 below = GroundOf(leader);
    const Camera* camera = Game::Instance().visibility.Main();
    const Object& view = camera ? *camera->object : leader;
    const Navigation& ways = Game::Instance().navigation;
    const std::vector<Object*> companions = CompanionsOf(leader);
    const auto number = std::ranges::find(companions, ai.object.Get()) - companions.begin();
    if (StaysOutside(ai)) {
        const auto place =
            OutsideOf(ai, ai.object->Position(), below, kBehind + kElbows * float(number));
        if (place) ai.MoveWithNavMesh(*place);
        return place.has_value();
    }
    const float side = number % 2 ? -kElbows : kElbows;
    const Vec3 behind{side / 2, 0, -kBehind - float(number / 2)};
    // The last ones are for a wall close behind the leader.
    const std::pair<Vec3, Vec3> places[] = {{view.Position(), behind},
                                            {leader.Position(), behind},
                                            {leader.Position(), {side / 2, 0, -kElbows}},
                                            {leader.Position(), {side, 0, 0}},
                                            {leader.Position(), {-side, 0, 0}}};
    for (const auto& [from, place] : places) {
        const Vec3 back = from + Facing(Level(view.Forward())) * place;
        const auto ground = ways.Nearest({back.x, below.y, back.z}, kBehind);
        if (!ground) continue;
        if (IsBlocked(*ground)) continue;
        const NavPath way = ways.PathBetween(*ground, below);
        if (way.status != NavStatus::Complete || way.length > kWay) continue;
        ai.MoveWithNavMesh(*ground);
        if (ai.m_IsRendered) ai.m_IsRendered->LookAgain(); // that may be the bed of a lake
        ai.NavMeshStart(ai.DefendCharacter.Get());
        return true;
    }
    return false;
}
