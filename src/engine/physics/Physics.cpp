#include "engine/physics/Physics.h"

class Space {};

Physics::Physics() = default;
Physics::~Physics() = default;
std::optional<RayHit> Physics::Raycast(Vec3, Vec3, float, const Query&) const { return {}; }
std::optional<RayHit> Physics::Linecast(Vec3, Vec3, const Query&) const { return {}; }
std::optional<RayHit> Physics::SphereCast(Vec3, float, Vec3, float, const Query&) const {
    return {};
}
std::vector<RayHit> Physics::RaycastAll(Vec3, Vec3, float, const Query&) const { return {}; }
std::vector<RayHit> Physics::SphereCastAll(Vec3, float, Vec3, float, const Query&) const {
    return {};
}
std::vector<Collider*> Physics::OverlapSphere(Vec3, float, const Query&) const { return {}; }
std::vector<Collider*> Physics::OverlapBox(Vec3, Vec3, Quat, const Query&) const { return {}; }
void Physics::IgnoreLayers(int, int, bool) {}
bool Physics::Ignores(int, int) const { return false; }
void Physics::IgnorePair(Collider&, Collider&, bool) {}
Vec3 Physics::Gravity() const { return {0, -9.81f, 0}; }
void Physics::SetGravity(Vec3) {}
void Physics::ShowExact() {}
void Physics::Step(float) {}
void Physics::Blend(float) {}
