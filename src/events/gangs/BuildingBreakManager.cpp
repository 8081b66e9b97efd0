#include "events/gangs/BuildingBreakManager.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/time/Routines.h"
#include "events/kit/Mission.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr const char *kWorker = "sagyouinfacenum1", *kMember = "Yakuza2_FBX_LOD3Momogumi",
                     *kBoss = "KumityoMomogumi", *kThreat = "このクズめ！";
constexpr float kHears = 4, kThinks = 1; // seconds after the noise
constexpr float kLosesSight = 22'000;    // squared metres
constexpr float kMeets = 600;            // also squared: the roof
constexpr float kStorey = 3;             // metres
constexpr float kWorksOn = 30;           // seconds
constexpr float kTakesAim = 4;           // seconds, in which one reads the warning
constexpr float kLooksOn = 6;            // seconds
constexpr float kCelebrates = 20;        // seconds, after the player has got up again
constexpr float kSleepsItOff = 20;       // seconds
constexpr float kDuel = 8;               // metres: no rockets for who steps back from a blow
constexpr int kPoints = 4;
constexpr const char* kTask = "tower.boss";

Object& Point(const char* name, int i) {
    return PointNamed(std::string(name) + "[" + std::to_string(i) + "]");
}

// Whoever gets up to the boss finds that rockets are not all he has.
void GiveStick(const Object& boss) {
    auto& bag = *boss.Get<Inventory>();
    bag.PickupItem(bag.Types->Find("BambooSword")->m_ID, 1, false, false);
}

void Tell(const char* text) { System().messages->MessageAdd(Localize::FindKey(text), 3); }

} // namespace

const std::vector<NamedCall> BuildingBreakManager::kCalls = {
    {"WeekdayChanged", &BuildingBreakManager::GoHome}};

Object& BuildingBreakManager::MakeMob(const char* who, Object& at) {
    Troupe& troupe = who == kWorker ? workers_ : who == kBoss ? boss_ : gang_;
    Object& member = troupe.Enter(*Population::Instance()->CharacterEnemy, who, at);
    troupe.MustFall(member, true);
    if (who == kBoss) {
        GiveStick(member);
        Troupe::MakeBoss(member);
        member.Get<CharacterAI>()->MeleeDistance = kDuel;
    }
    member.Get<CharacterAI>()->isSniper = who != kWorker;
    SendAfterPlayer(member, kThreat);
    if (who == kMember) member.Get<CharacterAI>()->waitcnt = -kTakesAim;
    return member;
}

void BuildingBreakManager::StartEvent(const std::vector<Ref<Object>>& points) {
    if (!Population::Instance()->CharacterEnemy->IsActive()) return;
    for (const Ref<Object>& point : points) MakeMob(kWorker, *point);
    Cancel(&BuildingBreakManager::DestroySagyoinInvoke);
    After(kWorksOn, &BuildingBreakManager::DestroySagyoinInvoke);
}

// Those who have lost the player go back to work.
void BuildingBreakManager::DestroySagyoinInvoke() {
    if (workers_.IsFighting() || !workers_.LeaveUnseen())
        After(kWorksOn, &BuildingBreakManager::DestroySagyoinInvoke);
}

void BuildingBreakManager::MomogumiVisible() {
    if (MomogumiShowed || !Population::Instance()->CharacterEnemy->IsActive()) return;
    MomogumiShowed = true;
    Start(AttackFromTower());
}

// More of them come while the boss stands and the player is about.
Routine BuildingBreakManager::AttackFromTower() {
    for (int i = 0; i < kPoints; ++i) MakeMob(kMember, Point("MomogumiPoints", i));
    Tell("注意！ロケランがいっぱい！ 止まると当たるよ！");
    co_await Seconds(2);
    const Ref<Object> boss = MakeMob(kBoss, PointNamed("KumityouMomoPoints"));
    co_await Seconds(4);
    Tell("ボスが塔の上にいる！");
    co_await Seconds(16);
    while (boss && !boss_.HasFallen()) {
        const float away = System().GetDistancePlayer(boss->Position());
        const bool isNear = away < kLosesSight;
        // Whoever has lost to him, and comes up again, is welcome.
        if (away < kMeets && !boss->Get<CharacterAI>()->isAttacker())
            SendAfterPlayer(*boss, kThreat);
        const int standing = int(gang_.members.size()) - gang_.Fallen();
        const bool isReady = isNear && Game::Instance().time.Now > celebratesUntil_;
        for (int i = 0; i < kPoints && isReady && standing < MomogumiMax; ++i)
            MakeMob(kMember, Point("MomogumiAddPoints", i));
        co_await Seconds(isNear ? 10 : 15);
    }
}

// Whoever comes out of the lift has a moment to look round.
void BuildingBreakManager::ReceiveOnRoof() {
    Object* boss = boss_.members.empty() ? nullptr : boss_.members.front().Get();
    const bool isUp = boss && std::abs(System().cPos.y - boss->Position().y) < kStorey &&
                      System().GetDistancePlayer(boss->Position()) < kMeets &&
                      !IsPlayerIn("TowerLift");
    if (!std::exchange(isOnRoof_, isUp) && isUp) boss->Get<CharacterAI>()->waitcnt = -kLooksOn;
}

// The gang has won, and is gone for a while: nobody gets up among those who have beaten them.
void BuildingBreakManager::LetPlayerGetUp() {
    const bool isDown = !System().m_Character->Get<Health>()->IsAlive();
    if (!std::exchange(isPlayerDown_, isDown) || isDown) return;
    gang_.Leave();
    celebratesUntil_ = Game::Instance().time.Now + kCelebrates;
}

// A mission has orders of its own.
void BuildingBreakManager::TellTask() {
    const bool isOn = !boss_.members.empty() && !boss_.HasFallen() && !Mission::Current() &&
                      System().GetDistancePlayer(boss_.members.front()->Position()) < kLosesSight;
    if (std::exchange(hasTask_, isOn) == isOn) return;
    Messages& messages = *System().messages;
    if (isOn)
        messages.GiveOrders(kTask);
    else if (messages.Orders() == Localize::FindKey(kTask))
        messages.EndOrders();
}

void BuildingBreakManager::Frame() {
    LetPlayerGetUp();
    ReceiveOnRoof();
    TellTask();
    const bool areWanted = Population::Instance()->CharacterEnemy->IsActive();
    if (MomogumiShowed && !IsBossBeaten && !areWanted) return DestroyMob();
    if (IsBossBeaten || !boss_.HasFallen()) return;
    IsBossBeaten = true;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Momogumi);
    After(kSleepsItOff, &BuildingBreakManager::DestroyMob);
}

// Who tears down the shop once more can try again.
void BuildingBreakManager::GoHome() {
    if (!gang_.IsFighting() && !boss_.IsFighting()) DestroyMob();
}

void BuildingBreakManager::DestroyMob() {
    Game::Instance().routines.EndAll(id());
    gang_.Leave();
    boss_.Leave();
    MomogumiShowed = IsBossBeaten;
}

const std::vector<NamedCall> DemolitionSite::kCalls = {{"HouseBroke", &DemolitionSite::HouseBroke}};

void DemolitionSite::HouseBroke() {
    After(kHears, &DemolitionSite::SendWorkers);
    if (IsOfMomogumi) After(kHears + kThinks, &DemolitionSite::SendGang);
}

// With their boss beaten, the Momo gang leaves its shop to whoever wants it.
void DemolitionSite::SendWorkers() {
    auto& manager = *BuildingBreakManager::Instance();
    if (!IsOfMomogumi || !manager.IsBossBeaten) manager.StartEvent(Points);
}
