/*
 * Builds enemies from a table. AddInvader looks up the Kind of a type and puts together what its
 * way of moving calls for: usually a machine steered by UFO_AI, with a Shield and perhaps turrets,
 * but in one case a character and in another a Turncoat. AddMachine makes the body that machines
 * and the Turncoat share, with layer, health and, for those on the ground, a navigation agent. The
 * caller says which object they belong to and where they appear. ExtentOf and LoseHeart work on
 * enemies that already exist.
 */
#include "events/invaders/Invaders.h"

#include "actions/CharacterRespawner.h"
#include "actions/combat/shots/ToyTurret.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "events/invaders/Shield.h"
#include "events/invaders/Turncoat.h"
#include "events/invaders/UFO_AI.h"
#include "events/kit/Troupe.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Groans.h"
#include "props/Props.h"

namespace {

// Decides how one is built. Walks and Rolls get a navigation agent, Stands is set down on the
// ground, Flies stays at the height it was given, and IsSomebody becomes a character instead of a
// machine.
enum class Way { Flies, Walks, Rolls, Stands, IsSomebody };

// Many rows of the table give their values by position, so the order of these fields matters. The
// row of Hokou2A, for instance, reads as health 25, hovering at 0 and 1 second between shots; a
// field put in between would shift the rest.
struct Kind {
    EnemyType type;
    const char* path;
    Way way;
    float health;
    float hoversAt = 0; // metres above the player
    float between = 0;  // seconds from one shot of a burst to the next; 0: does not shoot
    const char* shot = "Shot/Star";
    int bumps = 0; // what its rush takes from whoever it bowls over
    std::span<const Waves> waves = {};
    bool isBoss = false;
    const char* shielded = "invaders.shield"; // what one is told who strikes it in vain
};

constexpr Waves kChase4[] = {{.mode = FlightMode::Chase, .speed = 4}};
constexpr Waves kChase2[] = {{.mode = FlightMode::Chase, .speed = 2}};
constexpr Waves kChase3[] = {{.mode = FlightMode::Chase, .speed = 3}};
constexpr Waves kChase6[] = {{.mode = FlightMode::Chase, .speed = 6}};

// Each sphere brings something along, and then comes itself.
constexpr EnemyType kPumpkin[] = {EnemyType::Robo_KabochaMini}, kSaucer[] = {EnemyType::UFOminiA},
                    kTyre[] = {EnemyType::Robo_Tire}, kBird[] = {EnemyType::ToriSpeed2};
// The wave keeps only a span of the types, not a copy, so the array passed in must live as long as
// the wave does. The ones above are constants of this file.
constexpr Waves Brings(std::span<const EnemyType> what) {
    return {.ends = WaveEndType::HasSpawn,
            .mode = FlightMode::Chase,
            .speed = 3,
            .enemyTypes = what,
            .SpawnInterval = 4};
}
// The first wave ends when it has brought its helper, and the second is a plain chase without any.
// That chase has speed 3 for the first two spheres and 4 for the other two.
constexpr Waves kSphere1[] = {Brings(kPumpkin), kChase3[0]},
                kSphere2[] = {Brings(kSaucer), kChase3[0]},
                kSphere3[] = {Brings(kTyre), kChase4[0]}, kSphere4[] = {Brings(kBird), kChase4[0]};

constexpr EnemyType kOctopuses[] = {EnemyType::TakoZako, EnemyType::TakoZako, EnemyType::TakoSpeed};
constexpr Waves kPot[] = {{.mode = FlightMode::Stop,
                           .enemyTypes = kOctopuses,
                           .SpawnInterval = 6,
                           .SpawnLimit = 2,
                           .SpawnLoop = true}};

// The first row is also what KindOf falls back on, so its place matters. The path names a prop,
// except for YellowShecker, where AddFighter uses it for a character.
constexpr Kind kKinds[] = {
    {EnemyType::Hokou2A, "Enemy/Robot2HokouA", Way::Walks, 25, 0, 1, "Shot/Star", 0, kChase2},
    {EnemyType::Hokou2B, "Enemy/Robot2HokouB", Way::Walks, 30, 0, 0.8f, "Shot/Star", 0, kChase2},
    {EnemyType::Hokou2C, "Enemy/Robot2HokouC", Way::Walks, 35, 0, 0.6f, "Shot/Star", 0, kChase3},
    {EnemyType::UFOminiA, "Enemy/UFOminiA", Way::Flies, 25, 2.2f, 1, "Shot/Star", 0, kChase4},
    {EnemyType::UFOminiB, "Enemy/UFOminiRed", Way::Flies, 35, 2.4f, 0.7f, "Shot/Star", 0, kChase4},
    {EnemyType::UFOhage, "Enemy/UFO_HAGE", Way::Flies, 40, 2.8f, 0.6f, "Shot/Star", 0, kChase3},
    {EnemyType::UFOgold,
     "Enemy/UFO_KUMA_Gold",
     Way::Flies,
     180,
     3.2f,
     0.8f,
     "Shot/Star",
     0,
     {},
     true},
    {EnemyType::Robo_Kabocha, "Enemy/Robo_Kabocha", Way::Walks, 40, 0, 1, "Shot/Star", 0, kChase2},
    {EnemyType::Robo_KabochaMini, "Enemy/Robo_KabochaMini", Way::Walks, 15, 0, 0, "", 0, kChase3},
    {EnemyType::Robo_Tire, "Enemy/Robo_Tire", Way::Rolls, 30, 0, 0, "", 4, kChase6},
    {EnemyType::UFO_ToriGreen, "Enemy/UFO_ToriGreen", Way::Flies, 20, 2.4f, 1.2f, "Shot/Star", 0,
     kChase4},
    {EnemyType::UFO_BlackSphere, "Enemy/UFO_BlackSphere", Way::Flies, 25, 2.2f, 0.8f, "Shot/Star",
     0, kSphere1},
    {EnemyType::TakoZako, "Enemy/TekiTako", Way::Walks, 25, 0, 1.2f, "Shot/Ink", 0, kChase2},
    {EnemyType::TakoSpeed, "Enemy/TekiTakoBlack", Way::Walks, 25, 0, 1.2f, "Shot/Ink", 0, kChase3},
    {EnemyType::TakoBoss, "Enemy/TakoBoss", Way::Walks, 110, 0, 0.5f, "Shot/Ink", 6, kChase2, true},
    {EnemyType::TakoMake, "Enemy/TakoMake", Way::Stands, 60, 0, 0, "", 0, kPot},
    {EnemyType::YellowShecker, "YellowTaitsu", Way::IsSomebody, 20},
    {EnemyType::UFO_BlackSphere2, "Enemy/UFO_BlackSphere2", Way::Flies, 30, 2.2f, 0.7f, "Shot/Star",
     0, kSphere2},
    {EnemyType::UFO_BlackSphere3, "Enemy/UFO_BlackSphere3", Way::Flies, 30, 2.2f, 0.7f, "Shot/Star",
     0, kSphere3},
    {EnemyType::UFO_BlackSphere4, "Enemy/UFO_BlackSphere4", Way::Flies, 35, 2.2f, 0.6f, "Shot/Star",
     0, kSphere4},
    {EnemyType::TakoMake2, "Enemy/TakoMake 2", Way::Stands, 60, 0, 0, "", 0, kPot},
    {EnemyType::ToriSpeed1, "Enemy/UFO_ToriSpeed", Way::Flies, 20, 2.4f, 1.2f, "Shot/Star", 0,
     kChase6},
    {EnemyType::Robo_TireAttackEnemy, "Enemy/Robo_TireAttackEnemyOnly", Way::Rolls, 30},
    {EnemyType::ToriSpeed2, "Enemy/UFO_ToriSpeed2", Way::Flies, 25, 2.4f, 1, "Shot/Star", 0,
     kChase6},
    {EnemyType::NightUFO, "Scene/UFO", Way::Flies, 250, 5, 0.8f},
    {.type = EnemyType::TakoMakeSphere,
     .path = "Enemy/TakoMakeSphere",
     .way = Way::Flies,
     .health = 150,
     .shielded = "invaders.ball"},
};

// Those who take many blows.
constexpr struct {
    EnemyType type;
    const char* name;
} kTough[] = {{EnemyType::UFOgold, "foe.saucer"},
              {EnemyType::NightUFO, "foe.saucer"},
              {EnemyType::TakoBoss, "foe.octopus"},
              {EnemyType::TakoMake, "foe.pot"},
              {EnemyType::TakoMake2, "foe.pot"}};

const char* MotionOf(Way way) {
    // Those that stand share the motion of those that fly.
    return way == Way::Walks ? "walk" : way == Way::Rolls ? "roll" : "hover";
}

const Kind& KindOf(EnemyType type) {
    const auto* const found = std::ranges::find(kKinds, type, &Kind::type);
    // A type without a row is built as the first one, Hokou2A. If a type had two rows, the first
    // would count.
    return found == std::end(kKinds) ? kKinds[0] : *found;
}

constexpr float kFarthestDown = 90; // metres

// Looks straight down for ground. From 30 metres up it gives the point below; from 100 metres,
// beyond the 90 it can reach, it gives back the point unchanged.
Vec3 OntoGround(Vec3 from) {
    const auto ground =
        Game::Instance().physics.Raycast(from, {0, -1, 0}, kFarthestDown, {.mask = Layer::kGround});
    return ground ? ground->point : from;
}

void AddTurrets(Object& enemy, const Kind& kind, UFO_AI& mind) {
    // A model can have up to two guns, made of TurretHead with m_FirePoint and TurretHead2 with
    // m_FirePoint2. A missing head is passed over, and a between of 0 means no guns, whatever the
    // model has.
    for (const char* number : {"", "2"}) {
        Object* head = enemy.Below(std::string("TurretHead") + number);
        if (!head || !kind.between) continue;
        mind.turrets.emplace_back(enemy.Add<ToyTurret>([&](ToyTurret& gun) {
            gun.TurretHead = head;
            gun.m_FirePoint = enemy.Below(std::string("m_FirePoint") + number);
            gun.Originater = enemy;
            gun.m_Projectile = kind.shot;
            gun.m_ProjectileSpeed = 9;
            // Each gun has this delay to itself, so a model with two heads fires twice as many
            // shots in the same time.
            gun.m_FireDelay = kind.between;
            gun.m_FireSound = "toyShot";
            gun.SeekTag = "Player";
        }));
    }
}

Object& AddFighter(Object& to, const Kind& kind, Vec3 at) {
    Object& fighter = AddCharacter(to, kind.path, OntoGround(at), 0);
    fighter.tag = "Enemy";
    fighter.Add<Comrades>();
    // The respawner would bring the character back after this time; the largest float puts that
    // off for good.
    fighter.Get<CharacterRespawner>()->m_RespawnTime = std::numeric_limits<float>::max();
    Troupe::Weaken(fighter, kind.health);
    AttackStart(*fighter.Get<CharacterAI>(), *System().m_Character);
    return fighter;
}

// Nobody stands on it, and shots are meant for it.
Object& AddMachine(Object& to, const Kind& kind, Vec3 at) {
    Object& machine = *AddProp(to, kind.path, kind.way == Way::Stands ? OntoGround(at) : at);
    // Every collider below the machine is moved to the layer, not just the root, because a hit is
    // found on the single collider.
    for (const Collider* part : machine.GetAllBelow<Collider>(Among::All))
        part->object->SetLayer(Layer::Enemy);
    machine.Add<RigidBody>([](RigidBody& body) {
        // Kinematic, so that it goes where its own code moves it, and neither gravity nor a push
        // does.
        body.SetKinematic(true);
        body.SetMass(60);
    });
    machine.Add<Health>().m_MaxHealth = kind.health;
    // The maximum alone is not the current health. Both are set, so the machine starts with the
    // full amount of its kind.
    machine.Get<Health>()->SetHealthAmount(kind.health);
    // The prop was put at the given point, which may be in the air. Those who go on foot or on
    // wheels are brought down to the ground here.
    if (kind.way == Way::Walks || kind.way == Way::Rolls)
        machine.Add<NavAgent>().Warp(OntoGround(at));
    if (auto* body = machine.GetBelow<Animator>(Among::All)) body->Play(MotionOf(kind.way));
    return machine;
}

// Has the same body as the others, but no Enemy tag, UFO_AI, Shield or turrets; Turncoat takes
// their place. As it is invincible, the health from its row does not wear down.
Object& AddTurncoat(Object& to, const Kind& kind, Vec3 at) {
    Object& robot = AddMachine(to, kind, at);
    robot.Get<Health>()->m_Invincible = true;
    robot.Add<Turncoat>();
    return robot;
}

} // namespace

Object& AddInvader(Object& to, EnemyType type, Vec3 at) {
    const Kind& kind = KindOf(type);
    // Both special kinds leave before AddMachine is called below, or a second body would be made
    // for them.
    if (kind.way == Way::IsSomebody) return AddFighter(to, kind, at);
    if (type == EnemyType::Robo_TireAttackEnemy) return AddTurncoat(to, kind, at);
    Object& enemy = AddMachine(to, kind, at);
    enemy.tag = "Enemy";
    UFO_AI& mind = enemy.Add<UFO_AI>([&](UFO_AI& its) {
        its.waves = kind.waves;
        its.hoversAt = kind.hoversAt;
        its.bumps = kind.bumps;
        its.isBoss = kind.isBoss;
        its.ExplosionEffectBoss = kind.isBoss;
    });
    enemy.Add<Shield>().News = kind.shielded;
    for (const auto& tough : kTough)
        if (tough.type == type) enemy.Add<Groans>().Kind = tough.name;
    // Comes after the mind has been added, since the guns are listed in its turrets.
    AddTurrets(enemy, kind, mind);
    return enemy;
}

Bounds ExtentOf(const Object& invader) {
    // Starts as a box without size at the invader's position, so one without any renderer still
    // gives a valid result. The position is always inside: a single part from (2, 0, 0) to (3, 1,
    // 1), with the invader at the origin, gives a box from the origin to (3, 1, 1).
    Bounds all{invader.Position(), invader.Position()};
    for (const MeshRenderer* part : invader.GetAllBelow<MeshRenderer>())
        all = Joined(all, part->WorldBounds());
    return all;
}

void LoseHeart(const std::vector<Ref<Object>>& invaders, const std::vector<Ref<Object>>& bosses) {
    // Passes over those who are already gone and those who are also in the list of bosses; with an
    // empty list nobody is spared. Each of the others needs a Health, which AddMachine gives.
    for (const Ref<Object>& each : invaders)
        if (each && std::ranges::find(bosses, each) == bosses.end())
            each->Get<Health>()->SmallAnimeInvoke();
}
