/*
 * Carries out one contact: with m_Explosion set, the blast alone does the harm; otherwise a hit
 * object that MayHurt allows takes the damage and a push backwards along this object's z axis.
 * Effects of the collision show in either case.
 */
#include "kit/characters/items/Destructable.h"

#include "kit/characters/items/Explosion.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Item.h"

void Destructable::Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool) {
    if (!m_Explosion.empty()) {
        Object* blast = ShowEffect(m_Explosion, object->Position(), object->Forward());
        if (auto* explosion = blast ? blast->Get<Explosion>() : nullptr)
            explosion->Explode(originator);
    } else if (hit && MayHurt(originator, *hit)) {
        const Impact impact{*hit,      point, normal, Damage(), object->Forward() * -m_ImpactForce,
                            originator};
        // Another item only hears of the event; it takes neither damage nor push.
        if (hit->Get<Item>())
            Tell(impact, m_DamageEvent);
        else
            Hurt(impact, m_DamageEvent);
    }
    AddCollisionEffects(hit, point, normal);
}

void Destructable::AddCollisionEffects(Object* hit, Vec3 point, Vec3 normal) {
    if (hit)
        ShowImpact({*hit, point, normal}, m_ParentItemType.get(),
                   {.decal = m_DefaultDecal, .dust = m_DefaultDust}, LeavesDust);
    else
        ShowEffect(m_DefaultDust, point, normal);
}
