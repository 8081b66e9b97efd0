/*
 * Puts a saucer over the town at night that roams until it is hit and then fights. CharacterShow
 * draws a route, adds the saucer and hands it two waves, through which its UFO_AI moves by itself;
 * Frame watches WaveCnt to learn of the first hit. UFOmission1Running in TrophyManager marks the
 * fight: Frame sets it and EndFight clears it. The saucer is the first member of the cast, and
 * whoever it has brought stands behind it.
 */
#include "events/invaders/UFOManager.h"

#include "core/SystemManager.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/time/Routines.h"
#include "events/invaders/Invaders.h"
#include "events/invaders/UFO_AI.h"
#include "events/kit/Mission.h"
#include "kit/Layers.h"
#include "kit/models/Halos.h"

namespace {

constexpr float kEverywhere = 1e5f;
constexpr TimedEvent::Plan kNight{.slot = FrameSchedule::Slot::Ufo,
                                  .hours = {At(20), At(3)},
                                  .stage = {Vec3{-kEverywhere}, Vec3{kEverywhere}},
                                  .trophy = Trophy::ID::Event_UFO,
                                  .told = TimedEvent::Told::EachTime,
                                  .title = "謎の飛行物体出現！",
                                  .name = "event.ufo",
                                  .isOfEnemies = true};

constexpr int kPoints = 6;
constexpr EnemyType kSmall[] = {EnemyType::UFOminiA, EnemyType::UFOminiA};

constexpr float kLower = 24; // metres, than these points: its light reaches the street
constexpr Waves kRoams{.ends = WaveEndType::AttackMe, .mode = FlightMode::Roam, .speed = 5};
constexpr Waves kFights{.mode = FlightMode::Chase,
                        .speed = 5,
                        .enemyTypes = kSmall,
                        .SpawnInterval = 6,
                        .SpeedsUp = true};

// Who looks up sees it from across the town; who does not hears it, or sees the street light up.
void MakeNoticed(Object& saucer) {
    Object& lamps = *saucer.Below("Lamps");
    // UFO_AI leaves this layer out when it looks for walls, so neither lamps nor beam block an
    // invader's flight.
    lamps.SetLayer(Layer::Landmark);
    AddHalos(lamps);
    Object& beam = *saucer.Below("Beam");
    beam.SetLayer(Layer::Landmark);
    auto glow = std::make_shared<Material>("Beam", Look::Additive);
    glow->Set("_Color", Vec4{1, 1, 1, 0.25f});
    beam.Get<MeshRenderer>()->SetMaterial(std::move(glow));
    beam.AddChild("Light", {}, {90, 0, 0}).Add<Light>([](Light& light) {
        light.Shines = Light::Kind::Spot;
        light.Tint = 0xc8ffa0;
        light.Strength = 600;
        light.Reach = 60;
        light.Angle = 26;
        light.CastsShadow = false;
    });
    beam.Add<AudioSource>([](AudioSource& hum) {
        hum.Clip = "SaucerHum";
        hum.Loop = hum.PlayOnEnable = true;
        hum.Near = 15;
        hum.Far = 130;
    });
}

} // namespace

const TimedEvent::Plan& UFOManager::ItsPlan() const { return kNight; }

// The last point becomes the start and the first one the first goal, because UFO_AI begins a wave
// at MovePoint[0].
Vec3 UFOManager::DrawWay() {
    way_.clear();
    for (int i = 0; i < kPoints; ++i)
        way_.push_back(
            PointNamed("UFOManager.UFO_RandomPoint[" + std::to_string(i) + "]").Position());
    Random& random = Game::Instance().random;
    std::swap(way_.back(), random.OneOf(way_)); // where it begins
    // Drawn from the first five only, so that the first flight does not end where it began.
    std::swap(way_.front(), random.OneOf(std::span(way_).first(kPoints - 1)));
    const Vec3 at = way_.back();
    // UFO_AI adds these to the place where the saucer started: from (40, 60, 0), a point at (100,
    // 60, 0) becomes (60, -24, 0), which it flies to at height 36.
    for (Vec3& point : way_) point = point - at - Vec3{0, kLower, 0};
    waves_ = {kRoams, kFights};
    // The wave only views the points, as the AI only views the waves, so both live in members
    // while the saucer flies.
    waves_[0].MovePoint = way_;
    return at;
}

Routine UFOManager::CharacterShow() {
    const Vec3 at = DrawWay();
    Object& saucer = AddInvader(*Population::Instance()->CharacterEnemy, EnemyType::NightUFO, at);
    saucer.Get<UFO_AI>()->waves = waves_;
    MakeNoticed(saucer);
    cast.members.emplace_back(saucer);
    cast.MustFall(saucer);
    saucer.tag = "Enemy";
    co_await NextFrame(); // it has measured itself by then
    saucer.Below("Beam")->SetActive(true);
}

// Whoever takes on a mission meanwhile has no time for it.
void UFOManager::Frame() {
    if (!Showed || Clear || cast.members.empty() || !cast.members[0]) return;
    Object& saucer = *cast.members[0];
    const auto& brought = saucer.Get<UFO_AI>()->SpawnedObj;
    // Cut back to the saucer and filled again each frame, so newcomers get in and nobody is listed
    // twice.
    cast.members.resize(1);
    cast.members.insert(cast.members.end(), brought.begin(), brought.end());
    bool& isFighting = TrophyManager::Instance()->UFOmission1Running;
    if (isFighting && Mission::Current()) return CallOff();
    if (isFighting || saucer.Get<UFO_AI>()->WaveCnt == 0) return;
    saucer.Below("Beam")->SetActive(false); // it has found whom it wants
    // The flag stays unset, so this is tried again each frame, and the fight can begin once the
    // other mission is over.
    if (Mission::Current()) return;         // a stray shot gives no mission up
    isFighting = true;
    System().music->Play_BGM(BGM_MainID::BattleUFO);
}

bool UFOManager::CharacterHide() {
    EndFight();
    return TimedEvent::CharacterHide();
}

void UFOManager::Won() {
    LoseHeart(cast.members, {cast.members.front()});
    EndFight();
}

// A mission that has begun meanwhile has music of its own.
void UFOManager::EndFight() {
    // Both Won and CharacterHide come here; the exchange lets only the first of them change the
    // music.
    const bool wasFighting = std::exchange(TrophyManager::Instance()->UFOmission1Running, false);
    if (wasFighting && !Mission::Current()) System().music->Play_BGM_Main(true);
}
