#include "engine/physics/Collider.h"

void Collider::SetTrigger(bool trigger) { isTrigger_ = trigger; }
void Collider::SetFriction(float friction) { friction_ = friction; }
void Collider::SetBounce(float bounce) { bounce_ = bounce; }
void Collider::Refresh() {}
RigidBody* Collider::Body() const { return nullptr; }
Bounds Collider::Bounds() const { return {object->Position(), object->Position()}; }
Vec3 Collider::ClosestPoint(Vec3) const { return object->Position(); }
void Collider::Enabled() {}
void Collider::Disabled() {}

std::shared_ptr<btCollisionShape> BoxCollider::MakeShape(Vec3, bool) const { return {}; }
std::shared_ptr<btCollisionShape> SphereCollider::MakeShape(Vec3, bool) const { return {}; }
std::shared_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vec3, bool) const { return {}; }
std::shared_ptr<btCollisionShape> MeshCollider::MakeShape(Vec3, bool) const { return {}; }
