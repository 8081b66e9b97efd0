/*
 * Fills a gang's rooms as the player moves through trigger areas, and empties them some time after
 * the player has gone. The outer area calls Approach, which fills the hall; a room's area calls
 * Enter, which fills that room and makes the others let go, and then SendAll for as long as the
 * player stays. Leaving the outer area starts a delayed ClearRooms, which Approach cancels if the
 * player is back in time. Each room's beaten count outlives the clearing, so that Fill can leave
 * out those who were defeated earlier.
 */
#include "events/gangs/YakuzaEventManager.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/time/Routines.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"
#include "vehicles/fleet/CarManager.h"

namespace {

using Place = YakuzaEventManager::Place;

constexpr const char *kMember = "Yakuza2_FBX", *kGuard = "Yakuza2_Rouya",
                     *kBoss = "Kumityo_Kuroneko", *kThreat = "このクズめ！";
constexpr float kGetsQuiet = 20, kReads = 7; // seconds
constexpr int kInRow = 5, kFirstDay = 2;
constexpr float kGreen = 10; // health of most of them: one blow
constexpr float kApart = 2;  // metres

// A count of 0 means a single point whose name has no index. The people at a post number
// max(count, 1) times rowOf: the hall has 4 points with 5 each, so 20, and the boss is 1.
struct Post {
    Place place;
    const char *who, *point;
    int count;
    int rowOf = 1; // that stand side by side
};
constexpr Post kPosts[] = {
    {Place::Hiroma, kMember, "YakuzaEventManager.SpawnPointHiroma", 4, kInRow},
    {Place::Jimusyo, kMember, "YakuzaEventManager.SpawnPointJimusyo", 3},
    {Place::Rouya, kGuard, "YakuzaObj_Rouya", 2},
    {Place::Kumityo, kMember, "YakuzaEventManager.SpawnPointKumityouShitsu", 2},
    {Place::Kumityo, kBoss, "KumityouObj", 0},
};

Object& PointOf(const Post& post, int i) {
    return PointNamed(post.count ? std::string(post.point) + "[" + std::to_string(i) + "]"
                                 : post.point);
}

void LetGo(const Troupe& people) {
    for (const Ref<Object>& member : people.members)
        if (auto* mind = member ? member->Get<CharacterAI>() : nullptr; mind && mind->isAttacker())
            mind->ResetAim();
}

} // namespace

const std::vector<NamedCall> YakuzaEventManager::kCalls = {
    {"WeekdayChanged", &YakuzaEventManager::Reset}};

void YakuzaEventManager::Started() { After(1, &YakuzaEventManager::MakeYakuzaPatrol); }

void YakuzaEventManager::MakeYakuzaPatrol() {
    std::vector<Ref<Object>> round;
    for (int i = 0; i < 4; ++i)
        round.emplace_back(
            PointNamed("YakuzaEventManager.PatrolPoints[" + std::to_string(i) + "]"));
    // Both members enter at the same point and share the same round. The second is first sent 2
    // and 4 metres aside, so that they do not walk in one spot.
    for (const Vec3 aside : {Vec3{}, Vec3{2, 0, 4}}) {
        Object& member = patrol_.Enter(*Population::Instance()->CharacterEnemy, kMember,
                                       PointNamed("YakuzaObj"));
        auto& mind = *member.Get<CharacterAI>();
        mind.MoveWithNavMesh(member.Position() + aside);
        mind.PatrolPoint = round;
        mind.PatrolLoop = mind.Patrol = true;
    }
}

void YakuzaEventManager::Approach(bool isByCar) {
    Cancel(&YakuzaEventManager::ClearRooms);
    Room& hall = rooms_[Hiroma];
    // By car, a hall where nobody stands is emptied and its count set to zero, so Fill finds no
    // members and leaves nobody out. If even one still stands, the hall stays as it is.
    const bool isEmpty = hall.people.members.empty() || hall.people.HasFallen();
    if (isByCar && isEmpty) {
        hall.people.Leave();
        hall.beaten = 0;
    }
    Start(Fill(Hiroma));
}

void YakuzaEventManager::Enter(Place place) {
    for (const Room& room : rooms_)
        if (&room != &rooms_[place]) LetGo(room.people);
    // The hall is left out because Approach has already filled it from the outer area.
    if (place != Hiroma) Start(Fill(place));
}

void YakuzaEventManager::SendAll(Place place) {
    if (!CanFight(*System().m_Character)) return;
    for (const Ref<Object>& member : rooms_[place].people.members) {
        const auto* mind = member ? member->Get<CharacterAI>() : nullptr;
        // This runs again and again while the player is in the room, so whoever already attacks is
        // passed over and not sent off anew.
        if (mind && mind->IsAlive() && !mind->isAttacker()) SendAfterPlayer(*member, kThreat);
    }
}

// On the first day the hall is half empty. The last of those who belong there has found a quiet
// place for a nap, next door.
Routine YakuzaEventManager::Fill(Place place) {
    Room& room = rooms_[place];
    Object& group = *Population::Instance()->CharacterEnemy;
    // A room with anybody in its list, even somebody fallen, is not filled again. This also stops
    // a second Fill that starts while the first is still waiting between two people.
    if (!room.people.members.empty() || !group.IsActive()) co_return;
    // Counts down over all posts of the room, in the order of the table. In Kumityo, with 2
    // beaten, both members are passed over and only the boss enters; with 1 beaten, one member and
    // the boss do.
    int gone = room.beaten;
    for (const Post& post : kPosts) {
        if (post.place != place) continue;
        const bool isFirstDay = post.rowOf > 1 && System().clock->day() == 0;
        // On the first day only 2 of the hall's 4 points are used, which makes 10 people instead
        // of 20.
        const int count = isFirstDay ? kFirstDay : std::max(post.count, 1);
        for (int i = 0; i < count * post.rowOf; ++i) {
            if (gone-- > 0) continue;
            Object& point = PointOf(post, i / post.rowOf);
            Object& member = room.people.Enter(group, post.who, point);
            // Even points line up towards negative x, odd ones towards positive x. For i = 7 the
            // point is 1 and the step 7 % 5 + 1 = 3, so the member stands 6 metres along x. Posts
            // without rows have step 0 and use the point itself.
            const float side = i / post.rowOf % 2 ? 1 : -1;
            const int step = post.rowOf > 1 ? i % post.rowOf + 1 : 0;
            member.SetPosition(point.Position() + Vec3{side * kApart * float(step), 0, 0});
            room.people.MustFall(member, true);
            if (post.who == kMember) Troupe::Weaken(member, kGreen);
            if (post.place == Hiroma && i + 1 == count * post.rowOf)
                member.Get<CharacterAI>()->ChangeMoveMode(MoveMode::Obake_Kanoke);
            if (post.who == kBoss) {
                Troupe::MakeBoss(member);
                boss_ = member;
            }
            // Spreads the arrivals out: a full hall of 20 takes about a second.
            co_await Seconds(0.05f);
        }
    }
}

// The first who falls in a room is glad to be rid of the player. Whoever has met the boss knows.
void YakuzaEventManager::TellWhereBossIs(Room& room) {
    // A set boss_ means that he has already entered his room, so the hint is no longer needed.
    // hasTold limits it to once per room until ClearRooms.
    if (room.hasTold || room.people.Fallen() == 0 || boss_ || isBossBeaten_) return;
    room.hasTold = true;
    System().messages->MessageAdd(Localize::FindKey("himawari.boss"), kReads);
}

void YakuzaEventManager::StandStill(bool areStill) {
    constexpr int kLong = 5000; // steps
    // While they are to stand still, the work below is repeated on every frame, which also catches
    // those who enter later. Once that is over it runs one last time to undo it, and then returns
    // here.
    if (!std::exchange(areStill_, areStill) && !areStill) return;
    for (const Room& room : rooms_)
        for (const Ref<Object>& member : room.people.members) {
            auto* mind = member ? member->Get<CharacterAI>() : nullptr;
            if (!mind) continue;
            mind->loopWait = areStill ? kLong : 0;
            mind->StopMove();
            if (!areStill && mind->m_Agent) mind->m_Agent->Resume();
        }
}

void YakuzaEventManager::Frame() {
    StandStill(Population::Instance()->IsCrowdOff);
    for (Room& room : rooms_) TellWhereBossIs(room);
    if (!boss_ || boss_->Get<Health>()->IsAlive()) return;
    // Forgetting him makes the next frame return early, so the trophy is given once. isBossBeaten_
    // keeps the news for ClearRooms.
    boss_ = nullptr;
    isBossBeaten_ = true;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Yakuza);
}

void YakuzaEventManager::GoAway() { After(kGetsQuiet, &YakuzaEventManager::ClearRooms); }

void YakuzaEventManager::ClearRooms() {
    // Fill has to end first, or it would go on adding people to an emptied room. The fallen must
    // be counted before Leave takes them away.
    Game::Instance().routines.EndAll(id());
    for (Room& room : rooms_) {
        room.beaten += room.people.Fallen();
        room.people.Leave();
        room.hasTold = false;
    }
    // The boss was counted among the beaten as well; with zero, he and his guards are all there on
    // the next visit.
    if (std::exchange(isBossBeaten_, false)) rooms_[Kumityo].beaten = 0;
}

void YakuzaEventManager::Reset() {
    if (!IsPlayerIn("YakuzaEventAreaTrigger.Out")) ClearRooms();
    // Comes after ClearRooms, which has just added the fallen to these counts. If the player is
    // still inside, the people stay and only the counts start afresh.
    for (Room& room : rooms_) room.beaten = 0;
}

void YakuzaEventAreaTrigger::Entered(Object& player) {
    YakuzaEventManager& gang = *YakuzaEventManager::Instance();
    Area == YakuzaEventManager::Out ? gang.Approach(VehicleOf(player)) : gang.Enter(Area);
}

void YakuzaEventAreaTrigger::Stays(Object&) {
    if (Area != YakuzaEventManager::Out) YakuzaEventManager::Instance()->SendAll(Area);
}

void YakuzaEventAreaTrigger::Left(Object&) {
    if (Area == YakuzaEventManager::Out) YakuzaEventManager::Instance()->GoAway();
}
