// What spends itself on what it hits: it hurts or pushes it, or goes off. Others notice the contact
// and call Collide.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/items/ItemTypes.h"

class Destructable : public ComponentOf<Destructable> {
public:
    std::shared_ptr<const ItemType> m_ParentItemType; // by which surfaces answer
    float m_DamageAmount = 50;
    float m_ImpactForce = 5; // newton seconds, against its own z axis
    std::string m_DamageEvent;
    std::string m_Explosion; // a resource that goes off instead
    std::string m_DefaultDecal, m_DefaultDust;
    bool LeavesDust = true; // and marks

    // Without a hit object, only effects show.
    virtual void Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool destroy);

protected:
    virtual float Damage() const { return m_DamageAmount; }
    virtual bool MayHurt(const Object* /*originator*/, const Object& /*hit*/) const { return true; }
    void AddCollisionEffects(Object* hit, Vec3 point, Vec3 normal);
};
