/*
 * Turns a head towards a target at limited speed and fires with a fixed delay. It is switched off
 * until AttackStart sets a target; from then on each Step first turns and then checks whether a
 * shot is due, so shots leave along the newest direction. They do not wait for the head to finish
 * its turn.
 */
#include "kit/characters/items/SimpleTurret.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/characters/items/Projectile.h"

namespace {

constexpr Vec3 kChest{0, 1.1f, 0};

} // namespace

void SimpleTurret::AttackStart(Object& target) {
    target_ = target;
    SetEnabled(true);
}

void SimpleTurret::Step() {
    RotateTowardsTarget();
    CheckForAttack();
}

void SimpleTurret::RotateTowardsTarget() {
    if (!target_ || !TurretHead) return;
    const Vec3 from = m_FirePoint ? m_FirePoint->Position() : TurretHead->Position();
    // What the muzzle is to do, the head does.
    const Quat muzzle = m_FirePoint ? m_FirePoint->Rotation() : TurretHead->Rotation();
    const Quat wanted = Facing(target_->ToWorld(kChest) - from);
    const float angle = AngleBetween(muzzle, wanted);
    if (angle <= 0) return;
    // A step of 0.02 s allows 1.8 degrees at the default speed; with 45 still to go, that is a
    // fraction of 0.04.
    const float most = m_RotationSpeed * Game::Instance().time.StepSeconds;
    const Quat next = Between(muzzle, wanted, std::min(most / angle, 1.f));
    // next * Inverse(muzzle) is the turn that the muzzle lacks, here given to the head.
    TurretHead->SetRotation(next * Inverse(muzzle) * TurretHead->Rotation());
}

void SimpleTurret::CheckForAttack() {
    Game& game = Game::Instance();
    if (!m_FirePoint || game.time.Now - firedAt_ < m_FireDelay) return;
    const Vec3 from = m_FirePoint->Position();
    if (FireRangeON && (!target_ || Distance(target_->Position(), from) > m_FireRange)) return;
    firedAt_ = game.time.Now;
    FireFrom(*m_FirePoint);
    if (m_FirePoint2) FireFrom(*m_FirePoint2);
    if (!m_FireSound.empty()) game.audio.PlayAt(m_FireSound, from);
}

void SimpleTurret::FireFrom(const Object& muzzle) {
    if (Projectile* shot = Projectile::Launch(m_Projectile, muzzle.Position(),
                                              muzzle.Forward() * m_ProjectileSpeed,
                                              Originater ? Originater.Get() : object.Get()))
        Fired(*shot);
}
