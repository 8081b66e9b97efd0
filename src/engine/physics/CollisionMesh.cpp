/*
 * Turns a list of triangles into Bullet shapes, doing the costly work at the first use and keeping
 * it in Parts. Surface wraps one shared triangle tree in a thin scaled shape for each call, while
 * Hull copies its few kept points, scaled, into a new shape. The cache is filled from const
 * methods without a lock, so first uses must not overlap between threads.
 */
#include "engine/physics/CollisionMesh.h"

#include "engine/physics/Bullet.h"
#include "math/MeshData.h"

#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>

using Shape = std::shared_ptr<btCollisionShape>;

// The surface keeps plain pointers to the triangles and edges, and the triangles point into the
// mesh's own vectors. A scaled shape points to the surface in turn, so the mesh must outlive it.
struct CollisionMesh::Parts {
    std::unique_ptr<btTriangleIndexVertexArray> triangles;
    std::unique_ptr<btBvhTriangleMeshShape> surface;
    btTriangleInfoMap edges;
    std::vector<btVector3> hull;
    std::unique_ptr<CollisionMesh> mirrored;
};

CollisionMesh::CollisionMesh(std::vector<Vec3> points, std::vector<uint32_t> corners)
    : points_(std::move(points)), corners_(std::move(corners)), parts_(std::make_unique<Parts>()) {
    points_.shrink_to_fit();
    corners_.shrink_to_fit();
}

CollisionMesh::CollisionMesh(const MeshData& mesh) : parts_(std::make_unique<Parts>()) {
    points_.reserve(mesh.VertexCount());
    for (size_t i = 0; i < mesh.VertexCount(); ++i) points_.push_back(mesh.VertexAt(i).pos);
    for (const auto list : {MeshData::Near, MeshData::Both})
        corners_.insert(corners_.end(), mesh.lists[list].begin(), mesh.lists[list].end());
}

CollisionMesh::~CollisionMesh() = default;

// A negative scale alone would turn the surface inside out.
const CollisionMesh& CollisionMesh::Mirrored() const {
    if (parts_->mirrored) return *parts_->mirrored;
    std::vector<Vec3> points = points_;
    std::vector<uint32_t> corners = corners_;
    for (Vec3& point : points) point.x = -point.x;
    // Negating x alone reverses the winding: (0,0,0), (1,0,0), (0,1,0) faces +z, and with -1 for 1
    // it faces -z. Swapping two corners makes it face +z again.
    for (size_t i = 0; i + 2 < corners.size(); i += 3) std::swap(corners[i + 1], corners[i + 2]);
    parts_->mirrored = std::make_unique<CollisionMesh>(std::move(points), std::move(corners));
    return *parts_->mirrored;
}

Shape CollisionMesh::Surface(Vec3 scale) const {
    // Two negative scales are only a half turn, so just an odd number needs the mirrored mesh. (1,
    // -2, 1) becomes (-1, -2, 1) there, whose product is positive, so the call goes no deeper.
    if (scale.x * scale.y * scale.z < 0) return Mirrored().Surface({-scale.x, scale.y, scale.z});
    Parts& parts = *parts_;
    if (!parts.surface) {
        parts.triangles = std::make_unique<btTriangleIndexVertexArray>(
            int(corners_.size() / 3),
            reinterpret_cast<int*>(const_cast<uint32_t*>(corners_.data())),
            int(3 * sizeof(uint32_t)), int(points_.size()), const_cast<float*>(&points_[0].x),
            int(sizeof(Vec3)));
        parts.surface = std::make_unique<btBvhTriangleMeshShape>(parts.triangles.get(), true);
        // Otherwise things that slide over the mesh trip over the edges between its triangles.
        btGenerateInternalEdgeInfo(parts.surface.get(), &parts.edges);
    }
    return std::make_shared<btScaledBvhTriangleMeshShape>(parts.surface.get(), ToBullet(scale));
}

Shape CollisionMesh::Hull(Vec3 scale) const {
    Parts& parts = *parts_;
    if (parts.hull.empty()) {
        btConvexHullShape all(&points_[0].x, int(points_.size()), int(sizeof(Vec3)));
        all.optimizeConvexHull();
        parts.hull.assign(all.getUnscaledPoints(), all.getUnscaledPoints() + all.getNumPoints());
    }
    auto hull = std::make_shared<btConvexHullShape>();
    // False puts off measuring the box until all points are in; recalcLocalAabb then does it once.
    for (const btVector3& point : parts.hull) hull->addPoint(point * ToBullet(scale), false);
    hull->recalcLocalAabb();
    hull->setMargin(0); // it would be added outside
    return hull;
}
