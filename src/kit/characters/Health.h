// What hits take from somebody or something: a shield first, which grows back by itself, then
// health. At the end of both comes its death: events, new objects in its place, its disappearance.
//   if (auto* health = object.GetAbove<Health>()) health->Damage({.amount = 10, .attacker = me});
#pragma once

#include "engine/objects/Object.h"

class RigidBody;

struct Hit {
    static constexpr float kPerson = 50; // kilograms

    float amount = 0;
    Vec3 position, force;       // the force: metres a second that it gives a person
    float radius = 0;           // of a blast; 0: a blow at this place
    Object* attacker = nullptr; // if it was anybody
    Object* part = nullptr;     // of the body, that was hit
};

class Health : public ComponentOf<Health> {
public:
    struct Multiplier {
        Ref<Object> part;
        float times = 1;
    };

    float m_MaxHealth = 100, m_MaxShield = 0;
    float m_CurrentHealth = 0, m_CurrentShield = 0; // full when it is created
    bool m_Invincible = false;                      // hits pass it unnoticed
    bool m_Muteki = false;                          // hits are felt, but take nothing
    float m_TimeInvincibleAfterSpawn = 0;           // seconds
    double m_SpawnTime = 0;                         // the last one
    std::vector<Multiplier> m_DamageMultipliers;    // the first one of a part counts

    // Each time after the last hit, and from then on.
    float m_ShieldRegenerativeInitialWait = 2, m_ShieldRegenerativeWait = 0.2f;
    float m_ShieldRegenerativeAmount = 0.1f;

    // Death.
    std::vector<Ref<Object>> m_SpawnedObjectsOnDeath; // templates
    Ref<Object> SpawnedObjTrm;                        // gives them its place and size
    std::vector<Ref<Object>> m_DestroyedObjectsOnDeath;
    bool m_DeactivateOnDeath = false, m_DestroyOnDeath = false;
    float m_DeactivateOnDeathDelay = 0; // seconds
    bool SmallAnimeOnDestroy = false;   // it shrinks away
    int m_DeathLayer = 0;               // while it is dead; 0: as before

    virtual void Damage(const Hit& hit);
    virtual void Heal(float amount); // what health has no room for goes to the shield
    virtual void Die(Vec3 position, Vec3 force, Object* attacker);
    void InstantDeath(); // nobody has done it

    bool IsAlive() const;
    void SetHealthAmount(float amount);
    void SetShieldAmount(float amount); // may be more than the most
    void SmallAnimeInvoke();            // from now on it shrinks, and ends

    void Created() override;

protected:
    bool CanBeHit() const;
    virtual bool IsOutOfReach() const { return false; } // nothing can hit it just now
    virtual void PushBack(const Hit& hit, RigidBody& body);

private:
    float MultiplierOf(const Object* part) const;
    void TakeAway(float& amount);
    void RegenerateShield();
    void LeaveObjects();
    void Deactivate();
    bool Shrink(); // by one step; false at the end
    void Respawn();
    void LeaveDeathLayer();

    int aliveLayer_ = -1; // while it is on that of the dead
    double nextShrink_ = 0;
};
