// The shapes of the colliders.
#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"

using Shape = std::shared_ptr<btCollisionShape>;

namespace {
constexpr float kThinnest = 0.001f; // Bullet cannot do without any size
constexpr float kFlattest = 1e-5f;  // as a scale, which may pass 0
} // namespace

Shape BoxCollider::MakeShape(Vec3 scale, bool) const {
    return std::make_shared<btBoxShape>(ToBullet(Max(Abs(Size * scale) / 2, Vec3{kThinnest})));
}

Shape SphereCollider::MakeShape(Vec3 scale, bool) const {
    const Vec3 size = Abs(scale);
    return std::make_shared<btSphereShape>(
        std::max(Radius * std::max({size.x, size.y, size.z}), kThinnest));
}

Shape CapsuleCollider::MakeShape(Vec3 scale, bool) const {
    const Vec3 size = Abs(scale);
    const size_t along = size_t(std::clamp(Axis, 0, 2));
    const float radius =
        std::max(Radius * std::max(size[(along + 1) % 3], size[(along + 2) % 3]), kThinnest);
    const float between = std::max(Height * size[along] - 2 * radius, 0.f);
    if (along == 0) return std::make_shared<btCapsuleShapeX>(radius, between);
    if (along == 1) return std::make_shared<btCapsuleShape>(radius, between);
    return std::make_shared<btCapsuleShapeZ>(radius, between);
}

Shape MeshCollider::MakeShape(Vec3 scale, bool convex) const {
    const Vec3 size = Abs(scale);
    const bool isFlat = std::min({size.x, size.y, size.z}) < kFlattest;
    if (!Mesh || Mesh->Corners().empty() || isFlat) return {};
    const Shape shape = Convex || convex ? Mesh->Hull(scale) : Mesh->Surface(scale);
    // The mesh lives as long as the shape, also when another takes its place.
    return {shape.get(), [mesh = Mesh, shape](btCollisionShape*) {}};
}
