// A toy bomb: it goes off at the first touch, or, if its collider is a trigger, under the first
// foot or wheel.
#pragma once

#include "kit/Layers.h"
#include "world/breaking/DestructableS.h"

class BombEnterTrigger : public ComponentOf<BombEnterTrigger, DestructableS> {
public:
    uint32_t m_AttackLayer = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy) |
                             Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Legs); // whose touch
    bool ON = true;
    bool AttackPlayer = true; // the player's touch counts, too
    bool DisableOnHit = true; // it is gone afterwards
    std::string m_DefaultImpactSound;
    // Who is to blame. Not the bomb: people would look for it, and it is gone.
    Ref<Object> m_Originator;

    void AttackSwitch(bool m_on, bool col_on);
    void SetOriginator(Object& oobj) { m_Originator = oobj; }

    void Created() override;
    void CollisionEnter(const Collision& collision) override;
    void TriggerEnter(Collider& other) override;

private:
    bool IsSetOffBy(const Object& other) const;
    void GoOff(Object& other, Vec3 point, Vec3 normal);
    void FeelFoot(Object* whose);
    void ActiveFalse() { object->Destroy(); }
};
