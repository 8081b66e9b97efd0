/*
 * Applies a hit to living things or loose bodies, finds what a shot meets, and shows the effects.
 * Hurt first tells the event, then gives the damage to a living Health at or above the part, or
 * else turns the force into an impulse on its rigid body. ShowImpact picks each effect by the
 * surface and falls back on the caller's; ShowEffect takes the visible ones from the pool.
 */
#include "kit/characters/items/Impact.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/services/ObjectPool.h"

#include <algorithm>

namespace {

constexpr float kFastest = 9; // metres a second, of what is hit
constexpr float kOffSurface = 0.02f;
constexpr float kSlim = 0.01f; // metres, of a shot
// What moves would leave its marks behind.
constexpr uint32_t kTakesDecals =
    Layer::kGround & ~(Layer::Bit(Layer::LooseProp) | Layer::Bit(Layer::Vehicle));
constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

// Health is sought on the object itself, not above it, and the layer must be one of kPeople; a
// dead thing on another layer still stops shots.
bool IsOutCold(const Object& who) {
    const auto* health = who.Get<Health>();
    return health && !health->IsAlive() && (kPeople >> who.Layer() & 1);
}

} // namespace

std::optional<RayHit> FirstInWay(const std::vector<RayHit>& hits) {
    // Takes the first in the list and compares no distances, so the hits must come in order from
    // near to far.
    const auto first = std::ranges::find_if(
        hits, [](const RayHit& hit) { return !IsOutCold(*hit.collider->object); });
    return first == hits.end() ? std::nullopt : std::optional(*first);
}

std::optional<RayHit> FirstInWay(Vec3 from, Vec3 way, float length, const Query& query) {
    const Physics& physics = Game::Instance().physics;
    // For a shooter tagged Enemy the check around the start is left out. For others, a living
    // enemy there gets a hit made up at the start, its normal facing back along the shot, and no
    // ray is cast.
    const bool isFoe = query.ignore && query.ignore->tag == "Enemy"; // they stand together
    if (!isFoe)
        for (Collider* near : physics.OverlapSphere(from, kSlim, query))
            if (const auto* health = near->object->GetAbove<Health>();
                health && health->object->tag == "Enemy" && health->IsAlive())
                return RayHit{near, from, -Normalize(way)};
    return FirstInWay(physics.RaycastAll(from, way, length, query));
}

void Tell(const Impact& impact, const std::string& event) {
    if (!event.empty())
        EventHub::Execute(impact.on, events::DamageEvent{event}, impact.damage, impact.point,
                          impact.force, impact.attacker);
}

void Hurt(const Impact& impact, const std::string& event) {
    Object& part = impact.on;
    Tell(impact, event);
    auto* health = part.GetAbove<Health>();
    // Only the living end here: a dead body falls through and is pushed like a thing.
    if (health && health->IsAlive())
        return health->Damage({.amount = impact.damage,
                               .position = impact.point,
                               .force = impact.force / Hit::kPerson,
                               .attacker = impact.attacker,
                               .part = &part});
    auto* body = part.GetAbove<RigidBody>();
    if (!body || body->IsKinematic()) return;
    // A mass of 1 kg takes 9 newton seconds at most, so a force of 50 is scaled by 0.18; one below
    // the limit stays whole. The small addend keeps a zero force from dividing by zero.
    const float share = std::min(MostForceOn(*body) / (Length(impact.force) + 1e-6f), 1.f);
    body->AddForceAt(impact.force * share, impact.point, Push::Impulse);
}

float MostForceOn(const RigidBody& body) { return body.Mass() * kFastest; }

Object* ShowEffect(const std::string& path, Vec3 point, Vec3 along) {
    Object* original = path.empty() ? nullptr : Game::Instance().resources.Find(path);
    return original ? &ObjectPool::Take(*original, point, Facing(along)) : nullptr;
}

void ShowImpact(const Impact& impact, const ItemType* hitter, const SurfaceEffects& otherwise,
                bool leavesDust) {
    const SurfaceEffects* known = hitter ? hitter->EffectsOn(impact.on) : nullptr;
    // Decides for each effect by itself: a surface that names only a sound still gets the other
    // three from the fallback.
    const auto effect = [&](std::string SurfaceEffects::*which) -> const std::string& {
        return known && !(known->*which).empty() ? known->*which : otherwise.*which;
    };
    if (leavesDust && kTakesDecals >> impact.on.Layer() & 1)
        ShowEffect(effect(&SurfaceEffects::decal), impact.point + impact.normal * kOffSurface,
                   impact.normal);
    if (leavesDust) ShowEffect(effect(&SurfaceEffects::dust), impact.point, impact.normal);
    ShowEffect(effect(&SurfaceEffects::spark), impact.point, impact.normal);
    if (const std::string& sound = effect(&SurfaceEffects::sound); !sound.empty())
        Game::Instance().audio.PlayAt(sound, impact.point);
}
