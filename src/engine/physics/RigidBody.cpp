#include "engine/physics/RigidBody.h"

void RigidBody::SetMass(float kilograms) { mass_ = kilograms; }
void RigidBody::SetKinematic(bool kinematic) { isKinematic_ = kinematic; }
void RigidBody::SetGravity(bool gravity) { hasGravity_ = gravity; }
void RigidBody::SetConstraints(uint8_t freeze) { constraints_ = freeze; }
void RigidBody::SetDrag(float drag, float angularDrag) {
    drag_ = drag;
    angularDrag_ = angularDrag;
}
void RigidBody::SetDetectCollisions(bool detect) { detectsCollisions_ = detect; }
void RigidBody::SetFast(bool fast) { isFast_ = fast; }
Vec3 RigidBody::Velocity() const { return velocity_; }
void RigidBody::SetVelocity(Vec3 velocity) { velocity_ = velocity; }
Vec3 RigidBody::AngularVelocity() const { return angularVelocity_; }
void RigidBody::SetAngularVelocity(Vec3 velocity) { angularVelocity_ = velocity; }
Vec3 RigidBody::VelocityAt(Vec3) const { return velocity_; }
Vec3 RigidBody::Position() const { return object->Position(); }
Quat RigidBody::Rotation() const { return object->Rotation(); }
Vec3 RigidBody::CenterOfMass() const { return object->Position(); }
void RigidBody::SetCenterOfMass(Vec3 inObject) { ownCenter_ = inObject; }
void RigidBody::ResetCenterOfMass() {}
void RigidBody::AddForce(Vec3, Push) {}
void RigidBody::AddForceAt(Vec3, Vec3, Push) {}
void RigidBody::AddTorque(Vec3, Push) {}
void RigidBody::AddExplosion(float, Vec3, float, float, Push) {}
void RigidBody::MovePosition(Vec3 position) { object->SetPosition(position); }
void RigidBody::MoveRotation(Quat rotation) { object->SetRotation(rotation); }
bool RigidBody::IsSleeping() const { return false; }
void RigidBody::Sleep() {}
void RigidBody::WakeUp() {}
void RigidBody::Enabled() {}
void RigidBody::Disabled() {}
void RigidBody::Renew() {}
