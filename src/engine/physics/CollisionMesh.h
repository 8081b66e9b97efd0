// Triangles to bump into: costly to make once, cheap to share. They are solid from the side that
// cross(b - a, c - a) points to, and rays only see that side.
#pragma once

#include "math/Vec.h"

#include <cstdint>
#include <memory>
#include <vector>

class btCollisionShape;
struct MeshData;

class CollisionMesh {
public:
    CollisionMesh(std::vector<Vec3> points, std::vector<uint32_t> corners);
    explicit CollisionMesh(const MeshData& mesh); // as it looks from near
    ~CollisionMesh();
    CollisionMesh(const CollisionMesh&) = delete;

    const std::vector<Vec3>& Points() const { return points_; }
    const std::vector<uint32_t>& Corners() const { return corners_; } // three a triangle
    // The costly part, which is else done at the first use. Any thread may, before it is shared.
    void Prepare() const { Surface(Vec3{1}); }

private:
    friend class MeshCollider;
    struct Parts;

    const CollisionMesh& Mirrored() const;
    std::shared_ptr<btCollisionShape> Surface(Vec3 scale) const;
    std::shared_ptr<btCollisionShape> Hull(Vec3 scale) const;

    std::vector<Vec3> points_;
    std::vector<uint32_t> corners_;
    std::unique_ptr<Parts> parts_; // made when first needed
};
