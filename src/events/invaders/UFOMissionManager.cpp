/*
 * Runs the two invasions the player can choose, each a row of kStages. AskForInvasion offers a
 * level, EventStart begins it, and Play brings in the first invader with its waves after a short
 * wait. From there UFO_AI works through the waves and hands the enemies it brings to Join, which
 * picks out the bosses; Frame wins the mission once those are down. Levels count from 1, so the
 * row is level - 1.
 */
#include "events/invaders/UFOMissionManager.h"

#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/menus/Menus.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "events/invaders/Invaders.h"
#include "events/invaders/UFO_AI.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

using enum EnemyType;

constexpr Mission::Plan kInvasion{.running = &TrophyManager::UFOmission2Running,
                                  .music = BGM_MainID::BattleUFOmissionA,
                                  .givenUp = "invaders.left"};

constexpr const char* kGiveUp = "invaders.giveUp"; // how to, below the orders
constexpr int kAtATime = 1; // beside their boss, who keeps the player busy enough

// It comes down, sends its robots, tires, and is angry in the end.
constexpr Vec3 kDown[] = {{0, -37, 0}},
               kRound[] = {{18, -37, 0}, {0, -37, 18}, {-18, -37, 0}, {0, -37, -18}},
               kRest[] = {{0, -44.9f, 0}}, kOverHouses[] = {{0, -20, 0}};
constexpr EnemyType kRobots[] = {Hokou2A, UFOminiA, Robo_KabochaMini, Robo_TireAttackEnemy},
                    kMore[] = {UFO_ToriGreen, Hokou2B,       UFO_BlackSphere,
                               Robo_Kabocha,  YellowShecker, UFOminiB,
                               UFOhage,       ToriSpeed1,    UFO_BlackSphere2},
                    kPots[] = {TakoMake, TakoZako, TakoZako, TakoMake2, TakoSpeed},
                    kBoss[] = {TakoBoss},
                    kHelpers[] = {Robo_Tire, UFO_BlackSphere3, Hokou2C, ToriSpeed2,
                                  UFO_BlackSphere4};
// Each wave lasts until its ends condition holds, and MovePoint counts from where the saucer
// appeared. It sinks 37 metres, sends its four robots while circling, is shielded until they are
// down, drops to 44.9 metres below its start, stays there for 10 seconds, and then chases the
// player. Random draws from kMore may bring the same kind twice.
constexpr Waves kGold[] = {
    {.ends = WaveEndType::GotoTarget,
     .mode = FlightMode::Goto,
     .speed = 9,
     .MovePoint = kDown,
     .Muteki = true},
    {.ends = WaveEndType::HasSpawn,
     .mode = FlightMode::MoveLoop,
     .speed = 5,
     .MovePoint = kRound,
     .enemyTypes = kRobots},
    {.ends = WaveEndType::DefeatEnemiesAll,
     .mode = FlightMode::MoveLoop,
     .speed = 5,
     .MovePoint = kRound,
     .Muteki = true},
    {.ends = WaveEndType::GotoTarget, .mode = FlightMode::Goto, .speed = 5, .MovePoint = kRest},
    {.ends = WaveEndType::TimeCount, .TimeLimit = 10},
    {.mode = FlightMode::Chase,
     .speed = 2.5f,
     .enemyTypes = kMore,
     .SpawnInterval = 15,
     .SpawnLimit = kAtATime,
     .SpawnObjRandom = true,
     .BossBGMStart = true},
};
// Muteki is set in all five waves, so each new one renews the sphere's protection. It brings the
// five of kPots, waits until whoever it has brought is down, and only then sends kBoss.
constexpr Waves kSphere[] = {
    {.ends = WaveEndType::GotoTarget,
     .mode = FlightMode::Goto,
     .speed = 6,
     .MovePoint = kOverHouses,
     .Muteki = true},
    {.ends = WaveEndType::HasSpawn, .enemyTypes = kPots, .Muteki = true},
    {.ends = WaveEndType::DefeatEnemiesAll, .Muteki = true},
    {.ends = WaveEndType::HasSpawn, .enemyTypes = kBoss, .Muteki = true, .BossBGMStart = true},
    {.enemyTypes = kHelpers,
     .SpawnInterval = 12,
     .SpawnLimit = kAtATime,
     .SpawnObjRandom = true,
     .Muteki = true},
};

// The title is looked up as a key, while the number is appended to it as it stands.
struct Stage {
    EnemyType first;
    std::span<const Waves> waves;
    Trophy::ID trophy;
    const char *title, *number, *news, *orders;
    float begins; // seconds
};
constexpr Stage kStages[] = {{UFOgold, kGold, Trophy::ID::UFOmissionStage1, "UFO MISSION ", "2",
                              "未確認飛行物体が現れた！", "invaders.gold", 3},
                             {TakoMakeSphere, kSphere, Trophy::ID::UFOmissionStage2,
                              "OCTOPUS MISSION ", "", "UFO appeared in residential area!",
                              "invaders.octopuses", 1.5f}};

constexpr float kWreckLies = 12; // seconds
constexpr float kAWhile = 180;   // seconds
constexpr float kFlash = 5;      // times as large as around a person

void Flash(Vec3 at) {
    SoundManager::PlaySe("paan");
    if (auto* effects = ParticleManager::Instance())
        Game::Instance()
            .world.Copy(*effects->SphereEffectReverse, {.position = at})
            .SetLocalScale(Vec3{kFlash});
}

} // namespace

const Mission::Plan& UFOMissionManager::ItsPlan() const { return kInvasion; }

void UFOMissionManager::AskForInvasion(int level) {
    const Stage& stage = kStages[level - 1];
    ShowSentakusi(*this, Localize::FindKey(stage.title) + stage.number,
                  {{"START", &UFOMissionManager::EventStart, level},
                   {kNoAnswer, &UFOMissionManager::BackToTrophies}});
}

void UFOMissionManager::BackToTrophies() { System().menus->ShowTrophies(); }

void UFOMissionManager::EventStart(int level) {
    SoundManager::PlaySe("heal (3)");
    System().messages->MessageAdd(Localize::FindKey("侵略ロボットをやっつけろ！"), 3);
    Begin(level, 0);
    System().messages->GiveOrders(kStages[level - 1].orders);
}

Routine UFOMissionManager::Play() {
    const Stage& stage = kStages[Level - 1];
    co_await Seconds(stage.begins);
    const Vec3 at =
        PointNamed("UFOMissionManager.EventPoints[" + std::to_string(Level - 1) + "]").Position();
    Object& first = AddInvader(*object, stage.first, at); // wanted, whatever the options say
    // Needed before UFO_AI::Started runs, which takes mode and speed from the first wave.
    first.Get<UFO_AI>()->waves = stage.waves;
    // The first invader joins like those it brings, so it counts among the bosses if isBoss is
    // set.
    Join(first);
    System().messages->MessageAdd(Localize::FindKey(stage.news), 7);
    if (Level == 1) Flash(at);
    co_await Seconds(kAWhile);
    // In stage 1 this comes 183 seconds after Play begins. The orders are given again in full with
    // the hint below them, but not to somebody whose mission is already over.
    if (!IsOver()) System().messages->GiveOrders(std::string(stage.orders) + '\n' + kGiveUp);
}

void UFOMissionManager::Join(Object& enemy) {
    // UFO_AI also calls this for helpers of the night saucer; outside a mission they have no place
    // in this cast.
    if (!IsRunning()) return;
    cast.members.emplace_back(enemy);
    if (const auto* mind = enemy.Get<UFO_AI>(); mind && mind->isBoss) Enemies.emplace_back(enemy);
}

void UFOMissionManager::Frame() {
    Mission::Frame();
    // all_of is true for an empty list, so without the first test the mission would be won before
    // any boss had joined.
    if (Enemies.empty() || IsOver()) return;
    // A boss whose object is already destroyed counts as down.
    const bool isWon = std::ranges::all_of(
        Enemies, [](const Ref<Object>& boss) { return !boss || !boss->Get<Health>()->IsAlive(); });
    if (!isWon) return;
    // Done before Win, because Enemies is emptied when the mission ends.
    LoseHeart(cast.members, Enemies);
    Win(kStages[Level - 1].trophy, kWreckLies);
}
