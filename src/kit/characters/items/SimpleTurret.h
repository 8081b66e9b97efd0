// Turns towards a target and shoots at it; without a range it goes on when nobody is left.
#pragma once

#include "engine/objects/Object.h"

class Projectile;

class SimpleTurret : public ComponentOf<SimpleTurret> {
public:
    Ref<Object> TurretHead, m_FirePoint; // what turns, and where shots leave, along its z axis
    Ref<Object> m_FirePoint2;            // a second muzzle, if it has one
    Ref<Object> Originater;              // who is to blame; none: the turret
    std::string m_Projectile;            // a resource
    float m_ProjectileSpeed = 20;        // metres a second
    float m_RotationSpeed = 90;          // degrees a second
    float m_FireDelay = 1;               // seconds between two shots
    bool FireRangeON = false;
    float m_FireRange = 30; // metres
    std::string m_FireSound;

    void AttackStart(Object& target);
    void RotateTowardsTarget();
    void CheckForAttack();

    void Created() override { SetEnabled(false); } // until there is a target
    void Step() override;

protected:
    virtual void Fired(Projectile& /*shot*/) {}

private:
    void FireFrom(const Object& muzzle);

    Ref<Object> target_;
    double firedAt_ = -10;
};
