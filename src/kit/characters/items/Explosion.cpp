/*
 * Sets off a blast at the object's place: sound and effect first, then harm for what the sphere
 * overlaps, and after m_Lifespan the return to the pool. Explode sorts what it finds; those with
 * Health go to Hurt, loose bodies get a push from the physics.
 */
#include "kit/characters/items/Explosion.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Impact.h"
#include "kit/services/ObjectPool.h"

#include <set>

namespace {

constexpr float kLeast = 0.01f; // at the rim

} // namespace

void Explosion::Explode(Object* originator) {
    Game& game = Game::Instance();
    const Vec3 middle = object->Position();
    if (!m_Sound.empty()) game.audio.PlayAt(m_Sound, middle);
    ShowEffect(m_Effect, middle, {0, 1, 0});
    std::set<const Component*> done; // each body and each health counts once
    for (Collider* collider : game.physics.OverlapSphere(middle, m_Radius, {.mask = m_Layers})) {
        Object& part = *collider->object;
        if (!m_DamageEvent.empty())
            EventHub::Execute(part, events::DamageEvent{m_DamageEvent}, m_DamageAmount, middle,
                              Vec3{}, originator);
        auto* health = part.GetAbove<Health>();
        RigidBody* body = collider->Body();
        // A figure with several colliders is hurt once, under its Health; a thing without one is
        // pushed once, under its body. The event above comes before this check, so it goes out for
        // each collider.
        if (!done.insert(health ? static_cast<Component*>(health) : body).second) continue;
        if (health)
            Hurt(*health, part.Position(), originator);
        else if (body && !body->IsKinematic())
            body->AddExplosion(std::min(m_ImpactForce, MostForceOn(*body)), middle, m_Radius, 0,
                               Push::Impulse);
    }
    After(m_Lifespan, &Explosion::End);
}

void Explosion::Hurt(Health& health, Vec3 place, Object* originator) const {
    const Vec3 middle = object->Position(), way = place - middle;
    const float far = Length(way);
    // With a radius of 4, a part 3 m away gets 0.25, which makes 12.5 of 50 damage. A part's
    // origin may lie beyond the radius although its collider reaches in: at 5 m the share would be
    // -0.25, and kLeast steps in.
    const float share = ShareOf(originator, health, std::max(1 - far / m_Radius, kLeast));
    const float speed = m_ImpactForce * share / Hit::kPerson;
    health.Damage({.amount = m_DamageAmount * share,
                   .position = middle,
                   .force = (far > 0 ? way / far : Vec3{0, 1, 0}) * speed,
                   .radius = m_Radius,
                   .attacker = originator});
}

void Explosion::End() { ObjectPool::Return(*object); }
