/*
 * Gives the game one face for a body in three states: not placed, when velocities wait in the
 * fields here; placed without a btRigidBody, when forces do nothing; and placed with one, when
 * Bullet holds the motion. Space does the building: Renew queues the body and its colliders to be
 * built again, while Adjust passes on settings without that. Most calls go through Rigid, which
 * takes in waiting changes first, or Awake, which also wakes the body.
 */
#include "engine/physics/RigidBody.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Space.h"

Space& RigidBody::TheSpace() { return *Game::Instance().physics.space_; }

void RigidBody::Enabled() { TheSpace().Add(*this); }

void RigidBody::Disabled() {
    TheSpace().Remove(*this);
    // Space::Add starts the body with these, so one enabled again begins at rest.
    velocity_ = angularVelocity_ = {};
}

void RigidBody::Renew() { TheSpace().Renew(*this); }

void RigidBody::Adjust() {
    if (placed_) TheSpace().Adjust(*placed_);
}

// Even a getter can run the whole of TakeIn through this. The result may still be null.
btRigidBody* RigidBody::Rigid() const {
    if (!placed_) return nullptr;
    if (placed_->isWaiting) TheSpace().TakeIn();
    return placed_->rigid.get();
}

btRigidBody* RigidBody::Awake() const {
    btRigidBody* rigid = Rigid();
    if (rigid) rigid->activate(true);
    return rigid;
}

void RigidBody::SetMass(float kilograms) {
    if (kilograms == mass_) return;
    mass_ = kilograms;
    Renew();
}

void RigidBody::SetKinematic(bool kinematic) {
    if (kinematic == isKinematic_) return;
    isKinematic_ = kinematic;
    velocity_ = angularVelocity_ = {};
    // Settle decides by this whether colliders become parts of the body or get objects of their
    // own.
    Renew();
}

void RigidBody::SetDetectCollisions(bool detect) {
    if (detect == detectsCollisions_) return;
    detectsCollisions_ = detect;
    Renew();
}

void RigidBody::SetGravity(bool gravity) {
    if (gravity == hasGravity_) return;
    hasGravity_ = gravity;
    Adjust();
    // Bullet applies no gravity to a sleeping body, so it would not notice the change.
    Awake();
}

void RigidBody::SetConstraints(uint8_t freeze) {
    if (freeze == constraints_) return;
    constraints_ = freeze;
    Adjust();
    Awake();
}

void RigidBody::SetDrag(float drag, float angularDrag) {
    drag_ = drag;
    angularDrag_ = angularDrag;
    Adjust();
}

void RigidBody::SetFast(bool fast) {
    isFast_ = fast;
    Adjust();
}

void RigidBody::SetCenterOfMass(Vec3 inObject) {
    ownCenter_ = inObject;
    hasOwnCenter_ = true;
    Renew();
}

Vec3 RigidBody::Velocity() const {
    if (const btRigidBody* rigid = Rigid()) return FromBullet(rigid->getLinearVelocity());
    return placed_ ? FromBullet(placed_->velocity) : velocity_;
}

Vec3 RigidBody::AngularVelocity() const {
    if (const btRigidBody* rigid = Rigid()) return FromBullet(rigid->getAngularVelocity());
    return placed_ ? FromBullet(placed_->spin) : angularVelocity_;
}

void RigidBody::SetVelocity(Vec3 velocity) {
    if (btRigidBody* rigid = Awake()) rigid->setLinearVelocity(ToBullet(velocity));
    if (!placed_) velocity_ = velocity;
}

void RigidBody::SetAngularVelocity(Vec3 velocity) {
    if (btRigidBody* rigid = Awake()) rigid->setAngularVelocity(ToBullet(velocity));
    if (!placed_) angularVelocity_ = velocity;
}

void RigidBody::Halt() {
    SetVelocity({});
    SetAngularVelocity({});
    if (btRigidBody* rigid = Rigid()) rigid->clearForces();
}

// Spin adds more the further the point is from the centre: 2 radians a second about y give a point
// 3 m along x another 6 m/s along -z.
Vec3 RigidBody::VelocityAt(Vec3 point) const {
    return Velocity() + Cross(AngularVelocity(), point - CenterOfMass());
}

Vec3 RigidBody::Position() const {
    if (!placed_) return object->Position();
    return FromBullet(TheSpace().ExactPose(*placed_).getOrigin());
}

Quat RigidBody::Rotation() const {
    if (!placed_) return object->Rotation();
    return FromBullet(TheSpace().ExactPose(*placed_).getRotation());
}

Vec3 RigidBody::CenterOfMass() const {
    // Rigid comes first so that massFrame is read after waiting changes are in.
    if (!Rigid()) return Position();
    return Position() + Rotation() * FromBullet(placed_->massFrame.getOrigin());
}

void RigidBody::AddForce(Vec3 force, Push push) {
    btRigidBody* rigid = Awake();
    if (!rigid) return;
    switch (push) {
    case Push::Force:
        return rigid->applyCentralForce(ToBullet(force));
    // Bullet divides by the mass, so it is multiplied in beforehand: 3 m/s² at 4 kg is a force of
    // 12.
    case Push::Acceleration:
        return rigid->applyCentralForce(ToBullet(force * Mass()));
    case Push::Impulse:
        return rigid->applyCentralImpulse(ToBullet(force));
    case Push::VelocityChange:
        return rigid->applyCentralImpulse(ToBullet(force * Mass()));
    }
}

void RigidBody::AddForceAt(Vec3 force, Vec3 point, Push push) {
    const Vec3 lever = point - CenterOfMass();
    const bool isAtOnce = push == Push::Impulse || push == Push::VelocityChange;
    const float mass = push == Push::Force || push == Push::Impulse ? 1 : Mass();
    AddForce(force, push);
    // Not through AddTorque, which would scale by the inertia what has been scaled by the mass
    // already.
    AddTorqueFrom(Cross(lever, force * mass), isAtOnce);
}

void RigidBody::AddTorque(Vec3 torque, Push push) {
    const bool isAtOnce = push == Push::Impulse || push == Push::VelocityChange;
    // These ask for a change of spin, so the inertia, as it lies in the world now, makes a torque
    // of it.
    if (push == Push::Acceleration || push == Push::VelocityChange)
        if (const btRigidBody* rigid = Rigid())
            torque = FromBullet(rigid->getInvInertiaTensorWorld().inverse() * ToBullet(torque));
    AddTorqueFrom(torque, isAtOnce);
}

void RigidBody::AddTorqueFrom(Vec3 torque, bool isAtOnce) {
    btRigidBody* rigid = Awake();
    if (!rigid) return;
    if (isAtOnce)
        rigid->applyTorqueImpulse(ToBullet(torque));
    else
        rigid->applyTorque(ToBullet(torque));
}

void RigidBody::AddExplosion(float force, Vec3 center, float radius, float below, Push push) {
    const btRigidBody* rigid = Rigid();
    if (!rigid) return;
    btVector3 lo, hi;
    rigid->getAabb(lo, hi);
    const Vec3 nearest = Max(FromBullet(lo), Min(FromBullet(hi), center));
    // Falls in a straight line with the distance to the body's box: 4 m away with a radius of 10
    // leaves 0.6.
    const float share = radius > 0 ? 1 - Distance(nearest, center) / radius : 1;
    if (share <= 0) return;
    // The lowered centre gives only the direction; the share above is from the true one.
    Vec3 way = nearest - (center - Vec3{0, below, 0});
    // A centre inside the box is its own nearest point, which leaves no direction when below is 0.
    if (Length(way) < 1e-4f) way = CenterOfMass() - center;
    if (Length(way) < 1e-4f) way = {0, 1, 0};
    AddForceAt(Normalize(way) * (force * share), nearest, push);
}

void RigidBody::MovePosition(Vec3 position) {
    // Only a placed kinematic body is given a target; any other is put there at once.
    if (!placed_ || !isKinematic_) return object->SetPosition(position);
    placed_->targetPosition = position;
    TheSpace().Aim(*this);
}

void RigidBody::MoveRotation(Quat rotation) {
    if (!placed_ || !isKinematic_) return object->SetRotation(rotation);
    placed_->targetRotation = rotation;
    TheSpace().Aim(*this);
}

bool RigidBody::IsSleeping() const {
    const btRigidBody* rigid = Rigid();
    return rigid && !rigid->isActive();
}

void RigidBody::Sleep() {
    btRigidBody* rigid = Rigid();
    if (!rigid) return;
    // Otherwise it would go on with its old velocity once woken.
    rigid->setLinearVelocity({0, 0, 0});
    rigid->setAngularVelocity({0, 0, 0});
    rigid->forceActivationState(ISLAND_SLEEPING);
}

void RigidBody::WakeUp() { Awake(); }
