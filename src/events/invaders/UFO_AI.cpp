#include "events/invaders/UFO_AI.h"

#include "actions/combat/ImpulseCollider.h"
#include "characters/ModelKinds.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "events/invaders/Invaders.h"
#include "events/invaders/Shield.h"
#include "events/invaders/UFOMissionManager.h"
#include "kit/Layers.h"
#include "kit/characters/EventHub.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Explosion.h"
#include "kit/characters/items/SimpleTurret.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

constexpr float kRoom = 2.5f;          // metres between it and the player
constexpr float kSpread = 25;          // degrees, so that they do not crowd
constexpr float kElbows = 1;           // metres, the most that one walker keeps others away
constexpr float kLow = 0.8f;           // metres: fists reach it
constexpr float kPants = 3;            // seconds, after a burst or a rush
constexpr float kShakes = 0.9f;        // seconds, before a rush
constexpr float kRushes = 1.3f;        // seconds
constexpr float kRushPace = 6;         // metres a second
constexpr float kHurries = 9;          // metres a second
constexpr float kHead = 2.2f;          // metres: nobody is taller
constexpr float kRushFrom = 4;         // metres from where it would stop
constexpr float kAhead = 5;            // metres, in which it sees a wall
constexpr float kOverhead = 10;        // metres, that have to be free above its place
constexpr float kThere = 1.4f;         // metres
constexpr float kBetweenBursts = 1.6f; // seconds, of all of them
constexpr float kSees = 70;            // metres: shoots no farther
constexpr float kHiccup = 0.35f;       // seconds
constexpr float kRests = 30;           // seconds, at most, between two flights over the town
constexpr float kTurns = 4;            // shares of the way round in a second
constexpr float kLies = 5;             // seconds, until a wreck is gone
constexpr int kBangs = 5;

bool IsDown(const Ref<Object>& enemy) { return !enemy || !enemy->Get<Health>()->IsAlive(); }

float RadiusOf(const Object& enemy) {
    const Vec3 size = ExtentOf(enemy).Size();
    return std::max(size.x, size.z) / 2;
}

void Bang(const Vec3 at) {
    SoundManager::PlaySe("Explosion");
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(at, {}, ParticleManager::Ptype::SparkSmoke1);
}

} // namespace

void UFO_AI::Started() {
    home_ = object->Position();
    size_ = object->LocalScale();
    const float radius = RadiusOf(*object);
    ring_ = kRoom + radius;
    if (auto* legs = object->Get<NavAgent>()) legs->Radius = std::min(radius, kElbows);
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &UFO_AI::TookDamage);
    CheckWaveSetting();
}

const Waves* UFO_AI::Wave() const { return WaveCnt < waves.size() ? &waves[WaveCnt] : nullptr; }

void UFO_AI::CheckWaveSetting() {
    const Waves* wave = Wave();
    if (!wave) return;
    isMoveMode = wave->mode;
    speed = wave->speed;
    SpawnCnt = movePointCnt = 0;
    lasts_ = restsUntil_ = 0;
    isThere_ = false;
    object->Get<Health>()->m_Muteki = wave->Muteki || DamageCnt > 0;
    if (auto* shield = object->Get<Shield>(); shield && wave->ends == WaveEndType::DefeatEnemiesAll)
        shield->Tell();
    if (!wave->BossBGMStart) return;
    System().music->Play_BGM(BGM_MainID::BattleUFOmissionB);
    System().messages->MessageAdd(Localize::FindKey("巨大ＵＦＯを倒せ！"), 3);
}

// Not with the steps of physics: nothing would smooth its flight between them.
void UFO_AI::Frame() {
    const float step = Game::Instance().time.Delta;
    if (step == 0) return;
    CntTime += step;
    lasts_ += step;
    Hiccup(step);
    if (!object->Get<Health>()->IsAlive()) return Fall();
    if (const Waves* wave = Wave()) {
        SpawnDue(*wave);
        if (IsOver(*wave)) {
            ++WaveCnt;
            CheckWaveSetting();
        }
    }
    Move(step);
    if (isMoveMode == FlightMode::Chase) Shoot(step);
}

bool UFO_AI::IsOver(const Waves& wave) const {
    const auto down = std::ranges::count_if(SpawnedObj, IsDown);
    const auto all = std::ssize(SpawnedObj);
    switch (wave.ends) {
    case WaveEndType::None:
        return false;
    case WaveEndType::TimeCount:
        return lasts_ > wave.TimeLimit;
    case WaveEndType::DefeatEnemiesAll:
        return all > 0 && down == all;
    case WaveEndType::DefeatEnemiesHalf:
        return down >= (all - 1) / 2;
    case WaveEndType::AttackMe:
        return isHit_;
    case WaveEndType::GotoTarget:
        return isThere_;
    case WaveEndType::HasSpawn:
        return SpawnCnt >= wave.enemyTypes.size();
    }
    return false;
}

// The town does not fill up while nobody fights them.
void UFO_AI::SpawnDue(const Waves& wave) {
    if (CntTime < wave.SpawnInterval || wave.enemyTypes.empty()) return;
    CntTime = 0;
    if (SpawnCnt >= wave.enemyTypes.size() && wave.SpawnLoop) SpawnCnt = 0;
    if (SpawnCnt >= wave.enemyTypes.size()) return;
    if (std::ssize(SpawnedObj) - std::ranges::count_if(SpawnedObj, IsDown) >= wave.SpawnLimit)
        return;
    const size_t drawn = size_t(Game::Instance().random.Range(0, int(wave.enemyTypes.size())));
    SpawnEnemy(wave.enemyTypes[wave.SpawnObjRandom ? drawn : SpawnCnt]);
    ++SpawnCnt;
}

void UFO_AI::SpawnEnemy(EnemyType type) {
    const Object* door = object->Below("EnemySpawnPoint[" + std::to_string(SpawnCnt % 4) + "]");
    if (!door) door = object->Below("EnemySpawnPoint[0]");
    Object& enemy =
        AddInvader(*object->Parent(), type, door ? door->Position() : object->Position());
    if (enemy.tag == "Enemy") { // one of them has changed sides
        SpawnedObj.emplace_back(enemy);
        if (auto* mission = UFOMissionManager::Instance()) mission->Join(enemy);
    }
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(enemy.Position(), {}, ParticleManager::Ptype::SparkSmoke1);
    SoundManager::PlaySe("debuff (5)");
}

void UFO_AI::TookDamage(float, Vec3, Vec3, Object*) {
    isHit_ = true;
    hiccup_ = kHiccup;
    if (DamageCnt > 0 && --DamageCnt == 0) object->Get<Health>()->m_Muteki = false;
    if (const Waves* wave = Wave(); wave && wave->SpeedsUp) {
        const auto& health = *object->Get<Health>();
        speed = wave->speed * (1 + 2 * (1 - health.m_CurrentHealth / health.m_MaxHealth));
    }
}

// It jumps, and is flat for a moment.
void UFO_AI::Hiccup(float step) {
    if (hiccup_ <= 0) return;
    hiccup_ = std::max(hiccup_ - step, 0.f);
    const float squash = 0.25f * std::sin(kPi * hiccup_ / kHiccup);
    object->SetLocalScale(size_ * Vec3{1 + squash, 1 - squash, 1 + squash});
}

void UFO_AI::Move(float step) {
    const Waves* wave = Wave();
    const bool isOnWay = wave && !wave->MovePoint.empty() && !isThere_ && lasts_ >= restsUntil_ &&
                         isMoveMode != FlightMode::Stop && isMoveMode != FlightMode::Chase;
    if (isOnWay) {
        const Vec3 goal = home_ + wave->MovePoint[movePointCnt];
        GoTo(goal, speed, step);
        const Vec3 way = goal - object->Position();
        const bool isOver = isMoveMode == FlightMode::Roam; // a roof may be below
        if (Length(isOver ? Level(way) : way) < kThere) Arrive(wave->MovePoint.size());
    } else if (isMoveMode == FlightMode::Chase) {
        if (!bumps || !Rush(step)) Approach(step);
    }
}

// From its own side. There it waits: whoever goes up to it gets it, and what flies comes down when
// it has shot, but on nobody's head: from whoever runs under it, it hurries straight away first. At
// small children nothing shoots, so for them it is down all the time.
void UFO_AI::Approach(float step) {
    const Vec3 player = System().cPos, here = object->Position(), way = Level(here - player);
    const float away = Length(way);
    // A branch or an awning may be below it, where the place itself is free.
    const bool canLand = !hoversAt || !IsWall(here, {0, player.y + 1 - here.y, 0});
    const bool isNear = away < ring_ + 0.5f && HasRoom(player, Normalize(way)) && canLand;
    // No step of whoever strikes pushes it out of reach.
    if (auto* legs = object->Get<NavAgent>()) legs->Avoids = !isNear;
    const bool isTired =
        Game::Instance().time.Now < tiredUntil_ || LooksLikeChild(*System().m_Character);
    const bool isOverhead = hoversAt > 0 && away < ring_ - kRoom && here.y > player.y + kHead;
    const float aside = isOverhead && isTired ? 0 : (float(Serial() % 5) - 2) * kSpread;
    Vec3 goal = isNear && !isOverhead ? here : PlaceBeside(player, Normalize(way), aside);
    goal.y = !isTired     ? player.y + hoversAt
             : isOverhead ? here.y
                          : player.y + std::min(kLow, hoversAt);
    GoTo(goal, isTired && isNear ? std::max(speed, kHurries) : speed, step);
}

// Between houses there is none on some sides, nor under trees for what comes down from above.
bool UFO_AI::HasRoom(Vec3 player, Vec3 way) const {
    const Vec3 eyes = player + Vec3{0, 1, 0}, down{0, -kOverhead, 0};
    return !IsWall(eyes, way * ring_) && (!hoversAt || !IsWall(eyes + way * ring_ - down, down));
}

Vec3 UFO_AI::PlaceBeside(Vec3 player, Vec3 way, float aside) const {
    for (const float turn : {0, 45, -45, 90, -90, 135, -135, 180})
        if (const Vec3 side = Turned({0, aside + turn, 0}) * way; HasRoom(player, side))
            return player + side * ring_;
    return player + way * ring_;
}

void UFO_AI::SetBumping(bool isOn) {
    auto* bump = object->Get<ImpulseCollider>();
    if (!isOn && bump) return bump->Destroy();
    if (isOn && !bump)
        object->Add<ImpulseCollider>([this](ImpulseCollider& its) {
            its.DamageNum = bumps;
            its.RagdollTime = 2;
        });
}

// It shakes itself, rushes to where the player was, and has to get its breath back.
bool UFO_AI::Rush(float step) {
    rush_ += step;
    const Vec3 here = object->Position(), way = Level(System().cPos - here);
    if (rush_ > kShakes + kRushes + kPants) {
        if (Length(way) > ring_ + kRushFrom || !CanFight(*System().m_Character)) return false;
        rush_ = 0;
        rushesTo_ = System().cPos + Normalize(way) * kRoom;
    }
    const bool isReady = rush_ > kShakes, isRushing = isReady && rush_ < kShakes + kRushes;
    if (!isReady && hiccup_ <= 0) hiccup_ = kHiccup;
    SetBumping(isRushing);
    GoTo(isRushing ? rushesTo_ : here, kRushPace, step);
    return true;
}

void UFO_AI::Arrive(size_t points) {
    if (isMoveMode == FlightMode::Roam) {
        Random& random = Game::Instance().random;
        movePointCnt = size_t(random.Range(0, int(points)));
        restsUntil_ = lasts_ + random.Range(kRests / 2, kRests);
        return;
    }
    if (++movePointCnt < points) return;
    movePointCnt = 0;
    isThere_ = isMoveMode == FlightMode::Goto;
}

void UFO_AI::GoTo(Vec3 goal, float pace, float step) {
    auto* legs = object->Get<NavAgent>();
    if (!legs) return FlyTo(goal, pace, step);
    legs->Speed = pace;
    if (!legs->HasPath()) Face(System().cPos, step);
    const bool isNew = Distance(legs->Destination(), goal) > 1;
    if (isNew || (!legs->HasPath() && !legs->IsPending())) legs->SetDestination(goal);
}

bool UFO_AI::IsWall(Vec3 from, Vec3 way) const {
    const float far = Length(way);
    return far > 0.1f && Game::Instance()
                             .physics
                             .Raycast(from, way / far, far,
                                      {.mask = Layer::kGround & ~Layer::Bit(Layer::Landmark),
                                       .ignore = object.Get()})
                             .has_value();
}

// Over the houses that are in its way.
void UFO_AI::FlyTo(Vec3 goal, float pace, float step) {
    const Vec3 at = object->Position(), direct = goal - at;
    if (Length(direct) < 0.1f) return;
    const auto isFree = [&](Vec3 way) {
        return !IsWall(at, way * std::min(kAhead / std::max(Length(way), 0.1f), 1.f));
    };
    const Vec3 way = isFree(direct)          ? direct
                     : isFree(Level(direct)) ? Level(direct)
                                             : Vec3{0, kAhead, 0};
    const float far = Length(way);
    if (far > 0) object->SetPosition(at + way * (std::min(pace * step, far) / far));
    Face(System().cPos, step);
}

void UFO_AI::Face(Vec3 what, float step) {
    const Vec3 ahead = Level(what - object->Position());
    if (Length(ahead) > 0.1f)
        object->SetRotation(
            Between(object->Rotation(), Facing(ahead), std::min(kTurns * step, 1.f)));
}

// They take turns, and leave alone whoever is down.
void UFO_AI::Shoot(float step) {
    AttackCnt += step;
    Object& player = *System().m_Character;
    const double now = Game::Instance().time.Now;
    if (turrets.empty() || AttackCnt < AttackWait || std::abs(now - lastBurst_) < kBetweenBursts ||
        !CanFight(player) || Distance(System().cPos, object->Position()) > kSees)
        return;
    AttackCnt = 0;
    lastBurst_ = now;
    for (const Ref<SimpleTurret>& turret : turrets) turret->AttackStart(player);
    ClearOut(*object, player);
    After(AttackCancelTime, &UFO_AI::AttackStopInvoke);
}

void UFO_AI::AttackStopInvoke() {
    tiredUntil_ = Game::Instance().time.Now + kPants;
    for (const Ref<SimpleTurret>& turret : turrets)
        if (turret) turret->SetEnabled(false);
}

void UFO_AI::Fall() {
    if (std::exchange(isDie, true)) return;
    SetBumping(false);
    AttackStopInvoke();
    if (auto* legs = object->Get<NavAgent>()) legs->SetEnabled(false);
    auto& body = *object->Get<RigidBody>();
    body.SetKinematic(false);
    body.SetGravity(true);
    body.SetAngularVelocity({0.5f, 4, 0.3f});
    Explode();
}

void UFO_AI::Explode() {
    Bang(object->Position());
    if (++explosions_ < (ExplosionEffectBoss ? kBangs : 1)) return After(0.5f, &UFO_AI::Explode);
    After(kLies, &UFO_AI::Vanish);
}

void UFO_AI::Vanish() { object->Get<Health>()->SmallAnimeInvoke(); }
