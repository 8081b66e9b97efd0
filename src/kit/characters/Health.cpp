/*
 * Holds health and shield, takes hits and carries out death. Damage passes a hit through TakeAway,
 * pushes the body, tells listeners and then either calls Die or starts the shield's regeneration.
 * Die raises its events, leaves objects behind, changes the layer and may schedule Deactivate,
 * which ends in switching off, destroying or shrinking away. Respawn fills both amounts again and
 * takes back the layer and a pending Deactivate.
 */
#include "kit/characters/Health.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "kit/characters/items/Explosion.h"
#include "kit/characters/items/Impact.h"
#include "kit/services/ObjectPool.h"

#include <limits>

namespace {

// The smallest normal positive float, not the most negative one, so an amount of zero counts as
// nothing.
constexpr float kNothing = std::numeric_limits<float>::min();
constexpr float kShrinkSeconds = 0.01f, kSmallest = 0.11f;

} // namespace

void Health::Created() {
    m_CurrentHealth = m_MaxHealth;
    m_CurrentShield = m_MaxShield;
    m_SpawnTime = Game::Instance().time.Now;
    nextShrink_ = 0; // a copy of somebody dead lives
    LeaveDeathLayer();
    EventHub::Register<Health>(*object, events::OnRespawn, *this, &Health::Respawn);
}

void Health::Respawn() {
    SetHealthAmount(m_MaxHealth);
    SetShieldAmount(m_MaxShield);
    m_SpawnTime = Game::Instance().time.Now;
    Cancel(&Health::Deactivate);
    LeaveDeathLayer();
}

void Health::LeaveDeathLayer() {
    // -1 means that the figure is not on the death layer, so a second call changes nothing.
    if (aliveLayer_ >= 0) object->SetLayer(std::exchange(aliveLayer_, -1));
}

// A shield alone keeps somebody alive, even with health at zero.
bool Health::IsAlive() const { return m_CurrentHealth > kNothing || m_CurrentShield > kNothing; }

void Health::SetHealthAmount(float amount) {
    m_CurrentHealth = amount;
    EventHub::Execute(*object, events::OnHealthAmountChange, amount);
}

void Health::SetShieldAmount(float amount) {
    m_CurrentShield = amount;
    EventHub::Execute(*object, events::OnHealthShieldAmountChange, amount);
}

void Health::Heal(float amount) {
    // Health above its maximum counts as nothing missing and is not cut. With 90 of 100 health and
    // an empty shield of 50, healing 25 gives 10 to health and 15 to the shield.
    const float missing = std::max(m_MaxHealth - m_CurrentHealth, 0.f);
    const float healed = std::min(amount, missing), rest = amount - healed;
    if (healed > 0) SetHealthAmount(m_CurrentHealth + healed);
    if (rest > 0 && m_CurrentShield < m_MaxShield)
        SetShieldAmount(std::min(m_CurrentShield + rest, m_MaxShield));
}

bool Health::CanBeHit() const {
    const double since = Game::Instance().time.Now - m_SpawnTime;
    return IsAlive() && !m_Invincible && since >= m_TimeInvincibleAfterSpawn && !IsOutOfReach();
}

float Health::MultiplierOf(const Object* part) const {
    const auto found = std::ranges::find(m_DamageMultipliers, part,
                                         [](const Multiplier& each) { return each.part.Get(); });
    // Without the check of part, a hit on no part would match an entry whose own part is gone.
    return part && found != m_DamageMultipliers.end() ? found->times : 1;
}

// Lowers amount by what the shield held, so Damage reports only the rest. With shield 30 and
// health 100, a hit of 50 leaves shield 0 and health 80 and reports 20. What exceeds the health is
// still reported.
void Health::TakeAway(float& amount) {
    if (m_CurrentShield > 0) {
        const float held = std::min(amount, m_CurrentShield);
        SetShieldAmount(m_CurrentShield - held);
        amount -= held;
    }
    if (m_CurrentHealth > 0) SetHealthAmount(m_CurrentHealth - std::min(amount, m_CurrentHealth));
}

void Health::Damage(const Hit& hit) {
    if (!CanBeHit()) return;
    // m_Muteki takes only the harm away; the push and the event still happen. A hit with a radius
    // ignores the multipliers of parts.
    float amount = m_Muteki ? 0 : hit.amount * (hit.radius > 0 ? 1 : MultiplierOf(hit.part));
    TakeAway(amount);
    auto* body = object->Get<RigidBody>();
    // The force must not be zero, as PushBack divides by its length.
    if (body && !body->IsKinematic() && Dot(hit.force, hit.force) > 0) PushBack(hit, *body);
    EventHub::Execute(*object, events::OnHealthDamageDetails, amount, hit.position, hit.force,
                      hit.attacker);
    // Each hit that counts starts the wait for regeneration anew.
    Cancel(&Health::RegenerateShield);
    if (!IsAlive())
        Die(hit.position, hit.force, hit.attacker);
    else if (m_MaxShield > 0)
        Every(m_ShieldRegenerativeInitialWait, m_ShieldRegenerativeWait, &Health::RegenerateShield);
}

// What is light does not fly out of sight.
void Health::PushBack(const Hit& hit, RigidBody& body) {
    // The push is never stronger than MostForceOn allows: with a force of 100 and a most of 20,
    // the factor is at most 0.2.
    const Vec3 push = hit.force * std::min(Hit::kPerson, MostForceOn(body) / Length(hit.force));
    if (hit.radius > 0)
        body.AddExplosion(Length(push), hit.position, hit.radius, 0, Push::Impulse);
    else
        body.AddForceAt(push, hit.position, Push::Impulse);
}

void Health::RegenerateShield() {
    if (m_CurrentShield >= m_MaxShield) return Cancel(&Health::RegenerateShield);
    SetShieldAmount(std::min(m_CurrentShield + m_ShieldRegenerativeAmount, m_MaxShield));
}

void Health::InstantDeath() {
    if (m_Invincible || m_Muteki || !IsAlive()) return;
    // Both are zero before Die, so that its listeners already find IsAlive false. The time of
    // protection after spawning does not count here.
    SetShieldAmount(0);
    SetHealthAmount(0);
    Die(object->Position(), {}, nullptr);
}

void Health::Die(Vec3 position, Vec3 force, Object* attacker) {
    Cancel(&Health::RegenerateShield);
    EventHub::Execute(*object, events::OnDeath);
    EventHub::Execute(*object, events::OnDeathDetails, force, position, attacker);
    LeaveObjects();
    for (const Ref<Object>& each : m_DestroyedObjectsOnDeath)
        if (each) ObjectPool::Return(*each);
    // Layer 0 stands for no death layer. The second check keeps the remembered layer from being
    // overwritten by the death layer.
    if (m_DeathLayer && aliveLayer_ < 0) {
        aliveLayer_ = object->Layer();
        object->SetLayer(m_DeathLayer);
    }
    if (m_DeactivateOnDeath) After(m_DeactivateOnDeathDelay, &Health::Deactivate);
}

void Health::LeaveObjects() {
    for (const Ref<Object>& each : m_SpawnedObjectsOnDeath) {
        if (!each) continue;
        // The template's position serves as an offset from the dead; SpawnedObjTrm, if set,
        // replaces place and scale but not rotation.
        Object& copy =
            Game::Instance().world.Copy(*each, {.position = object->Position() + each->Position(),
                                                .rotation = each->Rotation()});
        if (SpawnedObjTrm) {
            copy.SetPosition(SpawnedObjTrm->Position());
            copy.SetLocalScale(SpawnedObjTrm->LocalScale());
        }
        copy.SetActive(true); // templates mostly are not
        if (auto* explosion = copy.Get<Explosion>()) explosion->Explode(object.Get());
    }
}

void Health::Deactivate() {
    // This way ends in Shrink, which destroys the object whatever m_DestroyOnDeath says.
    if (SmallAnimeOnDestroy) return SmallAnimeInvoke();
    object->SetActive(false);
    if (m_DestroyOnDeath) object->Destroy();
}

// A frame may take longer than a step.
void Health::SmallAnimeInvoke() {
    const double now = Game::Instance().time.Now;
    if (nextShrink_ == 0) nextShrink_ = now;
    // Catches up on every step that is due: a frame of 0.03 seconds shrinks about three times.
    for (; nextShrink_ <= now; nextShrink_ += kShrinkSeconds)
        if (!Shrink()) return;
    Cancel(&Health::SmallAnimeInvoke);
    After(kShrinkSeconds, &Health::SmallAnimeInvoke);
}

bool Health::Shrink() {
    const Vec3 scale = object->LocalScale();
    if (scale.y > kSmallest) {
        // From a height of 1 it takes 45 steps of 0.02 to get below kSmallest, which is about half
        // a second.
        object->SetLocalScale(scale - Vec3{scale.y > 1 ? 0.1f : 0.02f});
        return true;
    }
    object->SetActive(false);
    object->Destroy();
    return false;
}
