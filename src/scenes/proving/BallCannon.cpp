/*
 * Shoots at whoever stands on the plate, in a loop that the trigger keeps alive. Each stay renews
 * the target and the time it was seen, aims the barrel and schedules a shot unless one is waiting.
 * Shoot checks that the target was seen just now and sends off a copy of the template ball, whose
 * SoftBall does the damage.
 */
#include "scenes/proving/BallCannon.h"

#include "art/shapes/Palette.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/items/Impact.h"
#include "scenes/Content.h"

using art::Mesh;
namespace pal = art::pal;

namespace {

constexpr float kPause = 1.1f;  // seconds between two balls
constexpr float kSpeed = 12;    // metres a second
constexpr float kAmount = 18;   // of health
constexpr float kShove = 1.3f;  // metres a second
constexpr float kChest = 1.15f; // metres above the feet
constexpr float kBall = 0.17f, kPlate = 1.1f;

// Each smaller disc ends 1 cm higher than the one around it, from 0.05 to 0.08, so that its colour
// is not buried.
Mesh PlateMesh() {
    Mesh m;
    const struct {
        float radius, top;
        Color color;
    } rings[] = {{kPlate, 0.05f, pal::kWhite},
                 {0.8f, 0.06f, pal::kVermilion},
                 {0.5f, 0.07f, pal::kWhite},
                 {0.22f, 0.08f, pal::kVermilion}};
    for (const auto& ring : rings)
        m.Ink(ring.color, Surface::Satin)
            .Rod({0, 0, 0}, {0, ring.top, 0}, ring.radius, ring.radius, 28);
    return m;
}

Mesh CarriageMesh() {
    Mesh m;
    m.Ink(pal::kRoofRed, Surface::Satin)
        .RoundBox({-0.26f, 0.14f, -0.5f}, {0.26f, 0.42f, 0.3f}, 0.07f);
    // The side is -1 or 1 and mirrors cheek, wheel and hub. The hub reaches 3 cm further out than
    // the wheel, so it can be seen.
    for (const float side : {-1.f, 1.f}) {
        m.Ink(pal::kCream, Surface::Satin)
            .RoundBox({side * 0.3f - 0.06f, 0.3f, -0.2f}, {side * 0.3f + 0.06f, 0.82f, 0.16f},
                      0.05f);
        const Vec3 hub{side * 0.36f, 0.3f, 0};
        m.Ink(pal::kWood).Rod(hub, hub + Vec3{side * 0.1f, 0, 0}, 0.3f, 0.3f, 16);
        m.Ink(pal::kGold, Surface::Gloss).Rod(hub, hub + Vec3{side * 0.13f, 0, 0}, 0.1f, 0.08f, 10);
    }
    return m;
}

// Lies along z with its mouth at the positive end and the pivot at the origin, so that LookAt aims
// it. Shoot starts the balls at z = 0.8, ahead of the mouth at 0.655.
Mesh BarrelMesh() {
    Mesh m;
    m.Ink(pal::kRoofTeal, Surface::Gloss).Ball({0, 0, -0.3f}, Vec3{0.25f}, 16, 8);
    m.Rod({0, 0, -0.3f}, {0, 0, 0.6f}, 0.25f, 0.21f, 16);
    m.Ink(pal::kGold, Surface::Gloss).Ball({0, 0, -0.58f}, Vec3{0.07f}, 10, 6);
    for (const float z : {-0.12f, 0.55f}) m.Rod({0, 0, z}, {0, 0, z + 0.1f}, 0.27f, 0.27f, 16);
    m.Ink(pal::kTile).Rod({0, 0, 0.6f}, {0, 0, 0.655f}, 0.19f, 0.19f, 16);
    return m;
}

Mesh BallMesh() {
    Mesh m;
    m.Ink(pal::kBlossomDeep, Surface::Satin).Ball({}, Vec3{kBall}, 14, 8);
    m.Ink(pal::kWhite, Surface::Satin)
        .Rod({0, -0.03f, 0}, {0, 0.03f, 0}, kBall + 0.004f, kBall + 0.004f, 14);
    return m;
}

// Makes the template, which stays inactive itself; Shoot switches on each copy.
Object& AddBall(Object& to, Content& content) {
    Object& ball = to.AddChild("Ball");
    ball.SetActive(false);
    ball.SetLayer(Layer::LooseProp);
    content.models.AddMesh(ball, BallMesh()).IsStatic = false;
    ball.Add<SphereCollider>([](SphereCollider& sphere) {
        sphere.Radius = kBall;
        sphere.SetBounce(0.6f);
    });
    ball.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(0.3f);
        body.SetFast(true);
    });
    ball.Add<SoftBall>();
    return ball;
}

} // namespace

// Health is looked for upwards from the collider, so a collider on a part of the body counts too.
// With several people on the plate, the one reported last is the target.
void BallCannon::TriggerStay(Collider& other) {
    const auto* health = other.object->GetAbove<Health>();
    if (!health || !health->IsAlive() || HeldBody::IsHeld(*health->object, Hold::Shape)) return;
    target_ = health->object;
    seen_ = Game::Instance().time.Now;
    const Vec3 way = SpeedTo(target_->Position() + Vec3{0, kChest, 0});
    // Aims along the launch speed and not at the target, so the barrel is raised for the arc of
    // the ball.
    Barrel->LookAt(Barrel->Position() + way);
    if (!IsWaiting(&BallCannon::Shoot)) After(kPause, &BallCannon::Shoot);
}

// Takes the flight time t from the straight distance, then solves way = v * t + g * t * t / 2 for
// v. At 6 m, t is 0.5 s, and a gravity of 9.8 downwards adds 2.45 m/s upwards. The target must not
// be at the barrel itself, or t is zero.
Vec3 BallCannon::SpeedTo(Vec3 target) const {
    const Vec3 way = target - Barrel->Position();
    const float seconds = Length(way) / kSpeed;
    return way / seconds - Game::Instance().physics.Gravity() * (seconds / 2);
}

void BallCannon::Shoot() {
    Game& game = Game::Instance();
    // Returning here schedules nothing, so the firing rests until the next stay.
    if (!target_ || game.time.Now - seen_ > 0.1) return; // has left the plate
    const Vec3 muzzle = Barrel->ToWorld(Vec3{0, 0, 0.8f});
    Object& ball = game.world.Copy(*Ball, {.position = muzzle});
    ball.SetActive(true);
    ball.Get<RigidBody>()->SetVelocity(SpeedTo(target_->Position() + Vec3{0, kChest, 0}));
    // Spent balls go after 4 s; with 1.1 s between shots, no more than a few are about.
    ball.Destroy(4);
    game.audio.PlayAt("Sound_Res/Laser_short_V1_6_S", muzzle);
}

// Only a hit on somebody with health uses the ball up, so one that has bounced off the floor first
// can still hurt.
void SoftBall::CollisionEnter(const Collision& collision) {
    auto* health = collision.other.object->GetAbove<Health>();
    if (hasHit_ || !health) return;
    hasHit_ = true;
    const Vec3 way = collision.relativeVelocity * -1;
    Game& game = Game::Instance();
    ShowEffect("Effect/Stars", collision.point, collision.normal);
    // The relative velocity is turned round to get the way the ball was going. Levelled and
    // normalised, it gives a sideways shove of 1.3, however fast the ball was.
    game.audio.PlayAt("Sound_Res/quick transitionsPoka", collision.point);
    health->Damage({.amount = kAmount,
                    .position = collision.point,
                    .force = Normalize(Level(way)) * kShove,
                    .attacker = object.Get()});
}

void AddBallCannon(Object& plaza, Content& content, Vec3 plateAt, Vec3 cannonAt) {
    Object& cannon = plaza.AddChild("Ball cannon", cannonAt);
    content.models.AddSolidMesh(cannon, CarriageMesh());
    // The plate's place is given in the space of the plaza, while LookAt takes a point in the
    // world.
    cannon.LookAt(plaza.ToWorld(plateAt));
    Object& barrel = cannon.AddChild("Barrel", {0, 0.78f, 0});
    content.models.AddMesh(barrel, BarrelMesh()).IsStatic = false;

    Object& plate = plaza.AddChild("Ball plate", plateAt);
    content.models.AddSolidMesh(plate, PlateMesh());
    // Reaches from 0.1 to 1.9 m above the plate's origin, over its full width. It sits on the same
    // object as the BallCannon, which gets its trigger calls.
    plate.Add<BoxCollider>([](BoxCollider& box) {
        box.Center = {0, 1, 0};
        box.Size = {2 * kPlate, 1.8f, 2 * kPlate};
        box.SetTrigger(true);
    });
    plate.Add<BallCannon>([&](BallCannon& its) {
        its.Barrel = barrel;
        its.Ball = AddBall(cannon, content);
    });
}
