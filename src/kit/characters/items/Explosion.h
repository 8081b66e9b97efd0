// Hurts and pushes everything around it, the nearer the more.
#pragma once

#include "engine/objects/Object.h"

class Health;

class Explosion : public ComponentOf<Explosion> {
public:
    float m_Radius = 4;
    float m_DamageAmount = 50; // in the middle
    float m_ImpactForce = 200; // newton seconds, in the middle
    float m_Lifespan = 2;      // seconds; then it goes back to its pool
    std::string m_DamageEvent, m_Sound;
    std::string m_Effect; // a resource
    uint32_t m_Layers = ~0u;

    void Explode(Object* originator);

protected:
    // How much of the damage somebody takes; by distance it would be this share.
    virtual float ShareOf(const Object* /*originator*/, const Health& /*hit*/, float share) const {
        return share;
    }

private:
    void Hurt(Health& health, Vec3 place, Object* originator) const;
    void End();
};
