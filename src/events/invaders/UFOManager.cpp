#include "events/invaders/UFOManager.h"

#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "events/invaders/Invaders.h"
#include "events/invaders/UFO_AI.h"
#include "events/kit/Mission.h"

namespace {

constexpr float kEverywhere = 1e5f;
constexpr TimedEvent::Plan kNight{.slot = FrameSchedule::Slot::Ufo,
                                  .hours = {At(20), At(3)},
                                  .stage = {Vec3{-kEverywhere}, Vec3{kEverywhere}},
                                  .trophy = Trophy::ID::Event_UFO,
                                  .told = TimedEvent::Told::EachTime,
                                  .title = "謎の飛行物体出現！",
                                  .times = "20:00-3:00",
                                  .isOfEnemies = true};

constexpr int kPoints = 6;
constexpr Vec3 kRound[] = {{24, -28, 0}, {0, -30, 24}, {-24, -28, 0}, {0, -30, -24}};
constexpr EnemyType kSmall[] = {EnemyType::UFOminiA, EnemyType::UFOminiA};
constexpr Waves kWaves[] = {
    {.ends = WaveEndType::AttackMe, .mode = FlightMode::MoveLoop, .speed = 3, .MovePoint = kRound},
    {.mode = FlightMode::Chase,
     .speed = 5,
     .enemyTypes = kSmall,
     .SpawnInterval = 6,
     .SpeedsUp = true}};

} // namespace

const TimedEvent::Plan& UFOManager::ItsPlan() const { return kNight; }

Routine UFOManager::CharacterShow() {
    const int drawn = Game::Instance().random.Range(0, kPoints);
    const Object& point = PointNamed("UFOManager.UFO_RandomPoint[" + std::to_string(drawn) + "]");
    Object& saucer =
        AddInvader(*Population::Instance()->CharacterEnemy, EnemyType::NightUFO, point.Position());
    saucer.Get<UFO_AI>()->waves = kWaves;
    cast.members.emplace_back(saucer);
    cast.MustFall(saucer);
    saucer.tag = "Enemy";
    co_return;
}

// Whoever takes on a mission meanwhile has no time for it.
void UFOManager::Frame() {
    if (!Showed || Clear || cast.members.empty() || !cast.members[0]) return;
    if (!Mission::Current()) Battles::Instance()->EnemyObjs = cast.members; // on the map
    bool& isFighting = TrophyManager::Instance()->UFOmission1Running;
    if (isFighting && Mission::Current()) return CallOff();
    if (isFighting || cast.members[0]->Get<UFO_AI>()->WaveCnt == 0) return;
    Mission::EndOther();
    isFighting = true;
    System().music->Play_BGM(BGM_MainID::BattleUFO);
}

bool UFOManager::CharacterHide() {
    EndFight();
    if (!cast.members.empty() && cast.members[0])
        for (const Ref<Object>& small : cast.members[0]->Get<UFO_AI>()->SpawnedObj)
            if (small) small->Destroy();
    return TimedEvent::CharacterHide();
}

void UFOManager::EndFight() {
    if (!Mission::Current()) Battles::Instance()->EnemyObjs.clear();
    if (std::exchange(TrophyManager::Instance()->UFOmission1Running, false))
        System().music->Play_BGM_Main(true);
}
